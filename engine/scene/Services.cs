namespace Corvelle.Engine;

/// <summary>A service that does more at its start than build itself; by then it can be found, so it may log, translate or ask for itself.</summary>
public interface IStartable
{
    public void Start();
}

/// <summary>
/// Everything that exists once in a running program. Made at its first use, gone when the host closes,
/// so that each test starts clean.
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

    /// <summary>What was set for this type, or none: also none when it was a component that has been destroyed.</summary>
    public static T? Find<T>() where T : class => Place<T>.Holder is { } found && Component.Alive(found) ? found : null;

    /// <summary>
    /// Puts an object in the place of its type, or of a type above it: a test's clock as the clock.
    /// A component leaves the place by itself when it is destroyed.
    /// </summary>
    public static void Set<T>(T service) where T : class
    {
        lock (_gate)
            Keep(service);
        if (service is Component component)
            component.Leaving += () => Remove(service);
    }

    /// <summary>Empties the place of this type, if this very object holds it.</summary>
    public static void Remove<T>(T service) where T : class
    {
        lock (_gate)
        {
            if (ReferenceEquals(Place<T>.Holder, service))
                Place<T>.Holder = null;
        }
    }

    /// <summary>Lets everything go, newest first. Called by the host when it closes.</summary>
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
        _leave.Add(static () => Place<T>.Holder = null);     // one action for each type
        Place<T>.Holder = service;
        if (service is not Component)
            _order.Add(service);
    }

    /// <summary>Services are asked for all the time, so each type has a place that is found without a search.</summary>
    private static class Place<T> where T : class
    {
        public static volatile T? Holder;
    }
}
