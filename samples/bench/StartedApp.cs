using System.Diagnostics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The real program in a process and a folder of its own, looked at from outside.</summary>
internal sealed class StartedApp : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("corvelle-bench-");
    private readonly Process _process;

    private StartedApp(string app, bool keepsPictures)
    {
        string data = Path.Join(_folder.FullName, "data", ConfigSettingsAsset.MultiStory().bundleID);
        Directory.CreateDirectory(data);
        var answered = new Json { ["integers"] = new Json { [VantorPrefs.GDPR_TRACKING] = 1 } };        // else a question stands there
        File.WriteAllText(Path.Join(data, "preferences.json"), $"{answered}");
        var start = new ProcessStartInfo(app, ["--data", Path.Join(_folder.FullName, "data")]) { WorkingDirectory = _folder.FullName };
        // The driver that shows nothing can write what it would show.
        start.Environment["SDL_VIDEO_DUMMY_SAVE_FRAMES"] = keepsPictures ? "1" : "0";
        _process = Process.Start(start)!;
    }

    /// <summary>Seconds from the start of the process to the first picture with anything on it.</summary>
    public static double TimeToFirstPicture(string app)
    {
        long start = Stopwatch.GetTimestamp();
        using var started = new StartedApp(app, keepsPictures: true);
        if (!SpinWait.SpinUntil(started.HasPicture, TimeSpan.FromSeconds(30)))
            throw new TimeoutException($"{app} showed nothing within 30 s.");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Use of the processor when nothing moves any more, in % of one core.</summary>
    public static List<double> Rest(string app)
    {
        using var started = new StartedApp(app, keepsPictures: false);
        Pause(25);
        var measured = new List<double>();
        for (int i = 0; i < 4; i++)
        {
            var (used, start) = (started.ProcessorTime(), Stopwatch.GetTimestamp());
            Pause(15);                           // the system counts in hundredths of a second
            measured.Add(100 * (started.ProcessorTime() - used) / Stopwatch.GetElapsedTime(start));
        }
        return measured;
    }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
        _folder.Delete(recursive: true);
    }

    private static void Pause(double seconds) => Task.Delay(TimeSpan.FromSeconds(seconds)).Wait();

    private TimeSpan ProcessorTime()
    {
        _process.Refresh();
        return _process.TotalProcessorTime;
    }

    private bool HasPicture() => _folder.EnumerateFiles("*.bmp").Any(static file => IsPicture(File.ReadAllBytes(file.FullName)));

    /// <summary>The whole file is there, and not all of its pixels are the same.</summary>
    private static bool IsPicture(ReadOnlySpan<byte> bitmap)
    {
        if (bitmap.Length < 54 || bitmap.Length < BitConverter.ToInt32(bitmap[2..]))
            return false;
        var pixels = bitmap[BitConverter.ToInt32(bitmap[10..])..];
        return !pixels[3..].SequenceEqual(pixels[..^3]);
    }
}
