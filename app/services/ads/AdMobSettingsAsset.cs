/*
 * Holds one unit id for rewarded videos and one for interstitials, which the two ad classes read
 * when they are constructed.
 */
namespace Corvelle;

/// <summary>The app's default ad units.</summary>
internal sealed class AdMobSettingsAsset
{
    public const string Path = "Extras/AdMob settings";

    internal PlatformDependentKey _rewardUnitId = new(_androidKey: "demo-rewarded");
    internal PlatformDependentKey _interstitialUnitId = new(_androidKey: "demo-interstitial");

    public string RewardUnitId => _rewardUnitId.Key;

    public string InterstitialUnitId => _interstitialUnitId.Key;
}
