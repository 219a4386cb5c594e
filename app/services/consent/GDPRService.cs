using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's consent to tracking and marketing. Both default to granted, but nothing is sent before she has answered.</summary>
internal sealed class GDPRService
{
    private Action? _validateCallback;

    public GDPRService() => FollowAtt();

    /// <summary>Passes the consent to tracking and to marketing, which may be the same as before.</summary>
    public event Action<bool, bool>? OnNewGDPRSettingsEvent;

    public static GDPRService Instance => Services.Get<GDPRService>();

    public bool TrackingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_TRACKING, 1) == 1;

    public bool MarketingConsent { get; set; } = MyPrefs.GetInt(VantorPrefs.GDPR_MARKETING, 1) == 1;

    /// <summary>Whether the reader has answered.</summary>
    public bool ConsentAlreadySet => MyPrefs.HasKey(VantorPrefs.GDPR_TRACKING);

    public bool ElligibleToMarketing => MarketingConsent && ConsentAlreadySet && ATT.IsAuthorized();

    /// <summary>When the question was shown, in seconds since the start of the app.</summary>
    public double PopupStartDate { get; private set; }

    public static AIOLegalAndPrivacyPage? GetConsentPopupUI() => AIOLegalAndPrivacyPage.Instance;

    public void SaveSettings()
    {
        MyPrefs.SetInt(VantorPrefs.GDPR_TRACKING, TrackingConsent ? 1 : 0);
        MyPrefs.SetInt(VantorPrefs.GDPR_MARKETING, MarketingConsent ? 1 : 0);
        PreferenceStore.Instance.Save();
    }

    /// <summary>Opens the question unless it was answered before.</summary>
    /// <param name="callback">Called when there is an answer.</param>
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

    /// <summary>Stores both answers, and notifies listeners.</summary>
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

    /// <summary>Applies the permission that the reader has given to the system.</summary>
    private void FollowAtt()
    {
        if (!ATT.IsGoodDeviceForAtt() || !ATT.UserHasSelectedAuthorization() || ATT.IsAuthorized() == MarketingConsent)
            return;
        MarketingConsent = ATT.IsAuthorized();
        if (ConsentAlreadySet)
            SaveSettings();
    }
}
