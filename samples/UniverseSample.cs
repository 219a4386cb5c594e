using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The page of a universe: its stories, its people and its world, opened from the library and left again.</summary>
internal sealed class UniverseSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override IEnumerator<Wait> Steps()
    {
        yield return ServedHome.Open();
        yield return Wait.Seconds(1);
        var page = AIOUniverseOverview.Instance!;
        yield return Tap("Discover");
        yield return Arrived();
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "the universe opens over the library");
        yield return Picture("stories");
        yield return Tap(page.Owner.GetBelow<AIOAllStoriesItem>().First().Rect.WorldCenter);
        yield return Wait.Seconds(0.4);
        Check(AIOGameOverview.Instance!.IsShown && !page.IsShown, "a cover opens the page of its season over it");
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "from there the way back leads to the universe");
        page.CurrentScrollRect!.SetVerticalPosition(900);
        yield return Arrived();
        yield return Picture("stories lower");
        yield return Tap(AIOUniverseOverview.CharactersTab);
        yield return Arrived();
        yield return Picture("people");
        yield return Tap("anselm");
        yield return Arrived();
        yield return Picture("somebody else");
        yield return Tap("aio_universeoverview_world");
        yield return Arrived();
        yield return Picture("world");
        page.CurrentScrollRect!.SetVerticalPosition(10_000);
        yield return Arrived();
        yield return Picture("world end");
        yield return Tap("Back");
        yield return Wait.Seconds(0.6);
        Check(!page.IsShown && AIOLibrary.Instance!.IsShown, "back leads to the library");

        i18n.GetInstance().ChangeLanguage("FR");
        AIOUniverseOverview.Open(Progression.Instance.GetUniverse("farorbit"));
        yield return Arrived();
        yield return Picture("orbit french");
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        yield return Arrived();
        yield return Picture("tall russian");
        yield return Tap(AIOUniverseOverview.CharactersTab);
        yield return Arrived();
        yield return Picture("tall russian people");
        yield return Tap("aio_universeoverview_world");
        yield return Arrived();
        yield return Picture("tall russian world");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(1);
    }

    private static Wait Arrived()
    {
        static IEnumerator<Wait> Run()
        {
            yield return Wait.Seconds(1);
            yield return Wait.RealSeconds(0.3);
            yield return Wait.Seconds(0.5);
        }
        return Wait.For(Run());
    }
}
