using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings, over whatever is open.</summary>
internal sealed class AIOSettingsPage : AIOAbstractPage
{
    public static AIOSettingsPage? Instance => Services.Find<AIOSettingsPage>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }
}
