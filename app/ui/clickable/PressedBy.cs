using Corvelle.Engine;

namespace Corvelle;

/// <summary>Beside what can be tapped: these keys are taps, too, as long as no button is selected that they would press.</summary>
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
