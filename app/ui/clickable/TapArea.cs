using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hears a tap as soon as the finger is down: the next line is there before it is up. Space and Enter are taps, too, when no button is selected that they would press.</summary>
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
