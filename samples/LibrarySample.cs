using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The library of somebody who is in the middle of several stories, with the game server and the home's own life behind it.</summary>
internal sealed class LibrarySample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(),
            UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override IEnumerator<Wait> Steps()
    {
        yield return ServedHome.Open();
        yield return Arrived();
        yield return Picture("wide");
        var list = AIOLibrary.Instance!.CurrentScrollRect!;
        list.SetVerticalPosition(860);
        yield return Arrived();
        yield return Picture("lower");
        yield return Tap("Order");
        yield return Wait.Seconds(0.6);
        yield return Picture("orders");
        yield return Tap(i18n.GetInstance().getTranslation("AIO_FILTER_A-Z"));
        yield return Arrived();
        yield return Picture("by name");

        float place = list.Scrolled;
        yield return Tap("vesper seasonID: 1");
        yield return Wait.Seconds(0.3);
        Check(AIOGameOverview.Instance!.IsShown && !AIOLibrary.Instance.IsShown, "a cover opens the page of its season");
        yield return Arrived();
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        Check(AIOLibrary.Instance.IsShown && list.Scrolled == place && !LoadingManager.Instance.IsLoading(), "back leads to the same place of the library");
        list.SetVerticalPosition(10_000);
        yield return Arrived();
        yield return Picture("end");
        list.SetVerticalPosition(0);

        i18n.GetInstance().ChangeLanguage("FR");
        yield return Arrived();
        yield return Picture("french");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        yield return Arrived();
        yield return Picture("tall russian");
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Arrived();
        yield return Picture("tall");
        list.SetVerticalPosition(1100);
        yield return Arrived();
        yield return Picture("tall lower");
        Host.Current.SetScreenSize(1280, 720);
        list.SetVerticalPosition(0);
        yield return Arrived();
    }

    /// <summary>Pictures come from files, and fade in.</summary>
    private static Wait Arrived()
    {
        static IEnumerator<Wait> Run()
        {
            yield return Wait.Seconds(1);
            yield return Wait.RealSeconds(0.3);
            yield return Wait.Seconds(1);
        }
        return Wait.For(Run());
    }
}
