using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps the last 1,024 log entries of the app and of the engine.</summary>
internal sealed class LogManager : IStartable
{
    private const int MaxLogLines = 1024;

    private readonly List<LogInfos> _logs = [];
    private int _telling;

    /// <summary>Raised with a new entry, or with null when the log was cleared.</summary>
    public event Action<LogInfos?>? OnLogUpdate;

    public static LogManager Instance => Services.Get<LogManager>();

    public void Start()
    {
        PlatformLog.Instance.Written += LogCallback;
        _ = DebugLogManager.Instance;
    }

    public void Log(string type, LogLevel level, string infos, string? details)
    {
        var now = Clock.LocalNow;
        var entry = new LogInfos($"{now:d} {now:t}", level, type, infos, details);
        _logs.Add(entry);
        if (_logs.Count > MaxLogLines)
            _logs.RemoveRange(0, _logs.Count - MaxLogLines);
        // What the listeners write to the engine's log must not come back as new entries.
        _telling++;
        try
        {
            OnLogUpdate?.Invoke(entry);
        }
        finally
        {
            _telling--;
        }
    }

    public void Clear()
    {
        _logs.Clear();
        OnLogUpdate?.Invoke(null);
    }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<LogInfos> GetLogs() => _logs;

    private void LogCallback(LogMessage message)
    {
        if (_telling > 0)
            return;
        var level = message.Severity switch
        {
            Severity.Error => LogLevel.ERROR,
            Severity.Warning => LogLevel.WARNING,
            _ => LogLevel.DEBUG,
        };
        Log(nameof(LogManager), level, $"{message.Source}: {message.Text}", message.Details);
    }
}
