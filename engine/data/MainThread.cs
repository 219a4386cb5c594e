using System.Collections.Concurrent;

namespace Corvelle.Engine;

/// <summary>The one door from other threads back into the frame loop, and the way to send work out of it.</summary>
public sealed class MainThread
{
    private readonly ConcurrentQueue<Action> _queue = [];
    private int _thread = Environment.CurrentManagedThreadId;
    private int _working;

    /// <summary>Work is back, and waits for the next frame. Raised on the thread that did it.</summary>
    internal event Action? Returned;

    private static MainThread Instance => Services.Get<MainThread>();

    public static bool IsCurrent => Instance._thread == Environment.CurrentManagedThreadId;

    /// <summary>Work that was sent out and hasn't come back. A host with a moved clock waits for it.</summary>
    public static int Working => Instance._working;

    /// <summary>Makes this thread the main one, whoever asked first.</summary>
    internal static void Claim() => Instance._thread = Environment.CurrentManagedThreadId;

    /// <summary>Runs an action in the next frame, on the main thread.</summary>
    public static void Post(Action action) => Instance._queue.Enqueue(action);

    /// <summary>Does the work on another thread and hands its result back in a later frame.</summary>
    /// <param name="failed">Told instead of <paramref name="done"/> when the work throws; without it the log is.</param>
    public static void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed = null) =>
        Run(() => Task.FromResult(work()), done, failed);

    /// <summary>The same for work that waits for others: a request, a long file.</summary>
    public static void Run<T>(Func<Task<T>> work, Action<T> done, Action<Exception>? failed = null)
    {
        var home = Instance;    // an answer that comes after the host has closed must not reach the next one
        Interlocked.Increment(ref home._working);
        Task.Run(async () =>
        {
            Action answer;
            try
            {
                var result = await work().ConfigureAwait(false);
                answer = () => done(result);
            }
            catch (Exception exception)
            {
                answer = failed == null ? () => PlatformLog.Error(nameof(MainThread), exception) : () => failed(exception);
            }
            home._queue.Enqueue(answer);
            Interlocked.Decrement(ref home._working);
            home.Returned?.Invoke();
        });
    }

    /// <summary>Runs what has arrived, in order. What these actions post waits for the next frame.</summary>
    internal static void Drain()
    {
        var home = Instance;
        for (int left = home._queue.Count; left > 0 && home._queue.TryDequeue(out var action); left--)
            PlatformLog.Guard(nameof(MainThread), action);
    }
}
