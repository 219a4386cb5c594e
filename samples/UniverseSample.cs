using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The page of a universe: its stories, its people and its world, opened from the library and left again.</summary>
internal sealed class UniverseSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(), AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Steps Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(1);
        var page = AIOUniverseOverview.Instance!;
        await Tap("Discover");
        await Arrived();
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "the universe opens over the library");
        await Picture("stories");
        await Tap(page.Owner.GetBelow<AIOAllStoriesItem>().First().Rect.WorldCenter);
        await Wait.Seconds(0.4);
        Check(AIOGameOverview.Instance!.IsShown && !page.IsShown, "a cover opens the page of its season over it");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "from there the way back leads to the universe");
        page.CurrentScrollRect!.SetVerticalPosition(900);
        await Arrived();
        await Picture("stories lower");
        await Tap(AIOUniverseOverview.CharactersTab);
        await Arrived();
        await Picture("people");
        await Tap("anselm");
        await Arrived();
        await Picture("somebody else");
        await Tap("aio_universeoverview_world");
        await Arrived();
        await Picture("world");
        page.CurrentScrollRect!.SetVerticalPosition(10_000);
        await Arrived();
        await Picture("world end");
        await Tap("Back");
        await Wait.Seconds(0.6);
        Check(!page.IsShown && AIOLibrary.Instance!.IsShown, "back leads to the library");

        i18n.GetInstance().ChangeLanguage("FR");
        AIOUniverseOverview.Open(Progression.Instance.GetUniverse("farorbit"));
        await Arrived();
        await Picture("orbit french");
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Arrived();
        await Picture("tall russian");
        await Tap(AIOUniverseOverview.CharactersTab);
        await Arrived();
        await Picture("tall russian people");
        await Tap("aio_universeoverview_world");
        await Arrived();
        await Picture("tall russian world");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1);
    }

    private static async Steps Arrived()
    {
        await Wait.Seconds(1);
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(0.5);
    }
}
