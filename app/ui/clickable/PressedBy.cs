using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lets keys act as taps on its object while no control is selected, which the keys would press instead.</summary>
internal sealed class PressedBy(params Key[] keys) : Component
{
    public static void Hear(SceneObject target, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            if (Selection.Current == null)
                Pointer.HearKey(target, key);
        }
    }

    protected override void OnFrame() => Hear(Owner, keys);
}
