namespace Corvelle;

/// <summary>Ads that come between two things.</summary>
internal class InterstitialAds() : AdsComponent("Interstitial")
{
    private Action? _onVideoWatchedCallback;

    /// <param name="onVideoClosed">It never comes when there is no ad to close.</param>
    /// <returns>Whether the ad comes.</returns>
    public virtual bool DisplayInterstitial(string? unitId, Action? onVideoClosed)
    {
        _onVideoWatchedCallback = onVideoClosed;
        return true;
    }

    public override void TriggerOnVideoClosed() => _onVideoWatchedCallback?.Invoke();
}
