using System.Runtime.CompilerServices;

namespace Corvelle;

/// <summary>Adds entries to the log. The name of the calling file is used as their source.</summary>
internal static class Log
{
    public static void Debug(string infos, string? details = "", [CallerFilePath] string source = "") => Add(LogLevel.DEBUG, infos, details, source);

    public static void Warning(string infos, string? details = "", [CallerFilePath] string source = "") => Add(LogLevel.WARNING, infos, details, source);

    public static void Error(string infos, string? details = "", [CallerFilePath] string source = "") => Add(LogLevel.ERROR, infos, details, source);

    public static void Add(LogLevel level, string infos, string? details = "", [CallerFilePath] string source = "") =>
        LogManager.Instance.Log(Path.GetFileName(source).Split('.')[0], level, infos, details);
}
