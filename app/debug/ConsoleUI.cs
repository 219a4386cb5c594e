namespace Corvelle;

/// <summary>The window that shows the log. It outlives scenes.</summary>
internal sealed class ConsoleUI : VantorComponent
{
    public static ConsoleUI Instance => Lasting<ConsoleUI>("Console");
}
