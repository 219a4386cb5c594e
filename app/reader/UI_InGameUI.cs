using Corvelle.Engine;

namespace Corvelle;

/// <summary>Everything of the reading screen that lies over the stage. There is none outside the game scene.</summary>
internal sealed class UI_InGameUI : VantorUI, ISingleton<UI_InGameUI>
{
    public static UI_InGameUI? Instance => Services.Find<UI_InGameUI>();

    public static SceneObject Template(params SceneObject[] parts)
    {
        var root = new SceneObject(nameof(UI_InGameUI))
        {
            Components = { new Canvas(), new HitTester(), new UI_InGameUI { _deactivateObjectByDefaultOnHide = false } },
        }.Filling();
        root.Children.AddRange(parts);
        return root;
    }

    /// <summary>Called when the stage shakes, so that the text shakes with it.</summary>
    public void Shake(int cycleCount, float intensity, float speed, float decreaseFactor) =>
        ScreenRect.Shake(cycleCount, intensity, speed, decreaseFactor, null);
}
