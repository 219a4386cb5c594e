namespace Corvelle.Engine;

public enum Severity { Info, Warning, Error }

/// <param name="Source">The class that logs.</param>
/// <param name="Details">Details that help to find the cause, such as a stack trace.</param>
public sealed record LogMessage(Severity Severity, string Source, string Text, string Details);

/// <summary>The log. Messages go to the standard error stream and to the subscribers of <see cref="Written"/>.</summary>
public sealed class PlatformLog
{
    /// <summary>A message was written. Always raised on the main thread.</summary>
    public event Action<LogMessage>? Written;

    /// <summary>Messages below this severity don't reach the standard error stream; <see cref="Written"/> is raised for all.</summary>
    public Severity Threshold { get; set; } = Severity.Warning;

    public static PlatformLog Instance => Services.Get<PlatformLog>();

    public static void Info(string source, string text) => Instance.Write(new(Severity.Info, source, text, ""));

    public static void Warning(string source, string text) => Instance.Write(new(Severity.Warning, source, text, ""));

    public static void Error(string source, string text, string details = "") => Instance.Write(new(Severity.Error, source, text, details));

    public static void Error(string source, Exception exception) => Error(source, $"{exception.GetType().Name}: {exception.Message}", exception.ToString());

    /// <summary>Runs an action. If it throws, the exception is logged and the caller continues.</summary>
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
            Console.Error.WriteLine($"A listener of the log failed: {exception}");       // logging this would call the same listener again
        }
    }
}
