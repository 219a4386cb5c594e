/*
 * Opens the library and takes pictures of it at several scroll positions, in another order, in
 * three languages and in windows of different shapes. In between, it opens a season's page and
 * returns, to check that the library comes back as it was left. Arrived runs before nearly all
 * pictures, because covers load and fade in after a change. Language and window size are reset
 * before the last part, which steps through the page with the Tab key.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The library of a reader who is in the middle of several stories, with a game server.</summary>
internal sealed class LibrarySample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(),
            UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template(),
            AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Arrived();
        await Picture("wide");
        // This one list is used to the end, also after the library was hidden and shown again.
        var list = AIOLibrary.Instance!.CurrentScrollRect!;
        list.SetVerticalPosition(860);
        await Arrived();
        await Picture("lower");
        await Tap("Order");
        await Wait.Seconds(0.6);
        await Picture("orders");
        await Tap(i18n.Translate("AIO_FILTER_A-Z"));
        await Arrived();
        await Picture("by name");

        // The position is kept before the season's page opens and is compared exactly after the
        // return, so even a small jump fails the check.
        float place = list.Scrolled;
        await Tap("cometyear seasonID: 1");
        await Wait.Seconds(0.3);
        Check(AIOGameOverview.Instance!.IsShown && !AIOLibrary.Instance.IsShown, "a cover opens the page of its season");
        await Arrived();
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(AIOLibrary.Instance.IsShown && list.Scrolled == place && !LoadingManager.Instance.IsLoading(),
            "the back key leads to the library, at its old scroll position");
        // This is far more than the positions used elsewhere, 860 and 1100, in order to reach the
        // end of the list.
        list.SetVerticalPosition(10_000);
        await Arrived();
        await Picture("end");
        list.SetVerticalPosition(0);

        i18n.GetInstance().ChangeLanguage("FR");
        await Arrived();
        await Picture("french");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Arrived();
        await Picture("tall russian");
        i18n.GetInstance().ChangeLanguage("EN");
        await Arrived();
        await Picture("tall");
        list.SetVerticalPosition(1100);
        await Arrived();
        await Picture("tall lower");
        list.SetVerticalPosition(0);
        Host.Current.SetScreenSize(980, 1000);
        await Arrived();
        await Picture("nearly square");
        Host.Current.SetScreenSize(2560, 1080);
        await Arrived();
        await Picture("very wide");
        Host.Current.SetScreenSize(1280, 720);
        await Arrived();
        // Nothing is tapped in between, so each picture shows the selection one key press further.
        for (int i = 1; i <= 6; i++)
        {
            await Press(Key.Tab);
            await Wait.Seconds(0.6);
            await Picture($"tab {i}");
        }
    }

    /// <summary>Waits until the pictures are loaded from their files and have faded in.</summary>
    private static async Coroutine Arrived()
    {
        await Wait.Seconds(1);
        // Reading files takes real time, however fast the app's own clock runs. The second after
        // it lets pictures that have just arrived fade in.
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1);
    }
}
