using System.Collections.Concurrent;

namespace Corvelle.Server;

/// <summary>Writes lines from a thread of its own, so that a console that stands still holds up no reader. What comes while the queue, or the disk, is full is dropped.</summary>
internal sealed class ConsoleLines : IDisposable
{
    private const int Waiting = 1000;

    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(1);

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
                    // There may be room for the next one.
                }
            }
        },
        CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    public void Add(string line) => _lines.TryAdd(line);

    /// <summary>What still waits is written, unless the console stands still.</summary>
    public void Dispose()
    {
        _lines.CompleteAdding();
        _writing.Wait(_patience);
    }
}
