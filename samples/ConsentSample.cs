/*
 * Plays a reader's first answer to the consent question and later visits to the same choices in
 * the settings, and checks what is stored, which events go out and what is left in the navigation.
 * Build puts both consent pages and the popups they need under one root, and Play works them with
 * taps and keys. The names in _sent grow as events are reported, so the order of the checks
 * matters: the list has to be empty before the first Save and hold three names after it. Save
 * serves both pages, as each is a ConsentPage.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The question for consent to tracking, as a new reader gets it, and the same in the settings.</summary>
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
        // Kept for two later checks: this frame has to be current again after saving, and its back
        // history has to be as short at the end as it is after the next line.
        var home = navigation.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: false);
        navigation.AddHistory(static () => { });  // stands for a page below the question
        // Attached before the question opens, so that an event sent too early is caught as well.
        TrackingSpooler.Instance.onTrackingEventSent += (sent, _) => _sent.Add(sent.eventName);
        await Tap("Start");
        await Wait.Seconds(0.6);
        await Picture("question");
        // The stored value is true until the reader saves, so this tap turns the switch off, and
        // the false found after Save comes from here.
        await Tap("Marketing");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(UI_Confirm.Instance!.IsShown, "the back key doesn't skip the consent, but asks whether to quit");
        await Tap("No");
        await Wait.Seconds(0.6);
        await Tap("More");
        await Wait.Seconds(1);
        await Picture("details");
        Check(GDPRService.Instance is { MarketingConsent: true, ConsentAlreadySet: false } && _sent.Count == 0,
            "a switch isn't stored, and no event is sent, before the reader has saved");
        await Save(AIOLegalAndPrivacyPage.Instance!);
        Check(GDPRService.Instance is { TrackingConsent: true, MarketingConsent: false, ConsentAlreadySet: true }, "both answers are stored");
        Check(navigation.CurrentFrame == home, "the navigation frame of the page below is current again");
        await Wait.Seconds(1);
        Check(_sent.SequenceEqual(["navigation", "game.consentpopup_display", "game.consentpopup"]),
            $"the events that waited for the consent are sent in order, not {string.Join(' ', _sent)}");
        await Tap("Start");
        await Wait.Seconds(0.6);
        Check(!AIOLegalAndPrivacyPage.Instance!.IsShown, "the consent page doesn't open again after it was answered");

        // Russian has the longest words: with the largest interface they have the least room.
        i18n.GetInstance().ChangeLanguage("RU");
        Accessibility.Instance.UISizeMode = 2;
        // Show opens the page directly, because ShowIfNeeded no longer does so once the question
        // has been answered.
        AIOLegalAndPrivacyPage.Instance.Show();
        await Wait.Seconds(0.6);
        await Tap("More");
        await Wait.Seconds(1);
        await Picture("russian");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.6);
        await Picture("tall-russian");
        AIOLegalAndPrivacyPage.Instance.Hide();
        // Size and language are put back, but the window stays tall for the picture of the
        // settings.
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
        Check(!AIOPrivacySettingsPage.Instance!.IsShown && home.BackCount == 1, "the closed settings page leaves no entry in the back history");
    }

    private static async Coroutine Save(ConsentPage page)
    {
        // The button is found by its place, as the last one below the page, so a button added
        // after it would be pressed instead. The OK that follows answers the popup which saving
        // opens.
        await Tap(page.Owner.GetBelow<Button>().Last().Rect.WorldCenter);
        await Wait.Seconds(0.6);
        await Tap("OK");
        await Wait.Seconds(0.6);
    }
}
