/*
 * Opens the support desk over the library and checks that it opens only once and that Escape
 * closes one layer at a time. Play first brings up the served home page, then opens the desk on
 * top of it and leaves both again with the same key.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The support desk over the library: its questions, the data that a message would contain, and the way back.</summary>
internal sealed class DeskSample : Sample
{
    public override SceneObject Build() => Screens.Root([.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(),
        UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        ContactUs.ShowContact();
        // Called again with no frame in between, when the first desk has had no time to appear.
        ContactUs.ShowContact();
        await Wait.Until(static () => Scenes.Find("Question") != null);
        await Wait.Seconds(0.5);
        await Tap("Question");
        await Picture("desk");
        Check(TovricService.GetUIRoot()!.Children.Count(static screen => screen.Get<SupportDesk>() != null) == 1,
            "a second call doesn't open a second support desk");
        await Press(Key.Escape);
        await Wait.Seconds(1);
        // The back key has to be enabled again here, or the next Escape couldn't reach the
        // library.
        Check(!UI_Confirm.Instance!.IsShown && NavigationService.Instance.IsBackEnable, "Escape closes the support desk, and doesn't reach the page below");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(UI_Confirm.Instance.IsShown, "after the desk has closed, Escape reaches the library, which asks whether to quit");
    }
}
