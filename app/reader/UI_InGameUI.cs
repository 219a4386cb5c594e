using Corvelle.Engine;

namespace Corvelle;

/// <summary>Everything of the reading screen that lies over the stage. There is none outside the game scene.</summary>
internal sealed class UI_InGameUI : VantorUI
{
    public static UI_InGameUI? Instance => Services.Find<UI_InGameUI>();

    public void Shake(int cycleCount, float intensity, float speed, float decreaseFactor) =>
        ScreenRect.Shake(cycleCount, intensity, speed, decreaseFactor, null);

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
