/*
 * Shows the screens that come between chapters one after another and takes pictures of each. Play
 * adds them to the scene of the reading page, sets the stage behind them, and then shows,
 * photographs and closes each screen before the next one opens. Pictures takes every state on a
 * wide and a tall screen, and ShowGift plays the one moment that needs taps. A derived class
 * changes only the book, the background and the gift.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The screens between the chapters of a story, each in front of the current background of the stage.</summary>
internal class MomentsSample : ReadingSample
{
    /// <summary>The background of the stage.</summary>
    protected virtual string Place => "seanight";

    /// <summary>
    /// The keys are those that CurrencyManager.DeserializeRewardsFromJSON reads. Each read of the
    /// property makes a new object.
    /// </summary>
    protected virtual Json Gift => new() { ["nrg"] = 5, ["ad"] = 1 };

    public override async Coroutine Play()
    {
        Scenes.Find("Reading")!.Scene!.Add(AppScenes.Root("Moments", null,
            UI_NewChapter.Template(), UI_EndGame.Template(), RewardDisplayTemplate.Make(), UI_AdvancedTutorials.Template(), UI_Alert.Template(),
            AIOAvatarSettings.Template()));
        await Stage($$"""{"bg1img":"{{Place}}","text":"An old line."}""");
        NavigationService.Instance.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        UI_AdvancedTutorials.Instance!.DisplayTutorial("DAILYENERGY");
        await Wait.Seconds(2);
        await Pictures("tips");
        UI_AdvancedTutorials.Instance.Hide();
        UI_Alert.StaticDisplay(null, "The connection was lost.");
        await Wait.Seconds(1);
        await Picture("alert");
        UI_Alert.Instance!.Yes();
        AIOAvatarSettings.Instance!.Show();
        await Wait.Seconds(1);
        await Pictures("avatar");
        AIOAvatarSettings.Instance.Hide();
        var card = UI_NewChapter.Instance!;
        // No chapter is given, so the text is set by hand before the card is shown.
        card.SetChapter(null);
        card.Text = "<size=65%><font=ROBOTO-LIGHT SDF>Season 1</font></size> \nChapter 1";
        card.Show();
        await Wait.Seconds(2);
        await Pictures("title");
        card.Hide();
        await Wait.Seconds(1);
        card.SetChapterEnd(null);
        card.Text = "<size=65%><font=ROBOTO-LIGHT SDF>End of the chapter\nSeason 1</font></size> \nChapter 1";
        card.Show();
        await Wait.Seconds(2);
        await Pictures("end");
        card.Hide();
        await ShowGift();
        UI_EndGame.Instance!.Show();
        await Wait.Seconds(2);
        await Pictures("end-season");
        UI_EndGame.Instance.Hide();
        await Wait.Seconds(1);
    }

    /// <summary>
    /// Starts from a fixed amount of energy, opens the gift with a tap, takes it, and catches the
    /// animation in four pictures, 0.2 seconds apart.
    /// </summary>
    private async Coroutine ShowGift()
    {
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy, 20);
        // Started without await, because it ends only when the rewards are closed, and the taps
        // that close them come further down. Awaiting it here would wait forever.
        VantorRoutineHost.Start(AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(CurrencyManager.DeserializeRewardsFromJSON(Gift),
            displayAdBonusButton: true));
        await Wait.Seconds(1.5);
        await Pictures("gift");
        await Tap(Host.Current.ScreenSize / 2);
        await Wait.Seconds(3);
        await Pictures("gift-open");
        await Tap("Take");
        for (int i = 1; i < 5; i++)
        {
            await Wait.Seconds(0.2);
            await Picture($"gift-taken{i}");
        }
        await Wait.Seconds(3);
    }

    /// <summary>
    /// Ends on the wide screen again, and callers rely on that: the tap after the picture "gift"
    /// lands at (640, 360).
    /// </summary>
    private async Coroutine Pictures(string name)
    {
        await Picture(name);
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.5);
        await Picture($"{name}-tall");
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(0.5);
    }
}
