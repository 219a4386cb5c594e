/*
 * Walks through the pages of several seasons as a reader would, from the library to the chapters,
 * bonus stories and pass, and back with Escape. Play first fills in a half-read state, and the
 * steps after it build on each other, including the purchases made on the way. Open only starts
 * the arrival of a page, so Play has to wait before it looks at the result, except where a change
 * must happen at once. One AIOGameOverview shows all the seasons opened here, so many checks are
 * about what is left over from the season before.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The page of a season that is half read, and those of others: header, chapters, bonus stories and the pass for a mini-series.</summary>
internal sealed class SeasonSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [new SceneObject("Energy") { Components = { new Energie() } }, .. Menus.Build(), UI_EnergyDailyRefilled.Template(), AIOLoadingGame.Template(),
        UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template()]);

    public override async Coroutine Play()
    {
        Bank.Instance.Init();
        await HalfRead.Fill();
        AIOTabbar.Instance!.ShowLibrary();
        await Wait.Until(() => AIOLibrary.Instance!.IsShown);
        var page = AIOGameOverview.Instance!;
        Open(101);
        // Read right after the start of the arrival, so that the frames spent waiting for the page
        // are what is counted.
        long frame = Host.Current.FrameNumber;
        await Wait.Until(() => page.IsShown);
        Check(Host.Current.FrameNumber - frame <= 8, "the page of a season opens within 8 frames");
        AIOLibrary.Instance!.Hide();
        await Wait.RealSeconds(0.5);      // until the pictures are loaded from their files
        await Wait.Seconds(1);
        await Picture("half read");

        await Tap("Last chapter");
        await Wait.Seconds(1);
        Check(UI_Alert.Instance!.IsShown, "a tap on a locked chapter opens an alert with the reason");
        await Picture("locked");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // Pixels count from the lower left corner, so this is a place in the lower part of the
        // window, and adding to Y drags upwards.
        var middle = new Vector2(640, 200);
        await Drag(middle, middle + new Vector2(0, 100));
        await Wait.Seconds(1);
        Check(page.Header.IsFold(), "the header folds when the list is dragged up");
        await Picture("folded");
        await Drag(middle, middle - new Vector2(0, 150));
        await Wait.Seconds(1);
        Check(page.Header.IsUnfold(), "the header unfolds when the list is dragged down at its top");
        int entries = NavigationService.Instance.CurrentFrame!.BackCount;
        Open(101, "vly");
        // Checked without waiting a frame: the change to the bonus stories has to be done by the
        // time Open returns.
        Check(page.IsSelectedPage("vly") && NavigationService.Instance.CurrentFrame.BackCount == entries,
            "the open season changes to its bonus stories at once, without an entry in the back history");
        await Wait.Seconds(0.8);
        await Picture("bonus");
        await Tap(Progression.Instance.GetBook(202)!.DisplayName);
        await Wait.Seconds(1);
        await Picture("bonus chosen");
        ((SideStory)Progression.Instance.GetBook(202)!).SetAsPaid(isPack: false);
        await Wait.Seconds(0.5);
        Check(page.Owner.GetBelow<AIOGameOverviewVelamyBanner>().FirstOrDefault() == null,
            "the pack of all bonus stories isn't offered after one of them was bought");
        await Picture("bonus bought");

        Open(131);
        // The real time in the middle is for loading pictures; the waits around it run on the
        // sample's clock and cover the animations.
        await Wait.Seconds(0.6);
        await Wait.RealSeconds(0.5);
        await Wait.Seconds(0.6);
        // Single throws unless there is exactly one banner, so this also checks that the pass is
        // offered once.
        var pass = page.Owner.GetBelow<AIOGameOverviewShortStoryBanner>().Single();
        page.CurrentScrollRect!.verticalNormalizedPosition = 0;
        await Wait.Seconds(0.3);
        await Picture("pass");
        Progression.Instance.GetBook(131)!.SetAsPaid();
        // Checked straight after the purchase, so the banner has to react to SetAsPaid itself and
        // not at a later frame.
        Check(pass._statusOn.Active && !pass._statusOff.Active, "a bought pass is shown as bought");
        await Wait.Seconds(0.3);
        await Picture("pass bought");

        Open(121);
        await Wait.Seconds(0.6);
        await Wait.RealSeconds(0.5);
        await Wait.Seconds(0.6);
        // Open was called without a page name, and the bonus stories chosen earlier for season 101
        // must not carry over to this one.
        Check(page.IsSelectedPage("chapters"), "the page of another season opens at its chapters");
        await Picture("orbit");
        Open(103);
        await Wait.Seconds(0.6);
        await Wait.RealSeconds(0.5);
        await Wait.Seconds(0.6);
        await Picture("not out");
        Open(131);
        await Wait.Seconds(1);
        // The pass was bought above, so this also shows that buying it doesn't take the banner off
        // the page.
        Check(page.Owner.GetBelow<AIOGameOverviewShortStoryBanner>().Any(), "the pass is shown again after the page of another season was open");
        Open(121);
        await Wait.Seconds(1.2);
        await Press(Key.Escape);
        await Wait.Seconds(0.8);
        // Several seasons have been opened in the same page by now, and a single Escape still has
        // to lead to the library, not to the season before.
        Check(!page.IsShown && AIOLibrary.Instance!.IsShown, "the back key leads to the library");

        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(1);
        Open(121);
        await Wait.Seconds(1.5);
        await Picture("tall orbit");
        Open(101);
        await Wait.Seconds(1.5);
        await Picture("tall french");
        // Changes the language while the page is open. French was set before the page opened, so
        // the two pictures cover both cases.
        i18n.GetInstance().ChangeLanguage("RU");
        await Tap("vly");
        await Wait.Seconds(1);
        await Picture("tall russian bonus");
        // Window size and language go back to 1280 x 720 and English in two steps, so that the
        // Russian texts are also pictured in the wide window.
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(1.5);
        await Tap("chapters");
        await Wait.Seconds(1);
        await Picture("russian");
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(0.5);
    }

    /// <summary>Opens the page of a season, as a card of the library does.</summary>
    private static void Open(int book, string page = "") =>
        VantorRoutineHost.Start(AIOGameOverview.Instance!.Arrive(AIOGameOverview.For((Season)Progression.Instance.GetBook(book)!, page)));
}
