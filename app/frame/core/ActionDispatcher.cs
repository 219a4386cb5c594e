using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sends work to other threads, and takes actions back that have to run on the main one.</summary>
internal sealed class ActionDispatcher : Component
{
    private const int InitialCapacity = 8;

    private readonly Lock _lock = new();
    private List<Action> _backlog = new(InitialCapacity);
    private List<Action> _actions = new(InitialCapacity);
    private volatile bool _queued;

    /// <summary>Makes the dispatcher. That needs the main thread, so it comes before any other thread hands something back.</summary>
    public static void Initialize()
    {
        if (Services.Find<ActionDispatcher>() != null)
            return;
        var dispatcher = new ActionDispatcher();
        Services.Set(dispatcher);
        new SceneObject(nameof(ActionDispatcher)) { Components = { dispatcher } }.SurviveLoads();
    }

    public static void RunAsync(Action action) => RunAsync(_ => action(), null);

    public static void RunAsync(Action<object?> action, object? state)
    {
        Initialize();
        ThreadPool.QueueUserWorkItem(_ => Run(() => action(state)));
    }

    /// <summary>Runs the action in the next frame, after those that were handed over before it.</summary>
    public static void RunOnMainThread(Action action)
    {
        Initialize();
        var dispatcher = Services.Get<ActionDispatcher>();
        lock (dispatcher._lock)
        {
            dispatcher._backlog.Add(action);
            dispatcher._queued = true;
        }
    }

    protected override void OnFrame()
    {
        if (!_queued)
            return;
        lock (_lock)
        {
            (_backlog, _actions) = (_actions, _backlog);
            _queued = false;
        }
        foreach (var action in _actions)
            Run(action);
        _actions.Clear();
    }

    /// <summary>A fault ends this action alone: not those after it, and on another thread not the program.</summary>
    private static void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            PlatformLog.Error(nameof(ActionDispatcher), exception);
        }
    }
}
