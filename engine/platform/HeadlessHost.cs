using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Runs a program without a window. Its clock only moves when frames are requested.</summary>
public sealed class HeadlessHost : Host
{
    private readonly ManualClock _clock;
    private SKSurface? _surface;
    private SKSizeI _surfaceSize;
    private PixelRect? _safeArea;

    public HeadlessHost(int width = 1280, int height = 720) : this(width, height, new ManualClock()) { }

    private HeadlessHost(int width, int height, ManualClock clock) : base(width, height, clock)
    {
        _clock = clock;
        UrlOpener.Instance.Launch = static address => PlatformLog.Info(nameof(HeadlessHost), $"Would open {address}");
        NotificationCenter.Instance.Launch = static notification =>
        {
            PlatformLog.Info(nameof(HeadlessHost), $"Would tell {notification.Title}: {notification.Body}");
            return false;
        };
    }

    public ManualClock Clock => _clock;

    public PointerShape PointerShape { get; private set; }

    public override PixelRect SafeArea => _safeArea ?? base.SafeArea;

    /// <summary>Runs frames, as fast as they go.</summary>
    public void Advance(int frames = 1)
    {
        for (; frames > 0 && !IsQuitting; frames--)
        {
            _clock.Advance(FrameLength);
            // While other threads are working, the simulated clock doesn't run faster than the real one.
            if (MainThread.Working > 0)
                SpinWait.SpinUntil(static () => MainThread.Working == 0, TimeSpan.FromSeconds(FrameLength));
            BeginFrame();
            EndFrame();
        }
    }

    public void AdvanceSeconds(double seconds) => Advance((int)Math.Round(seconds / FrameLength));

    /// <summary>Runs frames until the routine has ended; throws when it doesn't within so many seconds of frame time.</summary>
    public void Play(IEnumerator<Wait> steps, double limit = 120)
    {
        var player = new SceneObject("Player");
        Services.Get<Scenes>().Survivors.Add(player);
        var routine = player.StartRoutine(steps);
        for (double end = Time + limit; routine is { IsRunning: true } && !IsQuitting; Advance())
        {
            if (Time > end)
                throw new TimeoutException($"The steps didn't end within {limit} s.");
        }
        player.DestroyNow();
    }

    /// <summary>Presses and releases at a place, pixels from the lower left corner, each in a frame of its own.</summary>
    public void Tap(Vector2 position)
    {
        Tell(new InputEvent.PointerMoved(position));
        Tell(new InputEvent.PointerPressed(position));
        Advance();
        Tell(new InputEvent.PointerReleased(position));
        Advance();
    }

    /// <summary>Simulates that the window is minimised or restored.</summary>
    public void SetPaused(bool paused) => Pause(paused);

    /// <summary>Simulates that the window gains or loses the focus.</summary>
    public void SetInFront(bool isInFront) => TellFront(isInFront);

    /// <summary>Simulates a screen with a notch; null removes it.</summary>
    public void SetSafeArea(PixelRect? area) => _safeArea = area;

    public override void SetPointerShape(PointerShape shape) => PointerShape = shape;

    /// <summary>What a reader would see now.</summary>
    public SKImage Picture()
    {
        var size = new SKSizeI((int)ScreenSize.X, (int)ScreenSize.Y);
        if (_surface == null || _surfaceSize != size)
        {
            _surface?.Dispose();
            _surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
            _surfaceSize = size;
            Painter.Reset();
        }
        Painter.Paint(_surface.Canvas, size.Width, size.Height);
        Services.Get<ScaledPictures>().Tidy(now: true);
        Painter.Paint(_surface.Canvas, size.Width, size.Height);
        return _surface.Snapshot();
    }

    protected override void Close() => _surface?.Dispose();
}
