using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader allows. Both are granted until she says otherwise, but nothing is sent before she has answered.</summary>
internal sealed class GDPRService
{
    private Action? _validateCallback;

    public GDPRService() => FollowAtt();

    /// <summary>Gets whether tracking and marketing are allowed, also when that is as before.</summary>
    public event Action<bool, bool>? OnNewGDPRSettingsEvent;

    public static GDPRService Instance => Services.Get<GDPRService>();

    public bool TrackingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_TRACKING, 1) == 1;

    public bool MarketingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_MARKETING, 1) == 1;

    /// <summary>She has answered, whether with yes or no.</summary>
    public bool ConsentAlreadySet => MyPrefs.HasKey(VantorPrefs.GDPR_TRACKING);

    public bool ElligibleToMarketing => MarketingConsent && ConsentAlreadySet && ATT.IsAuthorized();

    /// <summary>When the question was asked, in real seconds since the start.</summary>
    public double PopupStartDate { get; private set; }

    public static AIOLegalAndPrivacyPage? GetConsentPopupUI() => AIOLegalAndPrivacyPage.Instance;

    public void SaveSettings()
    {
        MyPrefs.SetInt(VantorPrefs.GDPR_TRACKING, TrackingConsent ? 1 : 0);
        MyPrefs.SetInt(VantorPrefs.GDPR_MARKETING, MarketingConsent ? 1 : 0);
        PreferenceStore.Instance.Save();
    }

    /// <summary>Asks, unless that is done.</summary>
    /// <param name="callback">Called once there is an answer.</param>
    public void RequestPopupSettings(Action? callback)
    {
        if (ConsentAlreadySet)
        {
            Log.Debug("GDPR has already been set", "ignoring request popup");
            callback?.Invoke();
            return;
        }
        _validateCallback = callback;
        GetConsentPopupUI()?.Show(AIOLegalAndPrivacyPage.SourceDisplay.START_APP);
        PopupStartDate = Clock.Seconds;
    }

    /// <summary>Keeps both answers and tells them.</summary>
    public void ValidateSettings(Action? callback)
    {
        SaveSettings();
        AskForAtt(() =>
        {
            var asked = _validateCallback;
            _validateCallback = null;
            asked?.Invoke();
            OnNewGDPRSettingsEvent?.Invoke(TrackingConsent, MarketingConsent);
            callback?.Invoke();
        });
    }

    private static void TrackAtt(string source, string value) =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.ATT_POPUP, new() { ["source"] = source, ["value"] = value });

    private void AskForAtt(Action next)
    {
        if (ATT.UserHasSelectedAuthorization() || ATT.IsDisplayed)
        {
            next();
            return;
        }
        TrackAtt("shown", "NULL");
        ATT.Show(() =>
        {
            FollowAtt();
            TrackAtt("result", ATT.GetStatus());
            next();
        });
    }

    /// <summary>What the reader has told the system holds here, too.</summary>
    private void FollowAtt()
    {
        if (!ATT.IsGoodDeviceForAtt() || !ATT.UserHasSelectedAuthorization() || ATT.IsAuthorized() == MarketingConsent)
            return;
        MarketingConsent = ATT.IsAuthorized();
        if (ConsentAlreadySet)
            SaveSettings();
    }
}
