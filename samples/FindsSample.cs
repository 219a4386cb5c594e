/*
 * Offers a button for each interrupting screen and opens several of them in turn. The buttons look
 * up a screen's Instance only when pressed, by which time the templates listed after the page
 * exist. Play has to close each screen before it can tap the next button on the page.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The screens that interrupt a story: the heroine's name, the title of a chapter, a gift, the end, and the lack of energy.</summary>
internal sealed class FindsSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Theme.Button("Name", () => AIOAvatarSettings.Instance!.Show()),
            Theme.Button("Chapter", () =>
            {
                // The text is set before Show, so the title never appears with an old one.
                UI_NewChapter.Instance!.Text = "Chapter 2";
                UI_NewChapter.Instance.Show();
            }),
            Theme.Button("Gift", () => VantorRoutineHost.Start(AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(
                CurrencyManager.DeserializeRewardsFromJSON(new Json { ["diam"] = 3 }), displayAdBonusButton: true))),
            Theme.Button("End", () => UI_EndGame.Instance!.Show()),
            Theme.Button("No energy", () => UI_OutOfEnergy.Instance!.Show(null))),
        UI_InterfaceBackground.Template(), AIOAvatarSettings.Template(), UI_NewChapter.Template(), RewardDisplayTemplate.Make(),
        UI_EndGame.Template(), UI_OutOfEnergy.Template(), UI_Alert.Template());

    public override async Coroutine Play()
    {
        await Tap("Name");
        await Wait.Seconds(0.5);
        // Both names are still empty, so the page has to stay open and show what is missing.
        await Tap("ConfirmName");
        await Wait.Seconds(0.3);
        await Picture("name-missing");
        foreach (string field in new[] { "FirstName", "LastName" })
        {
            await Tap(field);
            await Type("Ada");
        }
        await Tap("ConfirmName");
        // Checked right after the tap: IsShown changes at once, and the wait below leaves time for
        // the page to disappear.
        Check(!AIOAvatarSettings.Instance!.IsShown, "the page closes when both names were typed");
        await Wait.Seconds(0.5);

        await Tap("Gift");
        await Wait.Seconds(1.5);
        await Picture("gift");
        await TapUntilShown(AIORewardDisplay.Instance!._rewardDisplayPage);
        await Picture("gift-open");
        await Press(Key.Enter);
        await Wait.Seconds(3);
        Check(!AIORewardDisplay.Instance!.IsShown, "Enter takes the gift and closes its page");

        await Tap("No energy");
        await Wait.Seconds(0.5);
        await Picture("no-energy");
        await Tap("Later");
        await Wait.Seconds(0.5);
        await Tap("End");
        await Wait.Seconds(0.5);
        await Picture("end");
    }

    /// <summary>
    /// Taps the middle of the window, such as (640, 360) at 1280 by 720, until the page is shown.
    /// The number of taps is left open, and the loop ends only when the page appears.
    /// </summary>
    private static async Coroutine TapUntilShown(VantorUI page)
    {
        while (!page.IsShown)
        {
            await Tap(Host.Current.ScreenSize / 2);
            await Wait.Seconds(0.5);
        }
        await Wait.Seconds(0.5);
    }
}
