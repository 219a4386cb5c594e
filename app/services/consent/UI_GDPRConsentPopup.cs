/*
 * Builds and runs a popup with two panels, one with consent switches and one with explanations.
 * Template wires the buttons. Show opens the popup at the switches, ShowOnlyMoreInfos at the
 * explanations, and both go on to ShowGDPR, which copies the stored consents into the switches.
 * The switches are written back to GDPRService only in UIClick_ValidateConsent. How the popup was
 * opened is kept, and decides where closing the explanations leads.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>In the single-story app, asks for consent to tracking and marketing. A second panel explains it.</summary>
internal sealed class UI_GDPRConsentPopup : VantorUI, ISingleton<UI_GDPRConsentPopup>
{
    internal readonly Toggle _trackingToggle = new();
    internal readonly Toggle _marketingToggle = new();
    internal VantorUI _moreInfosUI = null!;
    internal SceneObject _mainPanel = null!;
    /// <summary>
    /// Set by ShowGDPR, read when the explanations are closed: START_APP leads back to the
    /// switches, SETTINGS closes the whole popup.
    /// </summary>
    private SourceDisplay _sourceDisplay;

    public enum SourceDisplay { START_APP, SETTINGS }

    public static UI_GDPRConsentPopup? Instance => Services.Find<UI_GDPRConsentPopup>();

    public static SceneObject Template()
    {
        var popup = new UI_GDPRConsentPopup
        {
            _moreInfosUI = new() { _registerBackButtonOnShowHide = true, _useCurrentNavigationFrame = true },
            _useCurrentNavigationFrame = true,
            _displayInterfaceBackground = true,
            PlaysSounds = true,
        };
        // Hiding the explanations by this action takes the same path as their close button, so
        // _sourceDisplay is respected either way.
        popup._moreInfosUI.Parameters.SetCustomHideAction(popup.UIClick_OnClickOnCloseMoreInfos);
        popup._mainPanel = ConsentPanel.Template(popup._trackingToggle, popup._marketingToggle, [],
            Theme.Button("More", popup.UIClick_OnClickOnIWantMoreInfos).Localized("GDPR_MORE"),
            Theme.Button("Save", popup.UIClick_ValidateConsent, ButtonKind.Primary).Localized("GDPR_SAVE"));
        var moreInfos = ConsentPanel.Template("GDPR_MORE", "GDPR_MORE_TEXT",
            Theme.Button("Close", popup.UIClick_OnClickOnCloseMoreInfos, ButtonKind.Primary).Localized("OK").Sized(width: 320)).With(popup._moreInfosUI);
        moreInfos.Active = false;
        var stage = Popup.FitHeight(Popup.Stage(popup, popup._mainPanel, ZOrder.Consent), popup._mainPanel);
        // Relies on the first child of the stage being the container of the main panel, so that
        // both panels share one place.
        stage.Children[0].Children.Add(moreInfos);
        return stage;
    }

    public override void Show()
    {
        if (IsShown)
            return;                              // back from the explanations: keep the switches as the reader has set them
        _registerBackButtonOnShowHide = GDPRService.Instance.ConsentAlreadySet;      // the first question can't be left by the back key
        base.Show();
        ShowGDPR(SourceDisplay.START_APP);
    }

    /// <summary>Resets the panels only here, as the change would be visible while the popup fades out.</summary>
    public override void OnExitViewport()
    {
        base.OnExitViewport();
        // If the popup has been shown again in the meantime, its panels are in use and must stay
        // as they are.
        if (!IsShown)
            SetMoreInfos(false);
    }

    public void ShowMainPanel() => Show();

    public void ShowOnlyMoreInfos()
    {
        // Calls the base method, as the override would return early for an open popup and would
        // start with the switches.
        base.Show();
        ShowGDPR(SourceDisplay.SETTINGS);
    }

    public void UIClick_OnClickOnIWantMoreInfos() => SetMoreInfos(true);

    public void UIClick_OnClickOnCloseMoreInfos()
    {
        if (_sourceDisplay == SourceDisplay.START_APP)
        {
            SetMoreInfos(false);
            return;
        }
        // The switches weren't visible on this path, so they aren't read, and the consents in
        // GDPRService aren't assigned here.
        GDPRService.Instance.ValidateSettings(null);
        Hide();
    }

    /// <summary>Does nothing: both switches are read when the reader saves.</summary>
    public void UIClick_SetTrackingConsent() { }

    public void UIClick_SetMarketingConsent() { }

    public void UIClick_ValidateConsent()
    {
        // Both consents are assigned before ValidateSettings, so that it finds the new values.
        GDPRService.Instance.TrackingConsent = _trackingToggle.IsOn;
        GDPRService.Instance.MarketingConsent = _marketingToggle.IsOn;
        GDPRService.Instance.ValidateSettings(null);
        Hide();
    }

    private void ShowGDPR(SourceDisplay source)
    {
        _sourceDisplay = source;
        Selection.Current = null;                // otherwise keys would still reach the page behind
        _trackingToggle.SetQuietly(GDPRService.Instance.TrackingConsent);
        _marketingToggle.SetQuietly(GDPRService.Instance.MarketingConsent);
        SetMoreInfos(source == SourceDisplay.SETTINGS);
        TrackingSpooler.Instance.TrackConsentPopupDisplay(fromSettingsMenu: source == SourceDisplay.SETTINGS);
    }

    /// <summary>
    /// Keeps just one of the two panels visible: the main panel is switched directly, the
    /// explanations through their own Show and Hide.
    /// </summary>
    private void SetMoreInfos(bool on)
    {
        _mainPanel.Active = !on;
        if (on)
            _moreInfosUI.Show();
        else
            _moreInfosUI.Hide();
    }
}
