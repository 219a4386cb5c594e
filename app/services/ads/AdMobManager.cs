using Corvelle.Engine;

namespace Corvelle;

/// <summary>Starts the ad network, and tells it in each request whether ads may be personalised.</summary>
internal sealed class AdMobManager : IStartable
{
    /// <summary>Seconds between a failed request for an ad and the next one.</summary>
    public const double delayBeforeRetry = 60;

    private bool _isInitialized;
    private bool _userConsent;

    public static AdMobManager Instance => Services.Get<AdMobManager>();

    public static AdMobSettingsAsset Settings => Resources.Instance.Record<AdMobSettingsAsset>(AdMobSettingsAsset.Path)!;

    public void Start() => MobileAds.Instance.Initialize(adapters =>
    {
        _isInitialized = true;
        SetConsent(_userConsent);
        if (!ConfigSettings.Settings.testBuild)
            return;
        foreach (var adapter in adapters)
            Log.Debug($"{nameof(AdMobManager)}: {adapter.Name}", $"{adapter.State} / {adapter.Description} / {adapter.Latency}");
    });

    public void SetConsent(bool consent)
    {
        _userConsent = consent;
        if (_isInitialized)
            MobileAds.Instance.SetAdapterConsent(consent);
    }

    /// <summary>The extra parameters of a request for an ad.</summary>
    public Dictionary<string, string> CreateAdRequest() => _userConsent ? [] : new() { [MobileAds.NonPersonalised] = "1" };

    public async Coroutine WaitForInitialization()
    {
        await Wait.Frame;
        await Wait.Until(() => _isInitialized);
    }
}
