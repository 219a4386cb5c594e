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
    private static readonly Dictionary<Type, object> _all = [];
    private static readonly List<object> _order = [];

    /// <summary>The service of this type, made now if there is none yet.</summary>
    public static T Get<T>() where T : class, new()
    {
        T made;
        lock (_gate)
        {
            if (_all.TryGetValue(typeof(T), out var found))
                return (T)found;
            made = new T();
            Keep(made);
        }
        (made as IStartable)?.Start();
        return made;
    }

    /// <summary>What was set for this type, or none: also none when it was a component that has been destroyed.</summary>
    public static T? Find<T>() where T : class
    {
        lock (_gate)
            return _all.TryGetValue(typeof(T), out var found) && Component.Alive(found) ? (T)found : null;
    }

    /// <summary>Puts an object in the place of its type, or of a type above it: a test's clock as the clock.</summary>
    public static void Set<T>(T service) where T : class
    {
        lock (_gate)
            Keep(service);
    }

    /// <summary>Empties the place of this type, if this very object holds it.</summary>
    public static void Remove<T>(T service) where T : class
    {
        lock (_gate)
        {
            if (_all.TryGetValue(typeof(T), out var found) && ReferenceEquals(found, service))
                _all.Remove(typeof(T));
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
            _all.Clear();
            _order.Clear();
        }
    }

    private static void Keep<T>(T service) where T : class
    {
        _all[typeof(T)] = service;
        if (service is not Component)
            _order.Add(service);
    }
}
