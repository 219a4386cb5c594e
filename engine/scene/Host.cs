using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Runs the frames of a program: in a window, or without one by a clock moved by hand.</summary>
public abstract class Host : IDisposable
{
    /// <summary>Seconds; the same for every frame, however long a picture takes.</summary>
    public const float FrameLength = 1 / 60f;

    private List<InputEvent> _input = [];
    private List<InputEvent> _frameInput = [];
    private static Host? _current;               // the one thing that can't live in Services: it owns them

    protected Host(int width, int height, Clock clock)
    {
        if (_current != null)
            throw new InvalidOperationException("A host is running already. Close it first.");
        _current = this;
        ScreenSize = new(width, height);
        Services.Set(clock);
        MainThread.Claim();
    }

    /// <summary>The size changed: the window was resized or turned.</summary>
    public event Action? Resized;

    /// <summary>The window came before the others, or went behind them. Who looks at it sees the same either way, so this is no pause.</summary>
    public event Action<bool>? FrontChanged;

    public static Host Current => _current ?? throw new InvalidOperationException("No host is running.");

    /// <summary>Pixels.</summary>
    public Vector2 ScreenSize { get; private set; }

    /// <summary>The part of the screen that no notch, round corner or system bar covers.</summary>
    public virtual PixelRect SafeArea => new(0, 0, ScreenSize.X, ScreenSize.Y);

    public long FrameNumber { get; private set; }

    /// <summary>Seconds of frame time since the start.</summary>
    public double Time => FrameNumber / 60.0;

    /// <summary>How long the drawn frames take at present, in seconds, smoothed. Says something only while <see cref="DrawsEveryFrame"/> is on.</summary>
    public virtual double DrawnFrameLength => FrameLength;

    /// <summary>Draws also when nothing changed, as a frame-rate check needs it.</summary>
    public bool DrawsEveryFrame { get; set; }

    public bool IsQuitting { get; private set; }

    public bool IsPaused { get; private set; }

    public bool IsInFront { get; private set; } = true;

    /// <summary>What a program tells the system when it has ended.</summary>
    public int ExitCode { get; private set; }

    internal FrameList Frames { get; } = new();

    internal RoutineRunner Routines { get; } = new();

    internal List<SceneObject> Removals { get; } = [];

    internal Painter Painter { get; } = new();

    /// <summary>Something in the living scenes has to be laid out.</summary>
    internal bool IsLayoutDue { get; set; }

    /// <summary>Ends the program the normal way, after this frame.</summary>
    public void Quit(int exitCode = 0)
    {
        ExitCode = exitCode;
        IsQuitting = true;
    }

    /// <summary>Turns text input on or off; the system may show its keyboard. <paramref name="caret"/> is where it puts its list of words, in pixels.</summary>
    public virtual void SetTextInput(bool on, Vector2 caret = default) { }

    public virtual void SetPointerShape(PointerShape shape) { }

    /// <summary>Asks for another window size, as when a phone is turned.</summary>
    public virtual void SetScreenSize(int width, int height) => Resize(width, height);

    /// <summary>Shows the program to its user, who may have left it behind others. May be called on any thread.</summary>
    public virtual void ComeToFront() { }

    public void Dispose()
    {
        if (_current != this)
            return;
        IsQuitting = true;
        foreach (var root in Scenes.Roots().ToArray())
            root.Tell(static component => component.TellQuit());
        foreach (var root in Scenes.Roots().ToArray())
            root.DestroyNow();
        Services.Clear();
        Close();
        _current = null;
        GC.SuppressFinalize(this);
    }

    protected virtual void Close() { }

    /// <summary>Hands over what the reader did; it is heard in the next frame.</summary>
    public virtual void Tell(InputEvent input) => _input.Add(input);

    protected void Resize(int width, int height)
    {
        // A minimised window may have no size at all: keep the last one.
        if (width <= 0 || height <= 0 || ScreenSize == new Vector2(width, height))
            return;
        ScreenSize = new(width, height);
        foreach (var canvas in Scenes.Roots().SelectMany(static root => root.GetBelow<Canvas>(inactive: true)).ToArray())
            canvas.Fit();
        PlatformLog.Guard(nameof(Resized), () => Resized?.Invoke());
    }

    protected void Pause(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        foreach (var root in Scenes.Roots().ToArray())
            root.Tell(component => component.TellPause(paused));
        if (paused)
            Services.Find<PreferenceStore>()?.Save();
        TellFront(!paused);
    }

    protected void TellFront(bool isInFront)
    {
        if (IsInFront == isInFront)
            return;
        IsInFront = isInFront;
        PlatformLog.Guard(nameof(FrontChanged), () => FrontChanged?.Invoke(isInFront));
    }

    /// <summary>Everything of a frame up to its layout.</summary>
    protected void BeginFrame()
    {
        FrameNumber++;
        Services.Get<Scenes>().Switch();
        MainThread.Drain();
        (_input, _frameInput) = (_frameInput, _input);     // what handlers tell is heard in the next frame
        Input.Take(_frameInput);
        Pointer.Take(_frameInput);
        _frameInput.Clear();
        Frames.Begin();
        Frames.Frame();
        Routines.Step(atEndOfFrame: false);
        Frames.AfterFrame();
        Mixer.Instance.Step();
        Services.Find<PreferenceStore>()?.Step();
        Layout.Settle();
    }

    protected void EndFrame()
    {
        Routines.Step(atEndOfFrame: true);
        for (int i = 0; i < Removals.Count; i++)
            Removals[i].Finish();
        Removals.Clear();
    }
}
