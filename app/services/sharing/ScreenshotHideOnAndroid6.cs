using Corvelle.Engine;

namespace Corvelle;

/// <summary>Hides its object on versions of Android that don't allow sharing.</summary>
internal sealed class ScreenshotHideOnAndroid6 : Component
{
    private const int LastThatShares = 22;

    protected override void OnFirstFrame()
    {
        if (AndroidVersion.GetSDKLevel() > LastThatShares)
            Owner.Active = false;
    }
}
