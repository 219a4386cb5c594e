using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What may come up at the start: signing in, consent, no network, an old version, a cache that is cleared.</summary>
internal sealed class StartPopupsSample : Sample
{
    private string _answer = "";

    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Look.Button("First launch", () => UI_FirstLaunch.Instance!.Display(() => _answer = "continue", null, null, () => _answer = "cancel")),
            Look.Button("Consent", () => UI_GDPRConsentPopup.Instance!.ShowMainPanel()),
            Look.Button("Consent from the settings", () => UI_GDPRConsentPopup.Instance!.ShowOnlyMoreInfos()),
            Look.Button("Network", () => Network.Instance.IsOff = !Network.Instance.IsOff),
            Look.Button("Old version", () => UI_VersionOutOfDate.Instance!.Display("https://corvelle.app")),
            Look.Button("Cache", () => UI_ClearCache.Instance!.Show())),
        UI_InterfaceBackground.Template(), UI_GDPRConsentPopup.Template(), UI_VersionOutOfDate.Template(), UI_ClearCache.Template(),
        UI_FirstLaunch.Template(), UI_InternetCheck.Template());

    public override IEnumerator<Wait> Steps()
    {
        yield return Tap("First launch");
        yield return Wait.Seconds(0.6);
        yield return Picture("first-launch");
        yield return Press(Key.Escape);
        Check(_answer == "cancel", "the back key cancels");
        yield return Wait.Seconds(0.6);

        yield return Tap("Consent");
        yield return Wait.Seconds(0.6);
        yield return Tap("MarketingToggle");
        yield return Wait.Seconds(0.3);
        yield return Picture("consent");
        yield return Tap("Save");
        Check(GDPRService.Instance is { TrackingConsent: true, MarketingConsent: false }, "both answers are kept");
        yield return Wait.Seconds(0.6);
        yield return Tap("Consent from the settings");
        yield return Wait.Seconds(0.6);
        yield return Picture("consent-more");
        yield return Tap("Close");
        yield return Wait.Seconds(0.6);

        yield return Tap("Network");
        yield return Wait.Seconds(0.5);
        yield return Picture("no-network");
        yield return Tap("Network");
        yield return Wait.Seconds(0.6);

        yield return Tap("Cache");
        yield return Wait.Seconds(0.6);
        yield return Picture("cache");
        UI_ClearCache.Instance!.Hide();
        yield return Wait.Seconds(0.6);
        yield return Tap("Old version");
        yield return Wait.Seconds(0.6);
        yield return Picture("old-version");
        UI_VersionOutOfDate.Instance!.Hide();
        yield return Wait.Seconds(0.6);

        // The longest words in the narrowest place.
        Host.Current.SetScreenSize(720, 1280);
        Accessibility.Instance.UISizeMode = 2;
        i18n.GetInstance().ChangeLanguage("RU");
        UI_GDPRConsentPopup.Instance!.ShowMainPanel();
        yield return Wait.Seconds(0.6);
        yield return Picture("consent-tall-russian");
        UI_GDPRConsentPopup.Instance.Hide();
        UI_FirstLaunch.Instance!.Display(null, null, null, null);
        yield return Wait.Seconds(0.6);
        yield return Picture("first-launch-tall-russian");
        i18n.GetInstance().ChangeLanguage("EN");
    }
}
