/*
 * Plays the list of chapters in three parts that build on each other: the season with its locked
 * and open chapters, the bonus stories with their pack, and an event story until its time is over.
 * Purchases are made directly on the data while the list is open, so the page has to follow them.
 * At the end another reading state is loaded, to see where the tab of a further season goes.
 * Window, Page and Countdown find the parts of the screen that the checks read.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The chapters in the single-story app: the question before one opens, the pack of bonus stories, and an event story that expires.</summary>
internal sealed class ChaptersSample : Sample
{
    /// <summary>
    /// Fetched at each use, so it is only valid after OneGame.Fill has run.
    /// </summary>
    private static SideStory Doctor => (SideStory)Progression.Instance.GetBook(202)!;

    public override SceneObject Build() =>
        OneGame.Root(Screens.Page(Theme.Button("Chapters", static () => UI_Chapters.Instance!.Show())), UI_Chapters.Template());

    public override async Coroutine Play()
    {
        await OneGame.Fill();
        var library = UI_Chapters.Instance!;
        await Tap("Chapters");
        await Settle();
        await Picture("season");
        await Tap("Last chapter");
        await Wait.Seconds(0.6);
        Check(UI_Alert.Instance!.IsShown, "a tap on a locked chapter opens an alert with the reason");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Tap("Chapter 2");
        await Wait.Seconds(0.6);
        Check(UI_PopupChoice.Instance!.IsShown, "a tap on a chapter asks before it opens");
        await Picture("question");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // One press of Escape may close only the question; the list needs a press of its own,
        // which follows.
        Check(library.IsShown, "the list of chapters stays open after the question was declined");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!library.IsShown, "the back key closes the list of chapters");

        library.Show();
        library.SelectTabSideStory();
        await Settle();
        var bonus = Page("Velamy Stories");
        Check(bonus.IsSelected && bonus._banner.Active, "the tab of the bonus stories offers all of them as a pack");
        await Picture("bonus");
        Doctor.SetAsPaid(isPack: true);
        // Read without a wait, so the purchase has to take the banner away at once.
        Check(!bonus._banner.Active, "the pack isn't offered after one of its stories was bought");
        await Wait.Seconds(0.6);
        await Picture("bonus bought");
        var game = Doctor.BookGame;
        // Credits the pack directly instead of tapping through a shop. One of its stories is
        // already bought at this point, and the credit must unlock the others too.
        Bank.CreditRewards(PurchaseData.Of(ShopModel.Instance.SideStoriesPackDefaultShopItem!, game.IsAIOBook, 0, game.ID, game.HostBook.ID));
        Check(game.VelamyStories.All(static story => story.IsPurchased), "buying the pack unlocks all bonus stories");

        // The place of the card is kept, because the taps below go to a position and not to a
        // name, even while the list is hidden.
        var card = bonus.Owner.GetBelow<UI_ItemSideStoryButton>().First(static button => button.Data == Doctor).Rect;
        library.Hide();
        await Settle();
        await Tap(card.WorldCenter);
        library.ShowAfter(Doctor);
        // Four taps, 0.6 seconds apart, keep on for 2.4 seconds after the list returned, and none
        // may open the story. The next tap comes after a pause of 1.2 seconds and has to work, so
        // what counts is the gap between taps.
        for (int taps = 0; taps < 4; taps++)
        {
            await Wait.Seconds(0.6);
            await Tap(card.WorldCenter);
        }
        Check(bonus.IsSelected && !UI_Confirm.Instance!.IsShown, "quick taps that were meant for the end of the story open nothing in the list");
        await Wait.Seconds(1.2);
        await Tap(card.WorldCenter);
        Check(UI_Confirm.Instance!.IsShown, "after a pause, a tap opens the story again");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);

        await Tap(OneGame.Tab("Event stories"));
        await Wait.Seconds(0.6);
        var events = Page("Event Stories");
        // The text is remembered to compare it later: a countdown that stopped while its page was
        // hidden would still show the same.
        string left = Countdown(events);
        await Picture("event");
        await Tap(OneGame.Tab("Season 1"));
        await Wait.Seconds(5);
        Check(!events.IsShown, "another tab hides the page of the event stories");
        await Tap(OneGame.Tab("Event stories"));
        await Wait.Seconds(1.5);
        Check(Countdown(events) != left, "the countdown of the event continues after another tab was open");
        await Tap(OneGame.Tab("Season 1"));
        // Part of the event's time has already passed, so waiting this long again leads past its
        // end.
        await Wait.Seconds(OneGame.SecondsOfEvent);
        await Tap(OneGame.Tab("Event stories"));
        await Wait.Seconds(0.6);
        Check(!events.Owner.GetBelow<UI_ItemSideStoryButton>().Any() && events._eventStoryNoItem.Active, "a story is removed when its event has ended");
        await Picture("event over");

        await OneGame.Read("""{ "s0": { "sl": [3, 1, 1, 0], "pg": [[100, 100, 50], [-1], [-1], [-2]] } }""");
        Progression.Instance.CurrentChapter = Progression.Instance.GetGame("lantern")!.GetChapter(5);
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Settle();
        // Children[2] is the third tab, the place after seasons 1 and 2. Comparing its window
        // shows that the tab also opens the right page.
        Check(Window("Season 3").IsSelected && Scenes.Find("PageTabs")!.Find("Tabs")!.Children[2].Get<TabButton>()!.UIWindow == Window("Season 3"),
            "the tab of a new season comes after that of the season before it");
        await Picture("tall");
        library.SelectTabSideStory();
        await Wait.Seconds(1);
        await Picture("tall bonus");
    }

    private static UI_SelectionWindow Window(string name) => Scenes.Find(name)!.Get<UI_SelectionWindow>()!;

    private static UI_SideStoriesWindow Page(string name) => (UI_SideStoriesWindow)Window(name);

    /// <summary>
    /// Single throws unless the page has exactly one story, so this can be called only while the
    /// event lasts. After its end, the check above uses Any instead.
    /// </summary>
    private static string Countdown(UI_SideStoriesWindow page) => page.Owner.GetBelow<UI_ItemSideStoryButton>().Single()._expireStatusBannerLabel.Text;
}
