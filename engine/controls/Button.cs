/*
 * Invokes Clicked, if set, for clicks that Control accepts while IsInteractable.
 */
namespace Corvelle.Engine;

public sealed class Button : Control
{
    public Action? Clicked { get; set; }

    protected override void Press() => Clicked?.Invoke();
}
