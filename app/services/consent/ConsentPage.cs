using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class for pages with the two switches for tracking and marketing. They are applied only when the reader saves.</summary>
internal abstract class ConsentPage : AIOAbstractPage
{
    internal readonly Toggle _trackingToggle = new();
    internal readonly Toggle _marketingToggle = new();

    private SourceDisplay _sourceDisplay;
    private DateTime _popUpStartDate;

    public enum SourceDisplay { START_APP, SETTINGS }

    public void Show(SourceDisplay source)
    {
        _sourceDisplay = source;
        Show();
    }

    public override void Show()
    {
        if (IsShown)
            return;                              // shown again after a question was closed: keep the switches as the reader has set them
        Selection.Current = null;                // otherwise keys would still reach the page behind
        _popUpStartDate = Clock.LocalNow;
        TrackNavigationEvent("Settings", "Legals and privacy", "");
        Prepare();
        if (ATT.IsGoodDeviceForAtt())
            _marketingToggle.Owner.Parent!.Active = false;       // the system asks for this permission itself
        base.Show();
        _trackingToggle.SetQuietly(GDPRService.Instance.TrackingConsent);
        _marketingToggle.SetQuietly(GDPRService.Instance.MarketingConsent);
        TrackingSpooler.Instance.TrackConsentPopupDisplay(fromSettingsMenu: _sourceDisplay == SourceDisplay.SETTINGS);
    }

    public void UIClick_SetTrackingConsent() { }

    public void UIClick_SetMarketingConsent() { }

    public void UIClick_ValidateConsent()
    {
        var service = GDPRService.Instance;
        (service.TrackingConsent, service.MarketingConsent) = (_trackingToggle.IsOn, _marketingToggle.IsOn);
        service.SaveSettings();
        UI_Alert.StaticDisplay(() =>
        {
            service.ValidateSettings(TrackAnswer);
            StartRoutine(nameof(DoHide), DoHide());
        }, i18n.Translate("GDPR_MODIFICATION_SAVED"));
    }

    public async Coroutine DoHide()
    {
        await Wait.Frame;
        Hide();
        NavigationService.Instance.RemoveHistory(this, _uiParameters);
    }

    /// <summary>Called before the page becomes visible.</summary>
    protected virtual void Prepare() { }

    /// <param name="details">Shown below the two switches.</param>
    protected SceneObject Build(SceneObject otherButton, params SceneObject[] details)
    {
        _displayInterfaceBackground = PlaysSounds = true;
        var save = Theme.Button("Save", UIClick_ValidateConsent, ButtonKind.Primary).Localized("GDPR_SAVE");
        var panel = ConsentPanel.Template(_trackingToggle, _marketingToggle, details, otherButton, save);
        return Popup.FitHeight(Popup.Stage(this, panel, ZOrder.Popups), panel);
    }

    private void TrackAnswer() => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.CONSENT_POPUP_RESULT, new()
    {
        ["analytics_optin"] = GDPRService.Instance.TrackingConsent ? 1 : 0,
        ["duration2"] = (int)Math.Max(0, (Clock.LocalNow - _popUpStartDate).TotalSeconds),
        ["marketing_optin"] = GDPRService.Instance.MarketingConsent ? 1 : 0,
        ["popup_modular_version"] = "1_1_1",
    });
}
