namespace Corvelle.Engine;

public enum Severity { Info, Warning, Error }

/// <param name="Source">The class that speaks.</param>
/// <param name="Details">What helps to find the cause: a stack, a file's first bytes.</param>
public sealed record LogMessage(Severity Severity, string Source, string Text, string Details);

/// <summary>What the engine has to say. It goes to the standard error stream, and to whoever listens.</summary>
public sealed class PlatformLog
{
    /// <summary>A message was written. Always raised on the main thread.</summary>
    public event Action<LogMessage>? Written;

    /// <summary>Messages below this don't reach the standard error stream; listeners hear all.</summary>
    public Severity Threshold { get; set; } = Severity.Warning;

    public static PlatformLog Instance => Services.Get<PlatformLog>();

    public static void Info(string source, string text) => Instance.Write(new(Severity.Info, source, text, ""));

    public static void Warning(string source, string text) => Instance.Write(new(Severity.Warning, source, text, ""));

    public static void Error(string source, string text, string details = "") => Instance.Write(new(Severity.Error, source, text, details));

    public static void Error(string source, Exception exception) => Error(source, $"{exception.GetType().Name}: {exception.Message}", exception.ToString());

    /// <summary>Does something that may hold a bug. The log tells of it, and the caller goes on.</summary>
    public static void Guard(string source, Action what)
    {
        try
        {
            what();
        }
        catch (Exception exception)
        {
            Error(source, exception);
        }
    }

    public void Write(LogMessage message)
    {
        if (message.Severity >= Threshold)
            Console.Error.WriteLine($"{message.Severity} {message.Source}: {message.Text}{(message.Details == "" ? "" : "\n" + message.Details)}");
        if (MainThread.IsCurrent)
            Tell(message);
        else
            MainThread.Post(() => Tell(message));
    }

    private void Tell(LogMessage message)
    {
        try
        {
            Written?.Invoke(message);
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine($"A listener of the log failed: {exception}");       // logging that would call it again
        }
    }
}
