using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Corvelle.Engine;

/// <summary>
/// A part of a <see cref="SceneObject"/> that does something. Its constructor only builds;
/// work starts in the moments below, once the object is active in a living scene.
/// </summary>
public abstract class Component
{
    private static readonly ConcurrentDictionary<Type, Moments> _momentsOfTypes = new();

    private readonly Moments _moments;
    private Dictionary<string, Routine>? _namedRoutines;
    private List<Action>? _endings;
    private bool _enabled = true;
    private bool _created;

    protected Component() => _moments = _momentsOfTypes.GetOrAdd(GetType(), FindMoments);

    [Flags]
    private enum Moments { None = 0, FirstFrame = 1, Frame = 2, AfterFrame = 4 }

    /// <summary>The object that carries this component. None until it has been added to one.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public ScreenRect Rect => Owner.Rect;

    /// <summary>The component's own switch. It takes effect at once, and is told by <see cref="OnActivate"/> and <see cref="OnDeactivate"/>.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            Layout.Switching(this);
            _enabled = value;
            if (_created && Owner.ActiveInTree)
                SetRunning(value);
        }
    }

    /// <summary>Its object is active and so is the component itself.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>What others do when it has been destroyed.</summary>
    internal Action? Leaving { get; set; }

    internal bool IsDestroyed { get; set; }

    /// <summary>It still wants to hear of frames: those with only a first one don't after it.</summary>
    internal bool HasFrames => (_moments & (Moments.Frame | Moments.AfterFrame)) != 0 || ((_moments & Moments.FirstFrame) != 0 && !HadFirstFrame);

    internal bool HadFirstFrame { get; private set; }

    /// <summary>The one test whether a thing is still there: a destroyed component or object counts as none.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) =>
        thing is not null and not Component { IsDestroyed: true } and not SceneObject { IsDestroyed: true };

    /// <summary>Starts a routine that belongs to this component's object. It runs at once up to its first wait.</summary>
    /// <returns>None when the object is inactive: then nothing has run.</returns>
    public Routine? StartRoutine(IEnumerator<Wait> routine) => Owner.StartRoutine(routine, GetType().Name);

    /// <summary>The same, but ends this component's running routine of that name first.</summary>
    public Routine? StartRoutine(string name, IEnumerator<Wait> routine)
    {
        StopRoutine(name);
        var started = Owner.StartRoutine(routine, GetType().Name);
        if (started is { IsRunning: true })
            (_namedRoutines ??= [])[name] = started;
        return started;
    }

    public void StopRoutine(string name)
    {
        if (_namedRoutines != null && _namedRoutines.Remove(name, out var running))
            running.Stop();
    }

    /// <summary>What ends with this component, such as its ear for somebody's event. Saying the same again changes nothing.</summary>
    protected void WhenDestroyed(Action ending)
    {
        _endings ??= [];
        if (!_endings.Contains(ending))
            _endings.Add(ending);
    }

    /// <summary>Right before <see cref="OnCreate"/>: a base connects there what all of its kind have in common.</summary>
    protected virtual void OnWake() { }

    /// <summary>Once, the first time the object is active in a living scene, inside the call that activates it.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnActivate() { }

    protected virtual void OnDeactivate() { }

    /// <summary>Once, before its first frame, after every <see cref="OnCreate"/> of its scene.</summary>
    protected virtual void OnFirstFrame() { }

    protected virtual void OnFrame() { }

    /// <summary>Every frame, after all routines and before the layout.</summary>
    protected virtual void OnAfterFrame() { }

    protected virtual void OnDestroy() { }

    /// <summary>The window was minimised or hidden (true), or shown again.</summary>
    protected virtual void OnPause(bool paused) { }

    protected virtual void OnQuit() { }

    internal void Wake()
    {
        if (!_created)
        {
            _created = true;
            (this as ISingleton)?.Register();
            Guard(OnWake);
            Guard(OnCreate);
        }
        // Its creation may have switched the object or the component off again.
        if (Owner.ActiveInTree && _enabled)
            SetRunning(true);
    }

    internal void Sleep() => SetRunning(false);

    internal void FirstFrame()
    {
        HadFirstFrame = true;
        if ((_moments & Moments.FirstFrame) != 0)
            Guard(OnFirstFrame);
    }

    // These two come every frame, so they make no delegate for the guard.
    internal void Frame()
    {
        if ((_moments & Moments.Frame) == 0)
            return;
        try
        {
            OnFrame();
        }
        catch (Exception exception)
        {
            Report(exception);
        }
    }

    internal void AfterFrame()
    {
        if ((_moments & Moments.AfterFrame) == 0)
            return;
        try
        {
            OnAfterFrame();
        }
        catch (Exception exception)
        {
            Report(exception);
        }
    }

    internal void TellPause(bool paused)
    {
        if (_created)
            Guard(() => OnPause(paused));
    }

    internal void TellQuit()
    {
        if (_created)
            Guard(OnQuit);
    }

    internal void Finish()
    {
        SetRunning(false);
        if (_created)
            Guard(OnDestroy);
        foreach (var ending in _endings ?? [])
            Guard(ending);
        Leaving?.Invoke();
    }

    private void SetRunning(bool running)
    {
        if (IsRunning == running)
            return;
        IsRunning = running;
        Owner.Touch();
        if (running && HasFrames)
            Host.Current.Frames.Add(this);
        Guard(running ? OnActivate : OnDeactivate);
    }

    internal void Guard(Action moment)
    {
        try
        {
            moment();
        }
        catch (Exception exception)
        {
            Report(exception);
        }
    }

    internal void Report(Exception exception) => PlatformLog.Error($"{GetType().Name} on \"{Owner.Name}\"", exception);

    private static Moments FindMoments(Type type)
    {
        bool Overrides(string name) =>
            type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
        return (Overrides(nameof(OnFirstFrame)) ? Moments.FirstFrame : 0)
            | (Overrides(nameof(OnFrame)) ? Moments.Frame : 0)
            | (Overrides(nameof(OnAfterFrame)) ? Moments.AfterFrame : 0);
    }
}
