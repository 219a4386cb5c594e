using Corvelle.Engine;

namespace Corvelle;

/// <summary>The shop of an app with one game.</summary>
internal sealed class UI_Shop : VantorUI
{
    public static UI_Shop? Instance => Services.Find<UI_Shop>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }
}
