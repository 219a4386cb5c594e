using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Starts both kinds of ads, and shows them. Pages don't call it directly: <see cref="AdsSetupController"/> decides which ad may be
/// shown where.
/// </summary>
internal sealed class AdsService : IInitializable, IStartable
{
    private const int NotStarted = -1;

    private int _componentCount = NotStarted;
    private int _componentInitCount;
    private bool _consent;

    public event Action<IInitializable>? OnInitializedEvent;

    /// <summary>Raised before an interstitial ad is shown.</summary>
    public event Action? OnIVDisplayed;

    /// <summary>Raised before a rewarded video is shown.</summary>
    public event Action? OnRVDisplayed;

    public static AdsService Instance => Services.Get<AdsService>();

    public RewardingVideoAds RewardingVideoAdsComponent { get; } = new AdMobRewardingVideoAds();

    public InterstitialAds InterstitialAdsComponent { get; } = new AdMobInterstitialAds();

    /// <summary>Whether both kinds are ready.</summary>
    public bool IsInit => _componentCount == _componentInitCount;

    private AdsComponent[] Components => [RewardingVideoAdsComponent, InterstitialAdsComponent];

    public void Start() => GDPRService.Instance.OnNewGDPRSettingsEvent += OnNewGDPRSettings;

    public void ManualStart()
    {
        if (ConfigSettings.Settings.AdsEnabled)
            Init();
    }

    /// <summary>Isn't awaited at the start, as the app works without ads.</summary>
    public void Init()
    {
        if (_componentCount != NotStarted)
            return;
        _componentCount = Components.Length;
        foreach (var component in Components)
            component.OnInitializedEvent += OnComponentInitializedEventHandler;
        foreach (var component in Components)
            component.Init();
    }

    /// <summary>Passes on whether ads may be personalised.</summary>
    /// <param name="force">Also if it hasn't changed.</param>
    public void UpdateConsent(bool force)
    {
        bool consent = GDPRService.Instance.ElligibleToMarketing;
        if (!force && consent == _consent)
            return;
        _consent = consent;
        Log.Debug("Ads optIn (consent) changed : ", $"{consent}");
        foreach (var component in Components)
            component.SetConsent(consent);
    }

    /// <param name="unitId">Null for the app's default unit.</param>
    /// <returns>Whether an ad is shown. If not, the callback isn't called.</returns>
    public bool DisplayInterstitial(string? unitId, Action? onVideoClosed)
    {
        if (!ConfigSettings.Settings.AdsEnabled || !CheckIsInit())
            return false;
        UpdateConsent(force: false);
        OnIVDisplayed?.Invoke();
        return InterstitialAdsComponent.DisplayInterstitial(unitId, onVideoClosed);
    }

    /// <param name="unitId">Null for the app's default unit.</param>
    /// <param name="resultCallback">Called only if the reward was earned.</param>
    /// <returns>Whether the video could be requested.</returns>
    public bool PlayRewardingVideo(string? unitId, Action<bool> resultCallback)
    {
        if (!CheckIsInit())
            return false;
        UpdateConsent(force: false);
        OnRVDisplayed?.Invoke();
        RewardingVideoAdsComponent.PlayRewardingVideo(unitId, resultCallback, null);
        return true;
    }

    /// <param name="callback">Called with false when a video is being loaded, and with true when it is ready.</param>
    public void RegisterOnRewardingVideoAvailable(Action<bool> callback) => RewardingVideoAdsComponent.OnVideoReadyEvent += callback;

    public void UnregisterOnRewardingVideoAvailable(Action<bool> callback) => RewardingVideoAdsComponent.OnVideoReadyEvent -= callback;

    public bool IsRewardingVideoAvailable(string? unitId) => RewardingVideoAdsComponent.IsAvailable(unitId);

    public bool IsInterstitialAvailable(string? unitId) => InterstitialAdsComponent.IsAvailable(unitId);

    public void PrepareForExtraRVUnitId(string unitId) => RewardingVideoAdsComponent.PrepareForExtraUnitId(unitId);

    public void PrepareForExtraIVUnitId(string unitId) => InterstitialAdsComponent.PrepareForExtraUnitId(unitId);

    private void OnNewGDPRSettings(bool trackingConsent, bool marketingConsent) => UpdateConsent(force: false);

    private void OnComponentInitializedEventHandler(IInitializable component)
    {
        _componentInitCount++;
        if (!IsInit)
            return;
        UpdateConsent(force: true);
        _ = AdsSetupController.Instance;
        Log.Debug("The Ads service has been initialized.", $"{_componentCount} components detected");
        OnInitializedEvent?.Invoke(this);
    }

    private bool CheckIsInit()
    {
        if (!IsInit)
            Log.Warning("Cannot send message to AdsService", "Ads Service is not initialized yet");
        return IsInit;
    }
}
