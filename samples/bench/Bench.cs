using System.Diagnostics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Samples;

/// <summary>Measures what a reader would notice. Windows open on the video driver that shows nothing: see ./bench.</summary>
internal static class Bench
{
    private const int FramesAMinute = 3600;

    /// <param name="app">The program that a reader starts.</param>
    public static void Run(string app)
    {
        Print(new("first-picture", "s", Repeat(10, () => StartedApp.TimeToFirstPicture(app)).Skip(1)));
        var (lines, pictures) = FirstReading.TimeLines(36);
        Print(new("next-line", "ms", lines));
        Print(new("new-picture", "ms", pictures));
        Print(new("stage", "ms", Stage()));
        Print(new("cards", "ms", Cards()));
        Print(new("page", "ms", Page()));
        var (opening, scrolling) = Library();
        Print(new("library-open", "s", opening));
        Print(new("library", "ms", scrolling));
        Print(new("rest", "%", StartedApp.Rest(app)));
        Print(new("memory", "MB", Memory()));
    }

    private static void Print(Figure figure) => Console.WriteLine(figure);

    private static IEnumerable<T> Repeat<T>(int times, Func<T> measure) => Enumerable.Range(0, times).Select(_ => measure());

    private static List<double> Stage()
    {
        using var screen = new BenchScreen();
        screen.Show(FullStage.Build());
        return screen.TimeFrames(1200, static _ => { });
    }

    private static List<double> Cards()
    {
        using var screen = new BenchScreen();
        screen.Show(CardList.Build(out var view));
        return screen.TimeFrames(1200, _ => view.Scrolled += new System.Numerics.Vector2(0, 14));
    }

    /// <summary>The same, on a page of the app under the hand of a reader: with a header, in rows, and drawn as the app draws them.</summary>
    private static List<double> Page()
    {
        using var screen = new BenchScreen();
        App.Prepare(new Options { DataFolder = Path.Join(DataFolder.Instance.Root, "samples") });
        screen.Show(PageSample.Whole(out var list));
        return screen.TimeFrames(1200, frame => list.SetVerticalPosition(14 * frame));
    }

    /// <summary>The real library, very full: from the wish to see it until it is there, and the frames in which it is scrolled.</summary>
    private static (List<double> Opening, List<double> Scrolling) Library()
    {
        using var screen = new BenchScreen();
        App.Prepare(new Options { DataFolder = Path.Join(DataFolder.Instance.Root, "samples") });
        screen.Show(LargeLibrary.Build());
        screen.Play(LargeLibrary.Fill());
        var opening = new List<double>();
        for (int time = 0; time < 6; time++)
        {
            AIOLibrary.Instance!.Hide();
            AIOLibrary.Instance.Clear();
            screen.TimeFrames(60, static _ => { });
            opening.Add(screen.Play(LargeLibrary.Open()));
        }
        screen.TimeFrames(1200, static _ => { });            // the last covers come after some seconds
        var list = AIOLibrary.Instance!.CurrentScrollRect!;
        return (opening[1..], screen.TimeFrames(1200, frame => list.SetVerticalPosition(14 * frame)));
    }

    /// <summary>An hour of reading, with a new line every four seconds; each of its last minutes is compared with the first.</summary>
    private static List<double> Memory()
    {
        using var screen = new BenchScreen();
        screen.Show(FullStage.Build());
        var stage = Scenes.First<FullStage>()!;
        double first = 0;
        var gained = new List<double>();
        // By the moved clock a minute takes a moment: the compiler needs some more of them until it has seen all.
        for (int minute = -5; minute <= 60; minute++)
        {
            for (int frame = 0; frame < FramesAMinute; frame++)
            {
                if (frame % 240 == 0)
                    stage.NextLine();
                screen.Advance();
                if (frame % 20 == 0)             // every picture would take the hour that the moved clock saves
                    screen.Paint();
            }
            if (minute == 1)
                first = MemoryInUse();
            else if (minute > 50)
                gained.Add(MemoryInUse() - first);
        }
        return gained;
    }

    private static double MemoryInUse()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        using var self = Process.GetCurrentProcess();
        return self.WorkingSet64 / 1048576.0;
    }

    /// <summary>A screen that is painted as a window is, by a clock moved by hand.</summary>
    private sealed class BenchScreen : IDisposable
    {
        private readonly HeadlessHost _host = new();
        private readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(1280, 720, SKColorType.Bgra8888, SKAlphaType.Opaque));

        public void Show(params SceneObject[] roots)
        {
            Scenes.Instance.Survivors.Add(roots);
            _host.Advance(60);
        }

        public void Advance() => _host.Advance();

        /// <summary>Seconds that a reader would have waited for the end of a routine: a frame takes its time, or that of the picture if that is longer.</summary>
        public double Play(Coroutine routine)
        {
            var running = VantorRoutineHost.Start(routine);
            double seconds = 0;
            while (running is { IsRunning: true })
            {
                long start = Stopwatch.GetTimestamp();
                Advance();
                Paint();
                seconds += Math.Max(Host.FrameLength, Stopwatch.GetElapsedTime(start).TotalSeconds);
            }
            return seconds;
        }

        public void Paint()
        {
            _host.Painter.Paint(_surface.Canvas, 1280, 720);
            _surface.Canvas.Flush();
        }

        /// <summary>Milliseconds a frame, after some that warm up.</summary>
        public List<double> TimeFrames(int frames, Action<int> move)
        {
            var times = new List<double>(frames);
            for (int i = -120; i < frames; i++)
            {
                long start = Stopwatch.GetTimestamp();
                move(i);
                Advance();
                Paint();
                if (i >= 0)
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return times;
        }

        public void Dispose()
        {
            _host.Dispose();
            _surface.Dispose();
        }
    }
}
