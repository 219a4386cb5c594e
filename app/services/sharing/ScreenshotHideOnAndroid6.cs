using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hides its object where the system wouldn't let it share.</summary>
internal sealed class ScreenshotHideOnAndroid6 : Component
{
    private const int LastThatShares = 22;

    protected override void OnFirstFrame()
    {
        if (AndroidVersion.GetSDKLevel() > LastThatShares)
            Owner.Active = false;
    }
}
