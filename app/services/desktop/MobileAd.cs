/*
 * Plays the life of one ad and reports its steps through Happened. Load waits a moment and then
 * reports success or failure; Show opens an AdPanel, whose callbacks become the events for the
 * reward and for closing.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A single ad, which can be shown once.</summary>
internal sealed class MobileAd(string unitId, bool isRewarded)
{
    private const double TimeToLoad = 1;

    public event Action<AdEvent>? Happened;

    public bool IsLoaded { get; private set; }

    /// <summary>Whether the ad was chosen for this reader.</summary>
    public bool IsPersonalised { get; private set; }

    /// <param name="extras">Additional parameters for the ad network.</param>
    public void Load(IReadOnlyDictionary<string, string> extras)
    {
        // Only the presence of the key counts, not its value.
        IsPersonalised = !extras.ContainsKey(MobileAds.NonPersonalised);
        VantorRoutineHost.Start(Fetch());
    }

    public void Show()
    {
        // Cleared before the check below, so an attempt that fails because another ad is open uses
        // up this ad too.
        IsLoaded = false;
        if (Services.Find<AdPanel>() != null)
        {
            Happened?.Invoke(AdEvent.OnAdFailedToShow);
            return;
        }
        AdPanel.Open(unitId, IsPersonalised, whenWatched: EndVideo, whenClosed: () => Happened?.Invoke(AdEvent.OnAdClosed));
        foreach (var what in new[] { AdEvent.OnAdOpening, AdEvent.OnAdDidRecordImpression, AdEvent.OnPaidEvent })
            Happened?.Invoke(what);
    }

    private void EndVideo()
    {
        if (isRewarded)
            Happened?.Invoke(AdEvent.OnUserEarnedReward);
    }

    private async Coroutine Fetch()
    {
        await Wait.Seconds(TimeToLoad);
        // A blank unit id is the one case in which loading fails.
        IsLoaded = !string.IsNullOrWhiteSpace(unitId);
        Happened?.Invoke(IsLoaded ? AdEvent.OnAdLoaded : AdEvent.OnAdFailedToLoad);
    }
}
