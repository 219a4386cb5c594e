using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hears a tap as soon as the finger is down: the next line is there before it is up. Space and Enter are taps, too.</summary>
internal sealed class TapArea(Action tapped) : Component, IPointerDown
{
    void IPointerDown.OnPointerDown(PointerEvent e) => tapped();

    protected override void OnFrame()
    {
        bool isPressed = Input.WasPressed(Key.Space) || Input.WasPressed(Key.Enter);
        if (isPressed && Selection.Current == null && Pointer.Find(Rect.WorldCenter) == Owner)
            tapped();
    }
}
