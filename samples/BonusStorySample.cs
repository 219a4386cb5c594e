/*
 * Takes the dialog through its pages for a story that isn't bought, then buys stories behind its
 * back and looks at how the offers change. The bank is initialized and the progress filled before
 * the first tap, since the button fetches the story at that moment. The order of purchases
 * matters: first another story of the pack, which ends the pack's offer, then the found story
 * itself, which replaces the pay button with the play button.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The dialog for a bonus story that was found while reading: its content, the prices of the story and the pack, and the bought story.</summary>
internal sealed class BonusStorySample : Sample
{
    /// <summary>
    /// Looked up anew at each use, because Build runs before Play has filled the progress. The cast
    /// throws if book 201 is another kind of book.
    /// </summary>
    private static SideStory Letter => (SideStory)Progression.Instance.GetBook(201)!;

    public override SceneObject Build() => Screens.Root(
        Screens.Page(Theme.Button("Found", static () => AIOUnlockVelamy.Instance!.ShowVelamy(Letter))),
        BonusStoryTemplate.Make(), UI_AdvancedTutorials.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(),
        UI_PopupChoice.Template());

    public override async Coroutine Play()
    {
        Bank.Instance.Init();
        await HalfRead.Fill();
        var dialog = AIOUnlockVelamy.Instance!;
        await Tap("Found");
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(0.6);
        await Picture("found");
        await Tap("Intro");
        await Wait.Until(static () => UI_AdvancedTutorials.Instance!.IsShown);
        await Wait.Seconds(1.3);
        await Picture("tip");
        Check(dialog._introWords!.Alpha == 0, "the text behind the tutorial card is hidden");
        await Tap("Close");
        await Wait.Seconds(0.8);
        await Picture("story");
        await Tap("PayStory");
        await Wait.Seconds(0.8);
        await Picture("prices");
        await Tap("PackInfos");
        await Wait.Seconds(0.8);
        await Picture("pack");
        Check(dialog._packDetailsContentTransform!.Children.Count == 2, "the pack lists only the stories that the reader would get, not all of the game");
        // The details were opened from the prices, so one press goes back one page and must leave
        // the dialog itself open.
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(dialog._packPresentationPage.IsShown && !dialog._packDetailsPage.IsShown, "the back key leads from the pack's details to the prices");

        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(0.8);
        await Picture("tall prices");
        ((SideStory)Progression.Instance.GetBook(202)!).SetAsPaid(isPack: false);
        // The page is shown again after the purchase of book 202, and the offer is read right
        // after that without a wait.
        dialog.ShowPage(dialog._packPresentationPage);
        Check(!dialog._packOffer!.Active, "the pack isn't offered after one of its stories was bought");
        // No ShowPage follows this purchase: the dialog has to go from the prices to its main page
        // by itself.
        Letter.SetAsPaid(isPack: false);
        await Wait.Seconds(0.8);
        Check(dialog._mainPage.IsShown && dialog._playButton!.Active && !dialog._payButton!.Active,
            "a bought story has a button to read it, and none to buy it");
        await Picture("tall bought");
        await Tap("SkipStory");
        await Wait.Seconds(0.6);
        Check(!dialog.IsShown, "the page closes when the reader leaves the story for later");
        await Tap("Found");
        await Wait.Seconds(0.8);
        await Picture("tall");
    }
}
