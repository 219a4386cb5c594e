/*
 * Puts a button for each popup on one page, and adds the popups beside it, to be reached through
 * their Instance. Play opens them in turn, and closes them with taps, the back key or a call to
 * Hide. The order of the consent steps matters: the back key closes the question only because Save
 * has stored an answer before. Short waits follow each opening and closing, before the next step
 * relies on it.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>What may come up at the start: signing in, consent, no network, an old version, a cache that is cleared.</summary>
internal sealed class StartPopupsSample : Sample
{
    /// <summary>
    /// Written by the callbacks of the first-launch popup, and read in Play to learn which of them
    /// ran.
    /// </summary>
    private string _answer = "";

    /// <summary>
    /// The buttons read Instance only when they are pressed, so it doesn't matter that the popups
    /// are created later in this same expression.
    /// </summary>
    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Theme.Button("First launch", () => UI_FirstLaunch.Instance!.Display(() => _answer = "continue", null, null, () => _answer = "cancel")),
            Theme.Button("Consent", () => UI_GDPRConsentPopup.Instance!.ShowMainPanel()),
            Theme.Button("Consent from the settings", () => UI_GDPRConsentPopup.Instance!.ShowOnlyMoreInfos()),
            Theme.Button("Network", () => Network.Instance.IsOff = !Network.Instance.IsOff),
            Theme.Button("Old version", () => UI_VersionOutOfDate.Instance!.Display("https://corvelle.app")),
            Theme.Button("Cache", () => UI_ClearCache.Instance!.Show())),
        UI_InterfaceBackground.Template(), UI_GDPRConsentPopup.Template(), UI_VersionOutOfDate.Template(), UI_ClearCache.Template(),
        UI_FirstLaunch.Template(), UI_InternetCheck.Template());

    public override async Coroutine Play()
    {
        await Tap("First launch");
        await Wait.Seconds(0.6);
        await Picture("first-launch");
        await Press(Key.Escape);
        Check(_answer == "cancel", "the back key cancels");
        await Wait.Seconds(0.6);

        await Tap("Consent");
        await Wait.Seconds(0.6);
        // Only this one is tapped before Save. The check below expects tracking to be on and
        // marketing off, so both toggles must start turned on.
        await Tap("MarketingToggle");
        await Wait.Seconds(0.3);
        await Picture("consent");
        await Tap("Save");
        Check(GDPRService.Instance is { TrackingConsent: true, MarketingConsent: false }, "both answers are stored");
        await Wait.Seconds(0.6);
        await Tap("Consent");
        await Wait.Seconds(0.6);
        await Tap("More");
        // Escape goes back one level at a time: here from the details to the question, and with
        // the next press out of the popup.
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(UI_GDPRConsentPopup.Instance is { IsShown: true, _mainPanel.ActiveInTree: true }, "the back key leads from the details to the question");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!UI_GDPRConsentPopup.Instance!.IsShown, "the back key closes the question if it was answered before");
        await Tap("Consent from the settings");
        await Wait.Seconds(0.6);
        await Picture("consent-more");
        await Tap("Close");
        await Wait.Seconds(0.6);

        await Tap("Network");
        await Wait.Seconds(0.5);
        await Picture("no-network");
        // The button flips IsOff, so the second tap brings the network back for the steps that
        // follow.
        await Tap("Network");
        await Wait.Seconds(0.6);

        await Tap("Cache");
        await Wait.Seconds(0.6);
        await Picture("cache");
        UI_ClearCache.Instance!.Hide();
        await Wait.Seconds(0.6);
        await Tap("Old version");
        await Wait.Seconds(0.6);
        await Picture("old-version");
        UI_VersionOutOfDate.Instance!.Hide();
        await Wait.Seconds(0.6);

        // Russian has the longest words: with the largest interface in a portrait window they have the least room.
        Host.Current.SetScreenSize(720, 1280);
        Accessibility.Instance.UISizeMode = 2;
        i18n.GetInstance().ChangeLanguage("RU");
        UI_GDPRConsentPopup.Instance!.ShowMainPanel();
        await Wait.Seconds(0.6);
        await Picture("consent-tall-russian");
        UI_GDPRConsentPopup.Instance.Hide();
        // The popup is only pictured here and none of its buttons is pressed, so it gets no
        // callbacks.
        UI_FirstLaunch.Instance!.Display(null, null, null, null);
        await Wait.Seconds(0.6);
        await Picture("first-launch-tall-russian");
        // The language is kept in a shared instance, and would otherwise stay Russian for whatever
        // reads it next.
        i18n.GetInstance().ChangeLanguage("EN");
    }
}
