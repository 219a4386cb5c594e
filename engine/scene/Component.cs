using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Corvelle.Engine;

/// <summary>
/// Adds behaviour or graphics to a <see cref="SceneObject"/>. Constructors only set up fields; none of the virtual
/// methods below is called before the object is active in a scene.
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

    /// <summary>The object that this component belongs to; null until it has been added to one.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public ScreenRect Rect => Owner.Rect;

    /// <summary>Switches the component on or off. On an active object this calls <see cref="OnActivate"/> or <see cref="OnDeactivate"/> immediately.</summary>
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

    /// <summary>True while the component is enabled and its object is active.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Called after the component has been destroyed.</summary>
    internal Action? Leaving { get; set; }

    internal bool IsDestroyed { get; set; }

    /// <summary>True while the component needs frame callbacks. One that only overrides <see cref="OnFirstFrame"/> needs none after that.</summary>
    internal bool HasFrames => (_moments & (Moments.Frame | Moments.AfterFrame)) != 0 || ((_moments & Moments.FirstFrame) != 0 && !HadFirstFrame);

    internal bool HadFirstFrame { get; private set; }

    /// <summary>False for null and for destroyed components and objects. Use it instead of a null check wherever the object may have been destroyed.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) =>
        thing is not null and not Component { IsDestroyed: true } and not SceneObject { IsDestroyed: true };

    /// <summary>Starts a routine that belongs to this component's object. It runs at once up to its first wait.</summary>
    /// <returns>Null if the object is inactive or destroyed, or if the program is ending: the routine hasn't run then.</returns>
    public Routine? StartRoutine(IEnumerator<Wait> routine) => Owner.StartRoutine(routine, GetType().Name);

    /// <summary>Starts a routine under a name, after stopping this component's running routine of the same name.</summary>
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

    /// <summary>Registers an action for the destruction of this component, such as unsubscribing from an event. Equal delegates are registered once.</summary>
    protected void WhenDestroyed(Action ending)
    {
        _endings ??= [];
        if (!_endings.Contains(ending))
            _endings.Add(ending);
    }

    /// <summary>Called right before <see cref="OnCreate"/>: the place for set-up that a base class does for all its subclasses.</summary>
    protected virtual void OnWake() { }

    /// <summary>Called once, when the object first becomes active in a scene, within the call that activates it.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnActivate() { }

    protected virtual void OnDeactivate() { }

    /// <summary>Called once, before the first <see cref="OnFrame"/> and after every <see cref="OnCreate"/> of its scene.</summary>
    protected virtual void OnFirstFrame() { }

    protected virtual void OnFrame() { }

    /// <summary>Called every frame, after the routines and before the layout.</summary>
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
        // OnCreate may have switched the object or the component off again.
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

    // Frame and AfterFrame run every frame, so they avoid the delegate that Guard needs.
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
