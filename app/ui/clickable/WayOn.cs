using Corvelle.Engine;

namespace Corvelle;

/// <summary>On the lit button of what comes up between two lines: Space and Enter go on by it, as long as keys have selected no other.</summary>
internal sealed class WayOn : LeadsOn
{
    /// <summary>Presses a button by a key that nobody else has a use for.</summary>
    public static void Hear(SceneObject button, Key key)
    {
        if (!Input.WasPressed(key) || Selection.Current != null || Pointer.Find(button.Rect.WorldCenter)?.GetAbove<Button>()?.Owner != button)
            return;
        Input.Use(key);
        Pointer.PressByKey(button);
    }

    protected override void OnFrame()
    {
        Hear(Owner, Key.Space);
        Hear(Owner, Key.Enter);
    }
}
