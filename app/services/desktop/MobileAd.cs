using Corvelle.Engine;

namespace Corvelle;

/// <summary>One ad: it is loaded, and shown once.</summary>
internal sealed class MobileAd(string unitId, bool isRewarded)
{
    private const double TimeToLoad = 1;

    public event Action<AdEvent>? Happened;

    public bool IsLoaded { get; private set; }

    /// <summary>Chosen for this reader.</summary>
    public bool IsPersonalised { get; private set; }

    /// <param name="extras">What the network should know about this request.</param>
    public void Load(IReadOnlyDictionary<string, string> extras)
    {
        IsPersonalised = !extras.ContainsKey(MobileAds.NonPersonalised);
        VantorRoutineHost.Start(Fetch());
    }

    public void Show()
    {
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
        IsLoaded = !string.IsNullOrWhiteSpace(unitId);
        Happened?.Invoke(IsLoaded ? AdEvent.OnAdLoaded : AdEvent.OnAdFailedToLoad);
    }
}
