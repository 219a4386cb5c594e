using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Samples;

/// <summary>Plays samples without a window and writes their pictures to files.</summary>
internal static class Pictures
{
    /// <returns>The number of samples that have logged an error.</returns>
    public static int Write(IEnumerable<Sample> samples, string folder)
    {
        Directory.CreateDirectory(folder);
        return samples.Count(sample => !Write(sample, folder));
    }

    private static bool Write(Sample sample, string folder)
    {
        // Each sample has its own data folder, so that it doesn't depend on what others have stored.
        var data = Directory.CreateTempSubdirectory("corvelle-sample-");
        try
        {
            return Write(sample, folder, data.FullName);
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private static bool Write(Sample sample, string folder, string data)
    {
        using var host = new HeadlessHost();
        App.Prepare(new Options { DataFolder = data });
        bool isSound = true;
        PlatformLog.Instance.Written += message => isSound &= message.Severity < Severity.Error;
        sample.Camera = name =>
        {
            string file = Path.Join(folder, $"{name}.png");
            using var picture = host.Picture();
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, png.AsSpan());
            Console.WriteLine(file);
        };
        Scenes.Instance.Survivors.Add(sample.Build());
        host.Play(sample.Play());
        return isSound;
    }
}
