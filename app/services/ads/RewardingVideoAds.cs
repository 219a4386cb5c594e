namespace Corvelle;

/// <summary>Videos for which the reader gets a reward.</summary>
internal class RewardingVideoAds() : AdsComponent("Rewarding Video")
{
    private Action<bool>? _onVideoWatchedCallback;
    private Action? _onVideoClosed;

    /// <summary>Raised with false when a video is being loaded, and with true when it is ready.</summary>
    public event Action<bool>? OnVideoReadyEvent;

    /// <param name="resultCallback">Called only if the reward was earned.</param>
    public virtual void PlayRewardingVideo(string? unitId, Action<bool>? resultCallback, Action? onVideoClosed)
    {
        Keep(resultCallback, onVideoClosed);
        TriggerOnVideoWatchedCallbackEvent(true);
    }

    public override void TriggerOnVideoWatchedCallbackEvent(bool result) => _onVideoWatchedCallback?.Invoke(result);

    public override void TriggerOnVideoReady(bool isReady) => OnVideoReadyEvent?.Invoke(isReady);

    public override void TriggerOnVideoClosed() => _onVideoClosed?.Invoke();

    protected void Keep(Action<bool>? resultCallback, Action? onVideoClosed) => (_onVideoWatchedCallback, _onVideoClosed) = (resultCallback, onVideoClosed);
}
