using System.Collections.Concurrent;

namespace Corvelle.Server;

/// <summary>Writes lines on a separate thread, so that a blocked console delays no request. Lines are dropped while the queue or the disk is full.</summary>
internal sealed class ConsoleLines : IDisposable
{
    private const int Waiting = 1000;

    private static readonly TimeSpan _timeout = TimeSpan.FromSeconds(1);

    private readonly BlockingCollection<string> _lines = new(Waiting);
    private readonly Task _writing;

    public ConsoleLines(TextWriter console) => _writing = Task.Factory.StartNew(
        () =>
        {
            foreach (var line in _lines.GetConsumingEnumerable())
            {
                try
                {
                    console.WriteLine(line);
                }
                catch (IOException)
                {
                    // The disk is full. There may be space again for the next line.
                }
            }
        },
        CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    public void Add(string line) => _lines.TryAdd(line);

    /// <summary>Writes the lines that are still queued, but gives up after a second if the console is blocked.</summary>
    public void Dispose()
    {
        _lines.CompleteAdding();
        _writing.Wait(_timeout);
    }
}
