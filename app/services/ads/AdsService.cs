using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Starts the two kinds of ads and plays what it is handed. Which ad may come where is decided by <see cref="AdsSetupController"/>:
/// pages ask there.
/// </summary>
internal sealed class AdsService : IInitializable, IStartable
{
    private const int NotStarted = -1;

    private int _componentCount = NotStarted;
    private int _componentInitCount;
    private bool _consent;

    public event Action<IInitializable>? OnInitializedEvent;

    /// <summary>An ad is about to come by itself.</summary>
    public event Action? OnIVDisplayed;

    /// <summary>A video that was asked for is about to begin.</summary>
    public event Action? OnRVDisplayed;

    public static AdsService Instance => Services.Get<AdsService>();

    public RewardingVideoAds RewardingVideoAdsComponent { get; } = new AdMobRewardingVideoAds();

    public InterstitialAds InterstitialAdsComponent { get; } = new AdMobInterstitialAds();

    /// <summary>Both kinds are ready.</summary>
    public bool IsInit => _componentCount == _componentInitCount;

    private AdsComponent[] Components => [RewardingVideoAdsComponent, InterstitialAdsComponent];

    public void Start() => GDPRService.Instance.OnNewGDPRSettingsEvent += OnNewGDPRSettings;

    public void ManualStart()
    {
        if (ConfigSettings.Settings.AdsEnabled)
            Init();
    }

    /// <summary>Nobody waits for it: a reader can do without ads.</summary>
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

    /// <summary>Hands over whether ads may be chosen for this reader.</summary>
    /// <param name="force">Also when it is as before.</param>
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

    /// <param name="unitId">None for the app's usual one.</param>
    /// <returns>Whether it comes. If it doesn't, nothing is called.</returns>
    public bool DisplayInterstitial(string? unitId, Action? onVideoClosed)
    {
        if (!ConfigSettings.Settings.AdsEnabled || !CheckIsInit())
            return false;
        UpdateConsent(force: false);
        OnIVDisplayed?.Invoke();
        return InterstitialAdsComponent.DisplayInterstitial(unitId, onVideoClosed);
    }

    /// <param name="unitId">None for the app's usual one.</param>
    /// <param name="resultCallback">Comes only when the reward was earned.</param>
    /// <returns>Whether the video could be asked for.</returns>
    public bool PlayRewardingVideo(string? unitId, Action<bool> resultCallback)
    {
        if (!CheckIsInit())
            return false;
        UpdateConsent(force: false);
        OnRVDisplayed?.Invoke();
        RewardingVideoAdsComponent.PlayRewardingVideo(unitId, resultCallback, null);
        return true;
    }

    /// <param name="callback">Hears false when a video is being loaded, and true when it has come.</param>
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
