using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings, over whatever is open.</summary>
internal sealed class AIOSettingsPage : AIOAbstractPage, IOnly<AIOSettingsPage>
{
    public static AIOSettingsPage? Instance => Services.Find<AIOSettingsPage>();
}
