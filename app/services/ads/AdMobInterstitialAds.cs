/*
 * Shows interstitials from units built on the default unit id of the settings; without a matching
 * unit, it returns false and onVideoClosed isn't passed on.
 */
namespace Corvelle;

/// <summary>Interstitial ads of the ad network.</summary>
internal sealed class AdMobInterstitialAds : InterstitialAds
{
    public AdMobInterstitialAds() => Units = new(AdMobManager.Settings.InterstitialUnitId, unitId => new(this, unitId));

    public override bool DisplayInterstitial(string? unitId, Action? onVideoClosed)
    {
        if (Units!.Find(unitId) is not { } unit)
            return false;
        // Receives the callback before the ad is shown.
        base.DisplayInterstitial(unitId, onVideoClosed);
        unit.Show();
        return true;
    }
}
