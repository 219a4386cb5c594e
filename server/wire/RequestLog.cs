namespace Corvelle.Server;

/// <summary>One request in the log. Fault is the reason why it was refused; null if it wasn't.</summary>
internal sealed record RequestLine(
    string Action, IReadOnlyDictionary<string, string> Fields, string Answer, string? Fault, TimeSpan Took)
{
    /// <summary>Line for the console. Control characters are removed from the action, because a client could send escape sequences.</summary>
    public override string ToString() =>
        $"{string.Concat(Action.Where(symbol => !char.IsControl(symbol)))} {Took.TotalMilliseconds:0.0} ms {(Fault is null ? "chk ok" : $"refused: {Fault}")}";
}

/// <summary>The last requests, newest first.</summary>
internal sealed class RequestLog(Action<string>? onRequest)
{
    private const int Kept = 40;

    private readonly Lock _gate = new();
    private readonly LinkedList<RequestLine> _lines = [];

    public IReadOnlyList<RequestLine> Lines
    {
        get
        {
            lock (_gate)
                return [.. _lines];
        }
    }

    public void Add(RequestLine line)
    {
        lock (_gate)
        {
            _lines.AddFirst(line);
            if (_lines.Count > Kept)
                _lines.RemoveLast();
        }
        onRequest?.Invoke(line.ToString());
    }
}
