/*
 * Goes down the collection from universes to seasons to pictures, by taps and then by links, and
 * back by Escape and the "Back" button. One picture is won before the collection opens, which
 * gives the badge and the full score of the latest season. The collection page stays the same
 * object throughout, and only its current subpage changes, so the helpers look for cards below
 * that subpage. Cards describes what is visible, CardAt picks a card, and Open taps it and waits
 * for the next page.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The collection of won pictures: all universes, the seasons of one, and the pictures of a season with those that aren't won yet.</summary>
internal sealed class CollectionSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(),
            AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(5);                   // until the toasts about completed challenges are gone
        // This is the only picture of its season, so it explains the later "1/1"; notify: true
        // brings the badge on the first universe.
        Progression.Instance.GetGame("lantern")!.GetSeasonBySeasonIndex(2)!.GetAllSecretScenes()[0].SetUnlockState(true, notify: true);
        var page = AIOCollectionPage.Instance!;
        AIOTabbar.Instance!.ShowCollection();
        await Settle();
        await Picture("worlds");
        Check(Cards<AIOCollectionUniverseButton>(page, static card => card.Universe!.MachineName).StartsWith("saltlight farorbit"),
            "the universes have the same order as in the library");
        Check(CardAt<AIOCollectionUniverseButton>(page, 0)._notificationWidget.HasNotifications, "a universe with a new picture has a badge");

        await Open<AIOCollectionUniverseButton>(page, 0);
        await Picture("seasons");
        Check(Cards<AIOCollectionSeasonButton>(page, static card => card._scoreLabel.Text) == "1/1 2/3",
            "the latest season comes first, and each shows how many pictures were won");
        // Index 1 is the season with 2/3. The picture at index 2, opened next, is the one not won.
        await Open<AIOCollectionSeasonButton>(page, 1);
        await Picture("pictures");
        await Open<AIOGraphSecretSceneThumbnailItem>(page, 2);
        Check(UI_Alert.Instance!.IsShown, "a tap on a locked picture opens an alert that names its chapter");
        await Picture("hidden");
        await Tap("OK");
        await Wait.Seconds(0.5);

        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Open<AIOCollectionSeasonButton>(page, 0);
        // The season opened before had three pictures. If their cards were left on the page, the
        // text would hold more names than this one.
        Check(Cards<AIOGraphSecretSceneThumbnailItem>(page, static item => item.Owner.Name) == "saltboat",
            "the page shows only this season's picture, and none of the season that was open before");
        await Picture("new");
        AIOTabbar.Instance.ShowLibrary();
        await Wait.Seconds(0.6);
        Check(!page.IsShown && AIOLibrary.Instance!.IsShown, "another tab hides the collection");
        AIOTabbar.Instance.ShowCollection();
        await Settle();
        // The tab was left on a season's page, so this page has to come back and not the list of
        // universes.
        Check(page is { IsShown: true, CurrentSubPage: AIOCollectionSeasonPage { IsShown: true } },
            "the collection's tab reopens the page that was open in it");

        // The link arrives while a season of another universe is open, so the page has to change
        // both universe and level.
        DPGotoManager.Instance.DeepLinkReceived("goto?dest=album;univ=farorbit");
        i18n.GetInstance().ChangeLanguage("FR");
        await Settle();
        await Picture("link french");
        Check(page.CurrentSubPage is AIOCollectionUniversePage { Universe.MachineName: "farorbit" }, "a link opens the seasons of a universe");
        Network.Instance.IsOff = true;
        // Opening a page without a network brings an alert first. Only after "OK" can the page be
        // shown and the loading end, and both are checked.
        await Open<AIOCollectionSeasonButton>(page, 0);
        await Picture("no network");
        await Tap("OK");
        await Settle();
        Check(page.CurrentSubPage is AIOCollectionSeasonPage { IsShown: true } && !LoadingManager.Instance.IsLoading(),
            "without a network, the page opens after an alert, and the loading screen closes");
        // The network is switched on again before the next links, so that they open without this
        // alert.
        Network.Instance.IsOff = false;
        DPGotoManager.Instance.DeepLinkReceived("goto?dest=album;book=111");
        await Settle();
        await Picture("nothing to win");
        DPGotoManager.Instance.DeepLinkReceived("goto?dest=album;game=vesper");
        Host.Current.SetScreenSize(720, 1280);
        await Settle();
        await Picture("tall pictures");
        // The link led straight to the pictures of a game. The steps after this one tap a
        // universe, so one press has to lead to the list of universes.
        await Press(Key.Escape);
        await Settle();
        await Picture("tall worlds");
        await Open<AIOCollectionUniverseButton>(page, 0);
        await Picture("tall seasons");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Frame;                        // until then the button still has its place in the portrait window
        await Tap("Back");
        await Wait.Seconds(1);
        Check(page is { IsShown: true, CurrentSubPage: AIOCollectionMainPage { IsShown: true } }, "the back button leads to the list of universes");
    }

    /// <summary>Describes the cards of one type on the current page, from top left to bottom right.</summary>
    private static string Cards<T>(AIOCollectionPage page, Func<T, string> say) where T : VantorUI =>
        string.Join(' ', page.CurrentSubPage!.Owner.GetBelow<T>().OrderByDescending(static card => (int)card.Rect.WorldCenter.Y)
            .ThenBy(static card => card.Rect.WorldCenter.X).Select(say));

    /// <summary>
    /// Counts in the order in which GetBelow finds the cards, not by their place on screen as Cards
    /// does. An index beyond the last card throws.
    /// </summary>
    private static T CardAt<T>(AIOCollectionPage page, int index) where T : VantorUI => page.CurrentSubPage!.Owner.GetBelow<T>().ElementAt(index);

    /// <summary>
    /// Taps the position of the card, since the cards are chosen by type and index and not by name.
    /// After Settle the subpage may be another one, so cards found earlier shouldn't be used again.
    /// </summary>
    private static async Coroutine Open<T>(AIOCollectionPage page, int index) where T : VantorUI
    {
        await Tap(CardAt<T>(page, index).Rect.WorldCenter);
        await Settle();
    }
}
