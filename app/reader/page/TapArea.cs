using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hears a tap as soon as the finger is down: the next line is there before it is up. Space is a tap, too, and so is Enter when no button is selected that it would press.</summary>
internal sealed class TapArea(Action tapped) : Component, IPointerDown
{
    void IPointerDown.OnPointerDown(PointerEvent e) => tapped();

    protected override void OnFrame()
    {
        bool isPressed = Input.WasPressed(Key.Space) || Input.WasPressed(Key.Enter) && Selection.Current == null;
        if (isPressed && Pointer.Find(Rect.WorldCenter) == Owner)
            tapped();
    }
}
