namespace Corvelle;

/// <summary>Ads that are shown between two pages or chapters.</summary>
internal class InterstitialAds() : AdsComponent("Interstitial")
{
    private Action? _onVideoWatchedCallback;

    /// <param name="onVideoClosed">Not called if no ad is shown.</param>
    /// <returns>Whether an ad is shown.</returns>
    public virtual bool DisplayInterstitial(string? unitId, Action? onVideoClosed)
    {
        _onVideoWatchedCallback = onVideoClosed;
        return true;
    }

    public override void TriggerOnVideoClosed() => _onVideoWatchedCallback?.Invoke();
}
