using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A value that is loaded when it is first awaited, and then cached until the
/// program ends. Callers that await it during the loading share one request;
/// after a failure the next one tries again.
/// </summary>
/// <param name="load">Loads the value; returns null if it has failed. It continues even if the code that awaits it is stopped.</param>
internal sealed class Loaded<T>(Func<Coroutine<T?>> load) where T : class
{
    private readonly PerRun<T?> _value = new(static () => null);
    private readonly PerRun<Routine?> _loading = new(static () => null);

    /// <summary>Null until the value is loaded.</summary>
    public T? Value
    {
        get => _value.Value;
        set => _value.Value = value;
    }

    public CoroutineAwaiter<T?> GetAwaiter() => Get().GetAwaiter();

    /// <summary>
    /// Passes the value to a callback, for code that can't await it. The callback
    /// runs immediately if the value is loaded, and with null after a failure.
    /// </summary>
    public void Tell(Action<T?> callback) => VantorRoutineHost.Start(HandOver(callback));

    private async Coroutine HandOver(Action<T?> callback) => callback(await this);

    private async Coroutine<T?> Get()
    {
        if (Value == null)
        {
            if (_loading.Value is not { IsRunning: true })
                _loading.Value = VantorRoutineHost.Start(Load());
            await Wait.For(_loading.Value);
        }
        return Value;
    }

    private async Coroutine Load() => Value = await load();
}
