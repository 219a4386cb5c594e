using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Decides at which place an ad may come, and when. The remote configuration sets the limits, for a run, a day and a stretch of time;
/// what a save has seen is remembered. <see cref="AdsSetupContent"/> has the places.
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

    /// <summary>There is a video, and this place may still show one in this run: at once, or after <see cref="SecUntilNextRV"/>.</summary>
    public bool IsRVAvailableNowOrSoon(string type) => _rewardVideoAds.IsAvailableNowOrSoon(type);

    public bool IsIVAvailableNowOrSoon(string type) => _interstitialVideoAds.IsAvailableNowOrSoon(type);

    /// <summary>0 when one may come now.</summary>
    public double SecUntilNextRV(string type) => _rewardVideoAds.SecUntilNextOne(type);

    public double SecUntilNextIV(string type) => _interstitialVideoAds.SecUntilNextOne(type);

    /// <summary>The configuration knows the place and lets it show ads.</summary>
    public bool IsRVActivated(string type) => _rewardVideoAds.IsActivated(type);

    public bool IsIVActivated(string type) => _interstitialVideoAds.IsActivated(type);

    /// <summary>An ad for this place is loaded, whether or not it may come.</summary>
    public bool IsRVMediatorReady(string type) => _rewardVideoAds.IsMediatorReady(type);

    public bool IsIVMediatorReady(string type) => _interstitialVideoAds.IsMediatorReady(type);

    public string? GetRVUnitId(string key) => _rewardVideoAds.GetUnitId(key);

    public string? GetIVUnitId(string key) => _interstitialVideoAds.GetUnitId(key);

    /// <summary>Plays a video for a reward. It counts when the reward was earned.</summary>
    /// <param name="callback">True for the reward, false when no video begins. A video that is closed early calls nothing.</param>
    /// <returns>Whether the video begins.</returns>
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

    /// <summary>Shows an ad. It counts at once.</summary>
    /// <returns>Whether there is one. If not, nothing is called.</returns>
    public bool WatchIV(string type, Action? onVideoClosed)
    {
        if (!_interstitialVideoAds.Allows(type) || !AdsService.Instance.DisplayInterstitial(GetIVUnitId(type), onVideoClosed))
            return false;
        _interstitialVideoAds.ConsumeAds(type);
        return true;
    }

    /// <summary>Another save has seen other ads.</summary>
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
