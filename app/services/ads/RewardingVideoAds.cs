namespace Corvelle;

/// <summary>Videos that are watched for a reward.</summary>
internal class RewardingVideoAds() : AdsComponent("Rewarding Video")
{
    private Action<bool>? _onVideoWatchedCallback;
    private Action? _onVideoClosed;

    /// <summary>A video is being loaded (false) or has come (true).</summary>
    public event Action<bool>? OnVideoReadyEvent;

    /// <param name="resultCallback">Hears only of a reward that was earned.</param>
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
