using System.Numerics;

namespace Corvelle;

/// <summary>Lets an object inside the safe area cover the whole canvas again, as long as its screen is shown.</summary>
internal sealed class SafeAreaInverter : VantorComponent
{
    private VantorUI? _ui;

    protected override void OnActivate()
    {
        if (_ui != null || Owner.GetAbove<VantorUI>() is not { } screen)
            return;
        _ui = screen;
        screen.OnHideEvent += SwitchOff;
        screen.OnShowEvent += SwitchOn;
        Enabled = screen.IsShown;
    }

    protected override void OnFrame()
    {
        if (Differ(Rect.SizeOnCanvas, Vector2.One))
            Rect.SizeOnCanvas = Vector2.One;
        if (Differ(Rect.CornerOnCanvas, Vector2.Zero))
            Rect.CornerOnCanvas = Vector2.Zero;
    }

    protected override void OnDestroy()
    {
        _ui?.OnHideEvent -= SwitchOff;
        _ui?.OnShowEvent -= SwitchOn;
    }

    // Rounding errors must not move the object, otherwise the screen would be redrawn in every frame.
    private static bool Differ(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) > 1e-9f;

    private void SwitchOff(VantorUI screen) => Enabled = false;

    private void SwitchOn(VantorUI screen) => Enabled = true;
}
