namespace Corvelle.Engine;

/// <summary>The text that was copied last. A window puts the system's clipboard in its place.</summary>
public class Clipboard
{
    public static Clipboard Instance => Services.Get<Clipboard>();

    public virtual string Text { get; set; } = "";
}
