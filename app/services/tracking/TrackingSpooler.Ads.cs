using Corvelle.Engine;

namespace Corvelle;

/// <summary>Events for ads.</summary>
internal sealed partial class TrackingSpooler
{
    /// <param name="sender">The screen that shows the ad.</param>
    /// <param name="adAvailable">Whether there was an ad.</param>
    public void TrackAdStart(TrackingService.AdPurpose purpose, TrackingService.AdFormat format, string sender, bool adAvailable)
    {
        if (adAvailable)
            CountAd();
        TrackCustomEvent(TrackingEvents.AD_START, new()
        {
            ["nbAdsLtd"] = MyPrefs.GetInt(VantorPrefs.ADS_TOTAL_COUNT),
            ["nbAdsSession"] = MyPrefs.GetInt(VantorPrefs.ADS_SESSION_COUNT),
            ["adIsAvailable"] = adAvailable ? 1 : 0,
            ["rewardType"] = "SoftCurrency_EnergyReward",
            ["provider"] = sender,
            ["adsType"] = $"{purpose}_{format}",
        }, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
    }

    /// <param name="watchTime">In seconds.</param>
    /// <param name="maxReached">Whether the limit for today is reached.</param>
    public void TrackAdFinished(
        TrackingService.AdPurpose purpose, TrackingService.AdFormat format, string sender, bool isLoaded, int watchTime, int rewardValue, bool maxReached) =>
        TrackCustomEvent(TrackingEvents.AD_FINISHED, new()
        {
            ["isLoaded"] = isLoaded ? 1 : 0,
            ["provider"] = sender,
            ["adsType"] = $"{purpose}_{format}",
            ["adViewingDuration"] = watchTime,
            ["maxReached"] = maxReached ? 1 : 0,
            ["rewardValue"] = rewardValue,
        });

    /// <summary>Shows an interstitial ad if the configuration allows one at this place.</summary>
    /// <param name="adType">The place, from <see cref="AdsSetupContent"/>.</param>
    /// <returns>Whether an ad is shown.</returns>
    public bool TrackIVAd(string adType, string sender)
    {
        if (!AdsSetupController.Instance.IsIVActivated(adType))
            return false;
        double start = Clock.Seconds;
        bool isShown = AdsSetupController.Instance.WatchIV(adType, () => TrackAdFinished(
            TrackingService.AdPurpose.Display, TrackingService.AdFormat.Video, sender,
            isLoaded: true, (int)(Clock.Seconds - start), rewardValue: 0, maxReached: false));
        TrackAdStart(TrackingService.AdPurpose.Display, TrackingService.AdFormat.Video, sender, isShown);
        return isShown;
    }

    /// <summary>Shows a rewarded video.</summary>
    /// <param name="callback">Called with whether the reward was earned, but not if the video is closed early.</param>
    public void TrackRVAd(string adType, string sender, int rewardValue, Action<bool> callback)
    {
        double start = Clock.Seconds;
        bool hasBegun = AdsSetupController.Instance.WatchRV(adType, isEarned =>
        {
            VantorRoutineHost.Start(TrackRVAdFinished(adType, sender, rewardValue, isEarned, (int)(Clock.Seconds - start)));
            callback(isEarned);
        });
        TrackAdStart(TrackingService.AdPurpose.Rewarded, TrackingService.AdFormat.Video, sender, hasBegun);
    }

    /// <summary>Waits for the next video, as only then it is known whether the limit is reached.</summary>
    private async Coroutine TrackRVAdFinished(string adType, string sender, int rewardValue, bool isEarned, int seconds)
    {
        var ads = AdsSetupController.Instance;
        await Wait.Until(() => ads.IsRVMediatorReady(adType));
        TrackAdFinished(TrackingService.AdPurpose.Rewarded, TrackingService.AdFormat.Video, sender, isEarned, seconds, rewardValue,
            maxReached: !ads.IsRVAvailableNowOrSoon(adType) || ads.SecUntilNextRV(adType) != 0);
    }

    /// <summary>Counts all ads, and the runs of the app in which ads were shown.</summary>
    private static void CountAd()
    {
        Add(VantorPrefs.ADS_TOTAL_COUNT);
        if (MyPrefs.GetInt(VantorPrefs.ADS_ALREADY_WATCHED) != 1)
            Add(VantorPrefs.ADS_SESSION_COUNT);
        MyPrefs.SetInt(VantorPrefs.ADS_ALREADY_WATCHED, 1);

        static void Add(string key) => MyPrefs.SetInt(key, MyPrefs.GetInt(key) + 1);
    }
}
