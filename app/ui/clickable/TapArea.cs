using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reacts when a tap begins, so that the next line appears sooner. Space and Enter are taps, too, unless they press a selected control.</summary>
internal sealed class TapArea(Action tapped) : AllowQuickTaps, IPointerClick
{
    void IPointerClick.OnPress(bool isHeld)
    {
        if (isHeld)
            tapped();
    }

    void IPointerClick.OnPointerClick(PointerEvent e) { }

    protected override void OnFrame()
    {
        Pointer.HearKey(Owner, Key.Space);
        PressedBy.Hear(Owner, Key.Enter);
    }
}
