/*
 * Listens to LogManager and passes on each entry that reaches the chosen level, as plain text laid
 * out by LogFormatAsset. The level is kept in the preferences; Start loads it before subscribing,
 * so the first entry is already filtered by it.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Writes log entries to the engine's log, which prints them to the terminal. Entries below a chosen level are skipped.</summary>
internal sealed class DebugLogManager : IStartable
{
    private readonly StringBuilder _builder = new();
    private LogLevel _debugLogLevel = LogLevel.WARNING;

    public static DebugLogManager Instance => Services.Get<DebugLogManager>();

    public void Start()
    {
        Use(ReadPPDebugLogLevel());
        LogManager.Instance.OnLogUpdate += LogUpdate;
    }

    public LogLevel GetPPDebugLogLevel() => _debugLogLevel;

    public void SetPPDebugLogLevel(LogLevel level)
    {
        Use(level);
        MyPrefs.SetInt(VantorPrefs.CONSOLEUI_DEBUGLOG_LEVEL, (int)Known((int)level));
    }

    /// <summary>
    /// A missing preference means WARNING; a stored number outside the known levels means NONE,
    /// which lets nothing through.
    /// </summary>
    public static LogLevel ReadPPDebugLogLevel() => Known(MyPrefs.GetInt(VantorPrefs.CONSOLEUI_DEBUGLOG_LEVEL, (int)LogLevel.WARNING));

    /// <summary>What came from the engine's log isn't written back to it.</summary>
    public bool IsDebugLogActivated(string type, LogLevel level) => type != nameof(LogManager) && level >= _debugLogLevel;

    /// <summary>
    /// Only 0 to 2 pass unchanged: 2 gives ERROR, while -1 and 7 give NONE.
    /// </summary>
    private static LogLevel Known(int level) => level is >= 0 and < (int)LogLevel.NONE ? (LogLevel)level : LogLevel.NONE;

    private void Use(LogLevel level)
    {
        _debugLogLevel = level;
        // Leaving DEBUG undoes only the Info threshold, so that a different threshold set
        // elsewhere stays.
        if (level == LogLevel.DEBUG)
            PlatformLog.Instance.Threshold = Severity.Info;
        else if (PlatformLog.Instance.Threshold == Severity.Info)
            PlatformLog.Instance.Threshold = Severity.Warning;
    }

    private void LogUpdate(LogInfos? newLog)
    {
        // Null says that the log was cleared, so there is nothing to write.
        if (newLog is null or { level: LogLevel.NONE } || !IsDebugLogActivated(newLog.type, newLog.level))
            return;
        LogFormatAsset.Instance.AppendLogTextWithColors(_builder, newLog, DisplayType.Device);
        string text = _builder.ToString();
        // The builder is shared by all entries; without this, the next text would begin with this
        // one.
        _builder.Clear();
        var severity = newLog.level switch
        {
            LogLevel.ERROR => Severity.Error,
            LogLevel.WARNING => Severity.Warning,
            _ => Severity.Info,
        };
        PlatformLog.Instance.Write(new(severity, nameof(DebugLogManager), text, ""));
    }
}
