/*
 * Claims gifts, a challenge prize and a video reward against a server whose data lies in the
 * "server" folder, and follows the balance through each step. Play runs as one story, so an amount
 * expected in one step is the starting point of the next: energy goes 42, 92, 122 and diamonds
 * 128, 130, 125. Answered handles the steps that end in an alert, and Has compares both balances.
 * Pass and the last part change the player's data directly through a PlayerStore, closed before
 * the app asks the server again.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>The rewards of a reader who has come back three days in a row: the fourth daily gift and the prize of a challenge. Then she misses a day.</summary>
internal sealed class RewardsSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [new SceneObject("Energy") { Components = { new Energie() } }, .. Menus.Build(), ServedHome.Template(),
            UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template(),
            AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        MobileAds.Instance.IsOff = false;
        await ServedHome.Open();
        AIOTabbar.Instance!.ShowRewards();
        await Wait.Until(static () => RewardsManager.DailyAdsBonusController.LastResponse != null);
        await Arrived();
        await Picture("bonus");
        // The network is off for the first claim only. The same button is tapped again after it is
        // back, which shows that the failed claim has not used up the gift.
        Network.Instance.IsOff = true;
        await Tap("TakeGift");
        await Answered("a gift that couldn't be claimed, because there was no network, changes no balance", energy: 42, diamonds: 128);
        // Answered has closed the alert and waited a second by now, so an alert still on the
        // screen would be a second one.
        Check(!UI_Alert.Instance!.IsShown && Scenes.Find("TakeGift")!.ActiveInTree, "the error is shown once, and the gift can still be claimed");
        Network.Instance.IsOff = false;
        await Tap("TakeGift");
        await Answered("the daily gift is added at once", energy: 42, diamonds: 130);
        await Picture("taken");
        Check(Scenes.First<AIODailyLoginBonusSection>()!._currentRewardLabel.Text.StartsWith("25 ", StringComparison.Ordinal),
            "after the claim, the page shows tomorrow's gift");

        await TapTab(1);
        await Arrived();
        await Picture("challenges");
        await Tap(Scenes.Find("readchapters")!.GetBelow<Button>().First().Rect.WorldCenter);
        // Serves as the check of the prize: it ends only when 50 energy have been added to the 42,
        // with the diamonds unchanged.
        await Wait.Until(static () => Has(energy: 92, diamonds: 130));
        await Wait.Seconds(1.5);
        await Picture("claimed");

        // One day ahead would simply be the next gift. Two days leave one day without a claim,
        // which puts the series at risk.
        Pass(days: 2);
        await TapTab(0);
        await Wait.Until(static () => RewardsManager.DailyLoginBonusController.UserCanLooseSeries);
        await Arrived();
        await Picture("missed");
        await Tap("Save");
        await Wait.Until(static () => !RewardsManager.DailyLoginBonusController.UserCanLooseSeries);
        await Wait.Seconds(1);
        Check(Has(energy: 92, diamonds: 125), "saving the series of daily gifts costs 5 diamonds");
        await Picture("saved");
        await Tap("WatchFilm");
        await Wait.Seconds(6.5);
        await Press(Key.Enter);
        await Answered("a video that was watched to its end gives 30 energy", energy: 122, diamonds: 125);

        i18n.GetInstance().ChangeLanguage("RU");
        await Arrived();
        await Picture("russian");
        Host.Current.SetScreenSize(720, 1280);
        await Arrived();
        await Picture("tall russian");
        AIORewardsPage.Instance!.CurrentScrollRect!.SetVerticalPosition(10_000);
        await Arrived();
        await Picture("tall lower");
        await TapTab(1);
        await Arrived();
        await Picture("tall challenges");
        i18n.GetInstance().ChangeLanguage("EN");
        Host.Current.SetScreenSize(1280, 720);

        string sister = PlayerStore.NewId();
        using (var players = new PlayerStore(Path.Join(DataFolder.Instance.Root, "server"), TimeProvider.System, null))
        {
            players.Add(new Player { Id = sister });
            // Makes the old save and the new one differ: the old save has its next video put off
            // as far as the number allows, while the sister keeps the defaults of a new player.
            players.Change(SavesManager.Instance._currentSaveId, static player => player.NextVideoAt = int.MaxValue);
        }
        var films = RewardsManager.DailyAdsBonusController;
        // The request starts for the old save and the profile changes before the answer is
        // awaited. If the answer for the old save were kept, IsAvailable would be false and the
        // check would fail.
        films.DoInitAsyncGetOnServer();
        SavesManager.Instance.SetCurrentActiveProfile(sister);
        await Wait.Until(() => films.LoadingStatus == DailyAdsBonusController.StatusCode.Idle);
        Check(films.LastResponse!.IsAvailable, "if the save changes during the request, the state of the video is that of the new save");
    }

    /// <summary>
    /// Counts from 0: the daily gifts are tab 0 and the challenges tab 1. ElementAt throws for an
    /// index without a tab.
    /// </summary>
    private static Coroutine TapTab(int index) => Tap(Scenes.Find("RewardsTabs")!.GetBelow<TabButton>().ElementAt(index).Rect.WorldCenter);

    private static bool Has(int energy, int diamonds) =>
        (CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy),
            CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond)) == (energy, diamonds);

    private async Coroutine Answered(string rule, int energy, int diamonds)
    {
        // Waits for the alert before reading the balance, because the claim is answered only after
        // a request. The alert is then closed, so the next step starts with a free page.
        await Wait.Until(static () => UI_Alert.Instance!.IsShown);
        Check(Has(energy, diamonds), rule);
        await Wait.Seconds(1);
        await Tap("OK");
        await Wait.Seconds(1);
    }

    /// <summary>Moves the reader's calendar ahead, as the server's web page does, and makes the app send the requests that it sends at midnight.</summary>
    private static void Pass(int days)
    {
        // Adds to the days already passed, so repeated calls move the calendar further. The block
        // closes the store before the controllers send their requests.
        using (var players = new PlayerStore(Path.Join(DataFolder.Instance.Root, "server"), TimeProvider.System, null))
            players.Change(SavesManager.Instance._currentSaveId, player => player.DaysAhead += days);
        RewardsManager.DailyLoginBonusController.OnTimerFinishedEvent();
        RewardsManager.DailyAdsBonusController.DoInitAsyncGetOnServer();
    }

    /// <summary>Waits until the pictures are loaded from their files and have faded in.</summary>
    private static async Coroutine Arrived()
    {
        await Wait.Seconds(1);
        // Loading files takes real time even if the sample's clock is moved by hand; the waits
        // around it run on that clock and cover the animations.
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1);
    }
}
