using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class for both kinds of ads. Without an ad network it is ready immediately, and an ad is always available.</summary>
/// <param name="kind">Name of the kind in the log.</param>
internal abstract class AdsComponent(string kind) : IInitializable
{
    private bool _consent = true;

    public event Action<IInitializable>? OnInitializedEvent;

    public bool IsInit { get; private set; }

    /// <summary>Whether ads may be personalised.</summary>
    public bool Consent { get => _consent; set => SetConsent(value); }

    /// <summary>The units of the ad network; null without a network.</summary>
    protected AdUnits? Units { get; init; }

    public void Init()
    {
        if (Units == null)
            SetAsInitialized();
        else
            VantorRoutineHost.Start(Start(Units));
    }

    public void SetConsent(bool consent)
    {
        _consent = consent;
        if (Units == null)
            return;
        AdMobManager.Instance.SetConsent(consent);
        if (!consent)
            Units.ForgetPersonalised();
    }

    /// <summary>Starts loading ads of another unit.</summary>
    public void PrepareForExtraUnitId(string unitIdToAdd) => Units?.Prepare(unitIdToAdd);

    /// <param name="unitId">Null for the app's default unit.</param>
    public bool IsAvailable(string? unitId) => Units == null || Units.Find(unitId) is { IsLoaded: true };

    /// <summary>Called with false when an ad is being loaded, and with true when it is ready.</summary>
    public virtual void TriggerOnVideoReady(bool isReady) { }

    /// <summary>Called when the reader has watched a video to its end.</summary>
    public virtual void TriggerOnVideoWatchedCallbackEvent(bool result) { }

    public abstract void TriggerOnVideoClosed();

    private void SetAsInitialized()
    {
        IsInit = true;
        Log.Debug($"{kind} ads Initialized", kind, source: GetType().Name);
        OnInitializedEvent?.Invoke(this);
    }

    private async Coroutine Start(AdUnits units)
    {
        await AdMobManager.Instance.WaitForInitialization();
        AdsService.Instance.UpdateConsent(force: false);
        units.Prepare(units.Standard);
        SetAsInitialized();
    }
}
