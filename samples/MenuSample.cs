/*
 * Walks through the tabs of the home and checks which pages are shown after each step. It adds a
 * second page of its own to the library's tab, since remembering a page and going back need more
 * than one. Play opens that page, leaves the tab, returns to it and then goes back to the library.
 * Only after that does it change window and language for more pictures, and it restores both at
 * the end.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the multi-story app: its tabs with their pages, and the back button.</summary>
internal sealed class MenuSample : Sample
{
    /// <summary>
    /// Build makes the scene object around this very instance, so Play can show it and ask for its
    /// state.
    /// </summary>
    private readonly Page _second = new();

    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), Page.Template(_second), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.RealSeconds(0.5);
        await Wait.Seconds(1.5);
        await Picture("library");
        RewardsManager.DailyLoginBonusController.NotificationsHandler.AddNotification(new Notification("dailyloginbonus_claim"));

        // The check of the bar below depends on this scroll position, as it is about a page that
        // isn't at its top.
        AIOLibrary.Instance!.CurrentScrollRect!.SetVerticalPosition(600);
        await Wait.Seconds(0.5);
        await Picture("scrolled");
        VantorUI.DisplayComingSoonPopup();
        await Wait.Seconds(0.6);
        Check(Scenes.Find(nameof(AIONavBar))!.Get<AIONavBar>()!._ground.Color.A == 1, "the bar above a scrolled page stays opaque while a popup is open");
        // The popup has to be gone before the second page opens, or it would cover that page's
        // picture.
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        _second.Show();
        await Wait.Seconds(0.6);
        await Picture("second page");

        await Tap("aio_events");
        // Far shorter than the usual 0.6 seconds, so the picture catches the change of tabs
        // halfway.
        await Wait.Seconds(0.03);
        await Picture("between");
        await Wait.Seconds(0.6);
        Check(!_second.IsShown && !AIOLibrary.Instance.IsShown, "another tab hides all pages of the tab before");
        await Picture("events");
        await Tap("aio_library");
        await Wait.Seconds(0.6);
        // The second page was never closed, only hidden with its tab, so it has to return instead
        // of the library.
        Check(_second.IsShown && !AIOLibrary.Instance.IsShown, "a tab reopens the page that was open in it");
        await Tap("Back");
        await Wait.Seconds(0.6);
        Check(!_second.IsShown && AIOLibrary.Instance.IsShown, "the back button leads to the first page of the tab");

        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1);
        // Undoes the scrolling to 600 from the start, so the tall pictures begin at the top of the
        // page.
        AIOLibrary.Instance.CurrentScrollRect!.SetVerticalPosition(0);
        await Wait.Seconds(0.5);
        await Picture("tall");
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(0.5);
        await Picture("tall russian");
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(1);
        await Picture("russian");
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(0.5);
        await Picture("french");
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(0.5);
    }

    private sealed class Page : AIOAbstractPage
    {
        public static SceneObject Template(Page page) =>
            Build(page, "SecondPage", Theme.Text("A second page", Theme.PageTitle).At(Theme.Margin, 200, 900, 100));
    }
}
