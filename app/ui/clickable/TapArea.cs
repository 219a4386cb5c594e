using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hears a tap as soon as the finger is down: the next line is there before it is up. Space and Enter are taps, too, when no button is selected that they would press.</summary>
internal sealed class TapArea(Action tapped) : LeadsOn, IPointerClick
{
    void IPointerClick.OnPress(bool isHeld)
    {
        if (isHeld)
            tapped();
    }

    void IPointerClick.OnPointerClick(PointerEvent e) { }

    protected override void OnFrame()
    {
        bool isPressed = Input.WasPressed(Key.Space) || Input.WasPressed(Key.Enter) && Selection.Current == null;
        if (isPressed && Pointer.Find(Rect.WorldCenter) == Owner)
            Pointer.PressByKey(Owner);
    }
}
