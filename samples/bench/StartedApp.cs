using System.Diagnostics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Runs the app in a separate process with its own data folder, and measures it from outside.</summary>
internal sealed class StartedApp : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("corvelle-bench-");
    private readonly Process _process;

    private StartedApp(string app, bool keepsPictures)
    {
        string data = Path.Join(_folder.FullName, "data", ConfigSettingsAsset.MultiStory().bundleID);
        Directory.CreateDirectory(data);
        var answered = new Json { ["integers"] = new Json { [VantorPrefs.GDPR_TRACKING] = 1 } };        // otherwise the question for consent would be shown
        File.WriteAllText(Path.Join(data, "preferences.json"), $"{answered}");
        var start = new ProcessStartInfo(app, ["--data", Path.Join(_folder.FullName, "data")]) { WorkingDirectory = _folder.FullName };
        // SDL's dummy video driver can save its frames as files.
        start.Environment["SDL_VIDEO_DUMMY_SAVE_FRAMES"] = keepsPictures ? "1" : "0";
        _process = Process.Start(start)!;
    }

    /// <summary>Returns the seconds from the start of the process to the first frame that isn't empty.</summary>
    public static double TimeToFirstPicture(string app)
    {
        long start = Stopwatch.GetTimestamp();
        using var started = new StartedApp(app, keepsPictures: true);
        if (!SpinWait.SpinUntil(started.HasPicture, TimeSpan.FromSeconds(30)))
            throw new TimeoutException($"{app} showed nothing within 30 s.");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Returns the CPU usage while nothing on the screen moves, in % of one core.</summary>
    public static List<double> Rest(string app)
    {
        using var started = new StartedApp(app, keepsPictures: false);
        Pause(25);
        var measured = new List<double>();
        for (int i = 0; i < 4; i++)
        {
            var (used, start) = (started.ProcessorTime(), Stopwatch.GetTimestamp());
            Pause(15);                           // long enough, because the system counts CPU time in steps of 10 ms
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

    /// <summary>Checks that the file is complete and that its pixels don't all have the same colour.</summary>
    private static bool IsPicture(ReadOnlySpan<byte> bitmap)
    {
        if (bitmap.Length < 54 || bitmap.Length < BitConverter.ToInt32(bitmap[2..]))
            return false;
        var pixels = bitmap[BitConverter.ToInt32(bitmap[10..])..];
        return !pixels[3..].SequenceEqual(pixels[..^3]);
    }
}
