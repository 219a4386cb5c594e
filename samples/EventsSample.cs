/*
 * Takes the page of events through a purchase, the list of owned stories, a deep link and the
 * passing of time. The order matters: the owned tab is checked for the story bought just before,
 * and the clock is moved last because that ends events for good. The steps with the clock run only
 * under HeadlessHost.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The page of events: the current ones, a story that is bought there and then listed as the reader's own, and an event that ends.</summary>
internal sealed class EventsSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_ItemPurchased.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(),
            UI_PopupChoice.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Settle();
        await Picture("new");
        await Tap("aio_events");
        await Settle();
        await Picture("running");
        // Kept for later, when a story that has expired is looked for in the same groups.
        var groups = Progression.Instance.GetAllEventStories();
        Check(groups.All(static group => group.NotificationsHandler.GetNotificationsCount() == 0), "events that were shown aren't marked as new any more");
        await InAllShapes("running");

        await Tap("Pay");
        await Wait.Until(static () => UI_ItemPurchased.Instance!.IsShown);
        await Wait.Seconds(3);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        await Tap("owned");
        await Settle();
        await Picture("owned");
        await Tap(Scenes.Find("Owned")!.GetBelow<AIOExtraEventUniverseTabItem>().First(static tab => tab.Universe!.MachineName == "farorbit").Rect.WorldCenter);
        await Settle();
        // Single throws unless exactly one story is listed, so this also shows that the tab holds
        // nothing else.
        Check(Scenes.Find("Owned")!.GetBelow<AIOGraphSideStoryItem>().Single().Owner.Name == "Ten Minutes of Dark", "the story that was just bought is listed");
        await Picture("bought");
        await InAllShapes("owned");

        // The library is opened first, so that only the link can lead back to the event.
        AIOTabbar.Instance!.ShowLibrary();
        await Settle();
        DPGotoManager.Instance.DeepLinkReceived("goto?dest=xes;xes=saltmarket");
        await Wait.Seconds(3);
        await Picture("asked for");
        if (Host.Current is not HeadlessHost host)
            return;                              // the following steps need a clock that can be set
        AIOTabbar.Instance.ShowLibrary();
        await Wait.Seconds(0.6);
        await Tap("aio_events");
        await Settle();
        // Four hours, 14400 seconds, pass while the page is open. That ends one event but not
        // "saltmarket", as the check further down shows.
        host.Clock.Advance(4 * 3600);
        // ConfirmPlay is called directly on a story that is both expired and not bought, so that
        // the purchase itself meets the ended event.
        groups.SelectMany(static group => group.GetAllEventStories()).First(static story => story is { IsExpired: true, IsPurchased: false })
            .ConfirmPlay(null, null);
        await Wait.Seconds(0.6);
        Check(UI_Alert.Instance!.IsShown, "buying a story of an event that has ended opens an alert");
        await Press(Key.Enter);
        await Settle();
        Check(AIOExtraEventOverview.Instance!.IsShown && Scenes.Find("Running")!.GetBelow<AIOExtraEventRunningItem>().Single().Owner.Name == "saltmarket",
            "the page lists only the event that still runs");
        await Picture("over");
        AIOTabbar.Instance.ShowLibrary();
        await Wait.Seconds(0.6);
        // Another 15 days pass while the library is shown, so the page is opened anew at the later
        // time.
        host.Clock.Advance(15 * 86400);
        await Tap("aio_events");
        await Settle();
        await Picture("none");
    }
}
