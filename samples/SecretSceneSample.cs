/*
 * Drives the secret-scene dialog through its open and shut outcomes with simulated taps and keys.
 * Build makes two buttons that open the dialog through DebugShow and differ only in
 * conditionChecked; Play taps them and waits out the animation after each step. The chapter has to
 * be set before the first show. One dialog object serves all three runs, and the last one is an
 * open run after a shut one, so leftovers of the offer would show.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The dialog for a secret scene: its door opens by itself, or it stays shut and the scene can be bought.</summary>
internal sealed class SecretSceneSample : Sample
{
    /// <summary>
    /// The button handlers read Instance when they are tapped, so the page can be built before the
    /// dialog's template exists.
    /// </summary>
    public override SceneObject Build() => Screens.Root(
        Screens.Page(Theme.Button("Open door", static () => AIOUnlockSecretScene.Instance!.DebugShow(isPurchased: false, conditionChecked: true)),
            Theme.Button("Shut door", static () => AIOUnlockSecretScene.Instance!.DebugShow(isPurchased: false, conditionChecked: false))),
        SecretSceneTemplate.Make(), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template());

    public override async Coroutine Play()
    {
        Bank.Instance.Init();
        await HalfRead.Fill();
        // Book 101 must be a Season with at least two chapters, or this line throws.
        Progression.Instance.CurrentChapter = ((Season)Progression.Instance.GetBook(101)!).Chapters[1];
        var dialog = AIOUnlockSecretScene.Instance!;
        await Tap("Open door");
        await Wait.RealSeconds(0.3);          // until the pictures are loaded from their files
        await Wait.Seconds(0.6);
        await Picture("found");
        await Tap("Intro");
        await Wait.Seconds(0.5);
        await Tap("Intro");                   // too early: the result isn't visible yet
        await Wait.Seconds(1.5);
        // The second tap came half a second after the first. Had it counted, the selection page
        // would be visible by now, 1.5 seconds later.
        Check(!dialog._selectionPage.IsShown, "a tap before the result is shown doesn't count");
        await Picture("open");
        await Tap("Intro");
        await Wait.Seconds(0.6);
        await Picture("go in");
        await Tap("PlaySecret");
        await Wait.Seconds(0.6);
        Check(!dialog.IsShown && NavigationService.Instance.CurrentFrame != null,
            "the page closes, and the navigation frame of the screens behind it is current again");

        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.5);
        await Tap("Shut door");
        await Wait.Seconds(0.6);
        await Picture("tall");
        await Tap("Intro");
        await Wait.Seconds(2);
        await Picture("tall shut");
        // Escape does here what the second tap on the intro did in the open run: it leads from the
        // result to the selection page.
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Picture("tall price");
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(0.6);
        await Picture("price");
        // Answering "No" has to leave the offer as it was, so the question must come up again in
        // the second round. The third Escape, after the loop, is the one answered with "Yes".
        for (int time = 0; time < 2; time++)
        {
            await Press(Key.Escape);
            await Wait.Seconds(0.6);
            Check(UI_Confirm.Instance!.IsShown && dialog._selectionPage.IsShown, "the back key asks before it closes the offer of the secret scene");
            await Tap("No");
            await Wait.Seconds(0.6);
        }
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Tap("Yes");
        await Wait.Seconds(0.6);
        Check(!dialog.IsShown, "\"Yes\" closes the page");

        dialog.DebugShow(isPurchased: false, conditionChecked: true);
        await Wait.Seconds(0.6);
        await Tap("Intro");
        await Wait.Seconds(2);
        await Tap("Intro");
        await Wait.Seconds(0.6);
        Check(!dialog._selectionPage._inStockCounter!.Active, "the page shows no balance when the secret scene needn't be bought");
        await Picture("open after shut");
    }
}
