using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Decides when and where ads may be shown. The remote configuration contains the limits for a run, a day and an interval;
/// the counts are stored for each save. The places are listed in <see cref="AdsSetupContent"/>.
/// </summary>
internal sealed class AdsSetupController : IRemoteConfigListener, IStartable
{
    private readonly AdSetups _rewardVideoAds = new(VantorPrefs.ADSSETUP_RV, AdsService.Instance.RewardingVideoAdsComponent);
    private readonly AdSetups _interstitialVideoAds = new(VantorPrefs.ADSSETUP_IV, AdsService.Instance.InterstitialAdsComponent);

    public static AdsSetupController Instance => Services.Get<AdsSetupController>();

    public static string GetRemoteConfigKey() => ConfigSettings.Settings.testBuild ? "ads_test" : "ads";

    public void Start()
    {
        FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(this, GetRemoteConfigKey());
        SavesManager.Instance.onSwitchActiveProfile += LoadForSave;
        if (SavesManager.Instance._currentSaveId != "")
            LoadForSave();
    }

    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys)
    {
        if (updatedKeys.ContainsKey(GetRemoteConfigKey()))
            LoadSetup();
    }

    /// <summary>Whether a video is loaded that this place may show in this run, now or after <see cref="SecUntilNextRV"/>.</summary>
    public bool IsRVAvailableNowOrSoon(string type) => _rewardVideoAds.IsAvailableNowOrSoon(type);

    public bool IsIVAvailableNowOrSoon(string type) => _interstitialVideoAds.IsAvailableNowOrSoon(type);

    /// <summary>0 if a video is allowed now.</summary>
    public double SecUntilNextRV(string type) => _rewardVideoAds.SecUntilNextOne(type);

    public double SecUntilNextIV(string type) => _interstitialVideoAds.SecUntilNextOne(type);

    /// <summary>Whether the configuration contains this place, and allows ads there.</summary>
    public bool IsRVActivated(string type) => _rewardVideoAds.IsActivated(type);

    public bool IsIVActivated(string type) => _interstitialVideoAds.IsActivated(type);

    /// <summary>Whether an ad for this place is loaded, also if it may not be shown yet.</summary>
    public bool IsRVMediatorReady(string type) => _rewardVideoAds.IsMediatorReady(type);

    public bool IsIVMediatorReady(string type) => _interstitialVideoAds.IsMediatorReady(type);

    public string? GetRVUnitId(string key) => _rewardVideoAds.GetUnitId(key);

    public string? GetIVUnitId(string key) => _interstitialVideoAds.GetUnitId(key);

    /// <summary>Shows a rewarded video. It is counted when the reward was earned.</summary>
    /// <param name="callback">Called with true if the reward was earned, and with false if no video is shown. Not called if the video is closed early.</param>
    /// <returns>Whether a video is shown.</returns>
    public bool WatchRV(string type, Action<bool>? callback)
    {
        void Earn(bool success)
        {
            if (success)
                _rewardVideoAds.ConsumeAds(type);
            callback?.Invoke(success);
        }
        if (_rewardVideoAds.Allows(type) && AdsService.Instance.PlayRewardingVideo(GetRVUnitId(type), Earn))
            return true;
        callback?.Invoke(false);
        return false;
    }

    /// <summary>Shows an interstitial ad. It is counted immediately.</summary>
    /// <returns>Whether an ad is shown. If not, the callback isn't called.</returns>
    public bool WatchIV(string type, Action? onVideoClosed)
    {
        if (!_interstitialVideoAds.Allows(type) || !AdsService.Instance.DisplayInterstitial(GetIVUnitId(type), onVideoClosed))
            return false;
        _interstitialVideoAds.ConsumeAds(type);
        return true;
    }

    /// <summary>Reads the counts of the current save.</summary>
    private void LoadForSave() => VantorRoutineHost.Instance.StartRoutine(nameof(LoadSetupWhenAdServiceInitialized), LoadSetupWhenAdServiceInitialized());

    private async Coroutine LoadSetupWhenAdServiceInitialized()
    {
        await Wait.Until(static () => AdsService.Instance.IsInit);
        LoadSetup();
    }

    private void LoadSetup()
    {
        var document = Json.Parse(FirebaseRemoteConfigHandler.Instance.GetConfigValue(GetRemoteConfigKey()), GetRemoteConfigKey());
        _rewardVideoAds.Load(document[AdsSetupContent.SETUP_RV]);
        _interstitialVideoAds.Load(document[AdsSetupContent.SETUP_IV]);
    }
}
