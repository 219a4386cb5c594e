using System.Collections.Concurrent;

namespace Corvelle.Engine;

/// <summary>Runs work on other threads and returns the results to the main thread, where all frames run.</summary>
public sealed class MainThread
{
    private readonly ConcurrentQueue<Action> _queue = [];
    private int _thread = Environment.CurrentManagedThreadId;
    private int _working;

    /// <summary>Raised when a result is ready for the next frame, on the thread that did the work.</summary>
    internal event Action? Returned;

    private static MainThread Instance => Services.Get<MainThread>();

    public static bool IsCurrent => Instance._thread == Environment.CurrentManagedThreadId;

    /// <summary>The number of jobs that other threads haven't finished. <see cref="HeadlessHost"/> waits for them.</summary>
    public static int Working => Instance._working;

    /// <summary>Makes the current thread the main one, even if another thread has created this service.</summary>
    internal static void Claim() => Instance._thread = Environment.CurrentManagedThreadId;

    /// <summary>Runs an action in the next frame, on the main thread.</summary>
    public static void Post(Action action) => Instance._queue.Enqueue(action);

    /// <summary>Runs the work on another thread and passes its result to <paramref name="done"/> in a later frame.</summary>
    /// <param name="failed">Called instead of <paramref name="done"/> if the work throws. Without it, the exception is logged.</param>
    public static void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed = null) =>
        Run(() => Task.FromResult(work()), done, failed);

    /// <summary>The same for asynchronous work, such as a request.</summary>
    public static void Run<T>(Func<Task<T>> work, Action<T> done, Action<Exception>? failed = null)
    {
        var home = Instance;    // a result that arrives after the host has closed must not reach the next host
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

    /// <summary>Runs the queued actions in order. Actions that they post wait for the next frame.</summary>
    internal static void Drain()
    {
        var home = Instance;
        for (int left = home._queue.Count; left > 0 && home._queue.TryDequeue(out var action); left--)
            PlatformLog.Guard(nameof(MainThread), action);
    }
}
