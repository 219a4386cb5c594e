using Corvelle.Engine;

namespace Corvelle;

/// <summary>On the lit button of what comes up between two lines: Space and Enter go on by it, as long as keys have selected no other.</summary>
internal sealed class WayOn : LeadsOn
{
    protected override void OnFrame()
    {
        var key = Input.WasPressed(Key.Space) ? Key.Space : Key.Enter;
        if (!Input.WasPressed(key) || Selection.Current != null || Pointer.Find(Rect.WorldCenter)?.GetAbove<WayOn>() != this)
            return;
        Input.Use(key);
        Pointer.PressByKey(Owner);
    }
}
