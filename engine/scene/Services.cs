namespace Corvelle.Engine;

/// <summary>A service with start-up work. <see cref="Start"/> is called after the service has been registered, so that it can already be found.</summary>
public interface IStartable
{
    public void Start();
}

/// <summary>
/// The single instances of a running program. Each is created at its first use and removed when the host closes, so that each test starts clean.
/// </summary>
public static class Services
{
    private static readonly Lock _gate = new();
    private static readonly HashSet<Action> _leave = [];
    private static readonly List<object> _order = [];

    /// <summary>The service of this type, made now if there is none yet.</summary>
    public static T Get<T>() where T : class, new()
    {
        if (Place<T>.Holder is { } known)
            return known;
        T made;
        lock (_gate)
        {
            if (Place<T>.Holder is { } found)
                return found;
            made = new T();
            Keep(made);
        }
        (made as IStartable)?.Start();
        return made;
    }

    /// <summary>The service of this type, or null if there is none or if it was a component that has been destroyed.</summary>
    public static T? Find<T>() where T : class => Place<T>.Holder is { } found && Component.Alive(found) ? found : null;

    /// <summary>
    /// Registers an instance for its type, or for a base type given as <typeparamref name="T"/>: a test's clock as
    /// <see cref="Clock"/>. A component is removed automatically when it is destroyed.
    /// </summary>
    public static void Set<T>(T service) where T : class
    {
        lock (_gate)
            Keep(service);
        if (service is Component component)
            component.Leaving += () => Remove(service);
    }

    /// <summary>Removes this instance. If another one has replaced it, nothing happens.</summary>
    public static void Remove<T>(T service) where T : class
    {
        lock (_gate)
        {
            if (ReferenceEquals(Place<T>.Holder, service))
                Place<T>.Holder = null;
        }
    }

    /// <summary>Disposes and removes all services, newest first. Called by the host when it closes.</summary>
    internal static void Clear()
    {
        object[] leaving;
        lock (_gate)
            leaving = [.. _order];
        foreach (var service in leaving.Reverse())
            (service as IDisposable)?.Dispose();
        lock (_gate)
        {
            foreach (var leave in _leave)
                leave();
            _leave.Clear();
            _order.Clear();
        }
    }

    private static void Keep<T>(T service) where T : class
    {
        _leave.Add(static () => Place<T>.Holder = null);     // static lambda: one entry per type
        Place<T>.Holder = service;
        if (service is not Component)
            _order.Add(service);
    }

    /// <summary>One static field per type, because services are requested very often: this is faster than a dictionary.</summary>
    private static class Place<T> where T : class
    {
        public static volatile T? Holder;
    }
}
