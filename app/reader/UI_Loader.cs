using Corvelle.Engine;

namespace Corvelle;

/// <summary>Turns while the next line is on its way.</summary>
internal sealed class UI_Loader : VantorUI
{
    public static UI_Loader? Instance => Services.Find<UI_Loader>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
