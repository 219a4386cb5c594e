namespace Corvelle.Engine;

/// <summary>Does something when it is clicked.</summary>
public sealed class Button : Control
{
    public Action? Clicked { get; set; }

    protected override void Press() => Clicked?.Invoke();
}
