using Corvelle.Engine;

namespace Corvelle;

/// <summary>Forwards drags and the wheel from a card to the strip that contains it; otherwise the card would handle them itself.</summary>
internal sealed class DragThrough : Component, IPointerDown, IPointerUp, IDrag, IEndDrag, IWheel
{
    private AIOHorizontalScrollRect _strip = null!;

    public void OnPointerDown(PointerEvent e) => _strip.OnPointerDown(e);

    public void OnPointerUp(PointerEvent e) => _strip.OnPointerUp(e);

    public void OnDrag(PointerEvent e) => _strip.OnDrag(e);

    public void OnEndDrag(PointerEvent e) => _strip.OnEndDrag(e);

    public void OnWheel(PointerEvent e) => _strip.OnWheel(e);

    protected override void OnCreate() => _strip = Owner.GetAbove<AIOHorizontalScrollRect>()!;
}
