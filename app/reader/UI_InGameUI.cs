using Corvelle.Engine;

namespace Corvelle;

/// <summary>Everything of the reading screen that lies over the stage. There is none outside the game scene.</summary>
internal sealed class UI_InGameUI : VantorUI
{
    public static UI_InGameUI? Instance => Services.Find<UI_InGameUI>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
