using System.Diagnostics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Samples;

/// <summary>Measures how fast the app is for a reader. No display is needed, because ./bench selects SDL's dummy video driver.</summary>
internal static class Bench
{
    private const int FramesAMinute = 3600;

    /// <param name="app">Path of the app's program.</param>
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

    /// <summary>Scrolls 300 cards as well, but on a complete page of the app, with a header, sections and rows.</summary>
    private static List<double> Page()
    {
        using var screen = new BenchScreen();
        App.Prepare(new Options { DataFolder = Path.Join(DataFolder.Instance.Root, "samples") });
        screen.Show(PageSample.Whole(out var list));
        return screen.TimeFrames(1200, frame => list.SetVerticalPosition(14 * frame));
    }

    /// <summary>Measures the app's library with many stories: the seconds until it is shown, and the time of each frame while it is scrolled.</summary>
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
        screen.TimeFrames(1200, static _ => { });            // it takes some seconds until the last covers are loaded
        var list = AIOLibrary.Instance!.CurrentScrollRect!;
        return (opening[1..], screen.TimeFrames(1200, frame => list.SetVerticalPosition(14 * frame)));
    }

    /// <summary>Simulates an hour of reading, with a new line every four seconds. Returns by how many MB the last minutes exceed the first one.</summary>
    private static List<double> Memory()
    {
        using var screen = new BenchScreen();
        screen.Show(FullStage.Build());
        var stage = Scenes.First<FullStage>()!;
        double first = 0;
        var gained = new List<double>();
        // Simulated minutes pass quickly: begin some minutes earlier, so that the JIT compiler has finished before the first measurement.
        for (int minute = -5; minute <= 60; minute++)
        {
            for (int frame = 0; frame < FramesAMinute; frame++)
            {
                if (frame % 240 == 0)
                    stage.NextLine();
                screen.Advance();
                if (frame % 20 == 0)             // painting every frame would take far too long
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

    /// <summary>A screen that is painted like a window, but whose clock is advanced by the benchmark.</summary>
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

        /// <summary>Runs a routine, and returns how many seconds it would take in a window: each frame lasts at least <see cref="Host.FrameLength"/>.</summary>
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

        /// <summary>Returns the milliseconds that each frame has taken. 120 frames before the measurement warm up the code.</summary>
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
