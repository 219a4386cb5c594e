using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader allows. Both are granted until they say otherwise.</summary>
internal sealed class GDPRService
{
    public event Action<bool, bool>? OnNewGDPRSettingsEvent;

    public static GDPRService Instance => Services.Get<GDPRService>();

    public bool TrackingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_TRACKING, 1) == 1;

    public bool MarketingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_MARKETING, 1) == 1;

    /// <summary>Keeps both answers and tells them.</summary>
    public void ValidateSettings(Action? callback)
    {
        MyPrefs.SetInt(VantorPrefs.GDPR_TRACKING, TrackingConsent ? 1 : 0);
        MyPrefs.SetInt(VantorPrefs.GDPR_MARKETING, MarketingConsent ? 1 : 0);
        OnNewGDPRSettingsEvent?.Invoke(TrackingConsent, MarketingConsent);
        callback?.Invoke();
    }
}
