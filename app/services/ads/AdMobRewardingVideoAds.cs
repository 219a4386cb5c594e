/*
 * Plays rewarded videos from units built on the default unit id of the settings; callbacks are
 * kept just before showing, and dropped if no unit matches.
 */
namespace Corvelle;

/// <summary>Rewarded videos of the ad network.</summary>
internal sealed class AdMobRewardingVideoAds : RewardingVideoAds
{
    public AdMobRewardingVideoAds() => Units = new(AdMobManager.Settings.RewardUnitId, unitId => new(this, unitId));

    public override void PlayRewardingVideo(string? unitId, Action<bool>? resultCallback, Action? onVideoClosed)
    {
        if (Units!.Find(unitId) is not { } unit)
            return;
        Keep(resultCallback, onVideoClosed);
        unit.Show();
    }
}
