/*
 * Opens the consent settings or validates them without the popup. Answers arrive in two ways: the
 * callback of the request logs both consents, and the service's event logs that new settings were
 * broadcast.
 */
namespace Corvelle.Samples;

/// <summary>Asks the reader for her consent to tracking and marketing, and logs the answer.</summary>
internal sealed class GDPRServiceSingleTest : SingleTest
{
    public override void LaunchTest() => UIClick_GDPRManager_ShowPopupSettings();

    public void UIClick_GDPRManager_ShowPopupSettings()
    {
        Log("GDPR Requesting settings", "launching UI");
        var service = GDPRService.Instance;
        // The consents are read inside the callback, since before it they could still be the old
        // ones.
        service.RequestPopupSettings(() =>
        {
            Log("GDPR settings validated");
            Log("GDPR tracking", service.TrackingConsent);
            Log("GDPR marketing", service.MarketingConsent);
        });
    }

    public void UIClick_GDPRManager_Validate() => GDPRService.Instance.ValidateSettings(null);

    protected override void OnCreate()
    {
        GDPRService.Instance.OnNewGDPRSettingsEvent += OnNewSettings;
        WhenDestroyed(() => GDPRService.Instance.OnNewGDPRSettingsEvent -= OnNewSettings);
    }

    private void OnNewSettings(bool tracking, bool marketing) => Log("GDPR settings broadcasted");
}
