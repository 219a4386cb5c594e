using Corvelle.Engine;

namespace Corvelle;

/// <summary>Runs actions on the thread pool, and lets other threads run actions on the main thread.</summary>
internal sealed class ActionDispatcher : Component
{
    private const int InitialCapacity = 8;

    private readonly Lock _lock = new();
    private List<Action> _backlog = new(InitialCapacity);
    private List<Action> _actions = new(InitialCapacity);
    private volatile bool _queued;

    /// <summary>Creates the dispatcher. This must happen on the main thread, before another thread calls RunOnMainThread.</summary>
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

    /// <summary>Logs an exception instead of passing it on, so that the remaining actions run, and none on the thread pool ends the process.</summary>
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
