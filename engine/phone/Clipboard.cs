namespace Corvelle.Engine;

/// <summary>The clipboard. Here it is only a text in memory; <see cref="WindowHost"/> replaces it with the system's clipboard.</summary>
public class Clipboard
{
    public static Clipboard Instance => Services.Get<Clipboard>();

    public virtual string Text { get; set; } = "";
}
