namespace Corvelle;

internal enum LogLevel { DEBUG, WARNING, ERROR, NONE }

/// <summary>One entry of the log.</summary>
/// <param name="time">Local date and time, in the format of the reader's culture.</param>
/// <param name="type">Source of the entry, usually the name of a class.</param>
internal sealed record LogInfos(string time, LogLevel level, string type, string infos, string? details);
