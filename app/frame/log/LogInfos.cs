namespace Corvelle;

internal enum LogLevel { DEBUG, WARNING, ERROR, NONE }

/// <summary>One entry of the log.</summary>
/// <param name="time">The reader's date and time, as their culture writes them.</param>
/// <param name="type">Who speaks: as a rule the name of the class.</param>
internal sealed record LogInfos(string time, LogLevel level, string type, string infos, string? details);
