using Corvelle.Engine;

namespace Corvelle;

/// <summary>What both kinds of ads have in common. Without a network behind it, a kind is ready at once and never runs out.</summary>
/// <param name="kind">For the log.</param>
internal abstract class AdsComponent(string kind) : IInitializable
{
    private bool _consent = true;

    public event Action<IInitializable>? OnInitializedEvent;

    public bool IsInit { get; private set; }

    /// <summary>Ads may be chosen for this reader.</summary>
    public bool Consent { get => _consent; set => SetConsent(value); }

    /// <summary>Those of the ad network.</summary>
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

    /// <summary>Has ads of one more unit at hand from now on.</summary>
    public void PrepareForExtraUnitId(string unitIdToAdd) => Units?.Prepare(unitIdToAdd);

    /// <param name="unitId">None for the app's usual one.</param>
    public bool IsAvailable(string? unitId) => Units == null || Units.Find(unitId) is { IsLoaded: true };

    /// <summary>An ad is being loaded (false) or has come (true).</summary>
    public virtual void TriggerOnVideoReady(bool isReady) { }

    /// <summary>The reader has watched to the end.</summary>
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
