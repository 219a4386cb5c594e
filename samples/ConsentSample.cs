using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The question what may be counted, as a newcomer and the settings ask it.</summary>
internal sealed class ConsentSample : Sample
{
    private readonly List<string> _sent = [];

    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Theme.Button("Start", AIOLegalAndPrivacyPage.ShowIfNeeded),
            Theme.Button("Settings", static () => AIOPrivacySettingsPage.Instance!.Show(ConsentPage.SourceDisplay.SETTINGS))),
        UI_InterfaceBackground.Template(), AIOLegalAndPrivacyPage.Template(), AIOPrivacySettingsPage.Template(), UI_Alert.Template(), UI_Confirm.Template());

    public override async Coroutine Play()
    {
        var navigation = NavigationService.Instance;
        var home = navigation.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: false);
        navigation.AddHistory(static () => { });  // the page below
        TrackingSpooler.Instance.onTrackingEventSent += (sent, _) => _sent.Add(sent.eventName);
        await Tap("Start");
        await Wait.Seconds(0.6);
        await Picture("question");
        await Tap("Marketing");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(UI_Confirm.Instance!.IsShown, "there is no way around it but out of the app");
        await Tap("No");
        await Wait.Seconds(0.6);
        await Tap("More");
        await Wait.Seconds(1);
        await Picture("details");
        Check(GDPRService.Instance is { MarketingConsent: true, ConsentAlreadySet: false } && _sent.Count == 0, "a switch alone changes nothing");
        await Save(AIOLegalAndPrivacyPage.Instance!);
        Check(GDPRService.Instance is { TrackingConsent: true, MarketingConsent: false, ConsentAlreadySet: true }, "both answers are kept");
        Check(navigation.CurrentFrame == home, "the page below is the current one again");
        await Wait.Seconds(1);
        Check(_sent.SequenceEqual(["navigation", "game.consentpopup_display", "game.consentpopup"]), $"what waited is sent, not {string.Join(' ', _sent)}");
        await Tap("Start");
        await Wait.Seconds(0.6);
        Check(!AIOLegalAndPrivacyPage.Instance!.IsShown, "nobody is asked twice");

        // The longest words in the narrowest place.
        i18n.GetInstance().ChangeLanguage("RU");
        Accessibility.Instance.UISizeMode = 2;
        AIOLegalAndPrivacyPage.Instance.Show();
        await Wait.Seconds(0.6);
        await Tap("More");
        await Wait.Seconds(1);
        await Picture("russian");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.6);
        await Picture("tall-russian");
        AIOLegalAndPrivacyPage.Instance.Hide();
        Accessibility.Instance.UISizeMode = 0;
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(0.6);
        await Tap("Settings");
        await Wait.Seconds(0.6);
        await Picture("settings-tall");
        await Tap("Back");
        await Wait.Seconds(0.6);
        await Tap("Settings");
        await Wait.Seconds(0.6);
        await Save(AIOPrivacySettingsPage.Instance!);
        Check(!AIOPrivacySettingsPage.Instance!.IsShown && home.BackCount == 1, "there is nothing left to go back from");
    }

    private static async Coroutine Save(ConsentPage page)
    {
        await Tap(page.Owner.GetBelow<Button>().Last().Rect.WorldCenter);
        await Wait.Seconds(0.6);
        await Tap("OK");
        await Wait.Seconds(0.6);
    }
}
