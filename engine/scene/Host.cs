using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Runs the frames of a program: in a window, or headless with a clock that is advanced manually.</summary>
public abstract class Host : IDisposable
{
    /// <summary>Length of a frame in seconds. It is the same for every frame, however long drawing takes.</summary>
    public const float FrameLength = 1 / 60f;

    private List<InputEvent> _input = [];
    private List<InputEvent> _frameInput = [];
    private static Host? _current;               // not in Services, because the host clears them when it closes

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

    /// <summary>The window gained (true) or lost the focus. This alone doesn't pause the program, because the window may still be visible.</summary>
    public event Action<bool>? FrontChanged;

    public static Host Current => _current ?? throw new InvalidOperationException("No host is running.");

    /// <summary>Pixels.</summary>
    public Vector2 ScreenSize { get; private set; }

    /// <summary>The part of the screen that no notch, round corner or system bar covers.</summary>
    public virtual PixelRect SafeArea => new(0, 0, ScreenSize.X, ScreenSize.Y);

    public long FrameNumber { get; private set; }

    /// <summary>Seconds of frame time since the start.</summary>
    public double Time => FrameNumber / 60.0;

    /// <summary>Smoothed time between drawn frames, in seconds. Only meaningful while <see cref="DrawsEveryFrame"/> is on.</summary>
    public virtual double DrawnFrameLength => FrameLength;

    /// <summary>Draws every frame, even if nothing has changed. Needed to measure the frame rate.</summary>
    public bool DrawsEveryFrame { get; set; }

    public bool IsQuitting { get; private set; }

    public bool IsPaused { get; private set; }

    public bool IsInFront { get; private set; } = true;

    public int ExitCode { get; private set; }

    internal FrameList Frames { get; } = new();

    internal RoutineRunner Routines { get; } = new();

    internal List<SceneObject> Removals { get; } = [];

    internal Painter Painter { get; } = new();

    /// <summary>True if an object in the loaded scenes needs a layout pass.</summary>
    internal bool IsLayoutDue { get; set; }

    /// <summary>Ends the program after the current frame.</summary>
    public void Quit(int exitCode = 0)
    {
        ExitCode = exitCode;
        IsQuitting = true;
    }

    /// <summary>Turns text input on or off; the system may show its keyboard. <paramref name="caret"/> is where it shows word suggestions, in pixels.</summary>
    public virtual void SetTextInput(bool on, Vector2 caret = default) { }

    public virtual void SetPointerShape(PointerShape shape) { }

    /// <summary>Asks for another window size, as when a phone is turned.</summary>
    public virtual void SetScreenSize(int width, int height) => Resize(width, height);

    /// <summary>Brings the window in front of all others, and restores it if it is minimised. May be called on any thread.</summary>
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

    /// <summary>Queues something the reader did; it is processed in the next frame.</summary>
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

    /// <summary>Runs a frame up to and including its layout: input, components, routines and sound.</summary>
    protected void BeginFrame()
    {
        FrameNumber++;
        Services.Get<Scenes>().Switch();
        MainThread.Drain();
        (_input, _frameInput) = (_frameInput, _input);         // events that handlers send are processed in the next frame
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
