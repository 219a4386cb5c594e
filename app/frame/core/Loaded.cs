using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// What is read once and then kept for one run of the program: <c>await</c> it. Who asks while it is being read waits for the same;
/// after a failure the next to ask tries again.
/// </summary>
/// <param name="load">Gives none when it has failed. It goes on when who asked is gone.</param>
internal sealed class Loaded<T>(Func<Coroutine<T?>> load) where T : class
{
    private readonly PerRun<T?> _value = new(static () => null);
    private readonly PerRun<Routine?> _loading = new(static () => null);

    /// <summary>None as long as it isn't there.</summary>
    public T? Value
    {
        get => _value.Value;
        set => _value.Value = value;
    }

    public CoroutineAwaiter<T?> GetAwaiter() => Get().GetAwaiter();

    /// <summary>For who can't wait. The callback comes at once when it is there, and also after a failure.</summary>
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
