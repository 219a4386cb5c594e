/*
 * Walks from a tab in the library to the page of a universe, through its covers, a season, the
 * characters and the world, and back. It then opens a second universe in French and Russian, in a
 * very wide and in a portrait window. Play is one script whose steps build on each other: a tap
 * needs the screen that the step before left open, and Arrived gives that screen time to come to
 * rest. Covers turns the layout of the strip into a string, so that one comparison checks both
 * which covers are in a row and their order.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The page of a universe, with its tabs for stories, characters and the world, opened from the library.</summary>
internal sealed class UniverseSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_Alert.Template(), UI_Confirm.Template(),
            AIOLoading.Template(), AIOLoadingGame.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(1);
        // The second universe is later opened in this same instance, so the reference serves for
        // all of Play.
        var page = AIOUniverseOverview.Instance!;
        AIOLibrary.Instance!.Owner.GetBelow<AIOUniverseTabItem>().First().Select(displayWindow: true);       // the default tab is a universe without progress
        await Wait.Seconds(1);
        await Tap("Discover");
        await Arrived();
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "the universe's page replaces the library");
        await Picture("stories");
        Check(Covers(page) == "lantern 1, lantern 2, lantern 3, ninetides 1", "the strip of covers contains the seasons of all games");
        await Tap(page.Owner.GetBelow<AIOAllStoriesItem>().First().Rect.WorldCenter);
        await Wait.Seconds(0.4);
        Check(AIOGameOverview.Instance!.IsShown && !page.IsShown, "a cover opens the page of its season");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(page.IsShown && !AIOLibrary.Instance!.IsShown, "the back key leads from the season to the universe");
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
        // The last tap was on the world tab and nothing has moved the pointer since, so the wheel
        // turns while it is over the tabs.
        Host.Current.Tell(new InputEvent.Wheel(new(0, 3)));
        await Wait.Seconds(0.5);
        Check(page.CurrentScrollRect!.Scrolled > 0, "the wheel also scrolls the page while the pointer is over its tabs");
        page.CurrentScrollRect!.SetVerticalPosition(10_000);
        await Arrived();
        await Picture("world end");
        await Tap("Back");
        await Wait.Seconds(0.6);
        Check(!page.IsShown && AIOLibrary.Instance!.IsShown, "the back button leads to the library");

        i18n.GetInstance().ChangeLanguage("FR");
        page.Open(AIOUniverseOverview.For(Progression.Instance.GetUniverse("farorbit")!));
        await Arrived();
        await Picture("orbit french");
        Host.Current.SetScreenSize(1720, 720);
        await Arrived();
        await Picture("orbit very wide");
        await Tap(AIOUniverseOverview.CharactersTab);
        await Arrived();
        await Picture("people very wide");
        await Tap("aio_universeoverview_stories");
        // Size and language change in the same step, so a single Arrived has to cover both new
        // layouts.
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Arrived();
        await Picture("tall russian");
        Check(Covers(page) == "vesper 1, cometyear 1", "in a portrait window, two covers are in a row");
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

    /// <summary>Lists the covers in the first row of the strip, from left to right.</summary>
    private static string Covers(AIOUniverseOverview page)
    {
        // The leftmost cover comes first and sets the height of the row. OrderBy is stable: of
        // covers with an equal X, the one that GetBelow returns first stays in front.
        var covers = page.Owner.GetBelow<CoverStrip>().First().Owner.GetBelow<AIOAllStoriesItem>().OrderBy(static cover => cover.Rect.WorldCenter.X).ToList();
        // Covers belong to the row if their centres differ by less than one unit in height.
        // Without covers the filter isn't called, so covers[0] isn't read and the result is an
        // empty string.
        return string.Join(", ", covers.Where(cover => MathF.Abs(cover.Rect.WorldCenter.Y - covers[0].Rect.WorldCenter.Y) < 1)
            .Select(static cover => $"{cover.Season!.Game.MachineName} {cover.Season.SeasonIndex}"));
    }

    private static async Coroutine Arrived()
    {
        // Makes 1.5 seconds of Wait.Seconds with 0.3 real seconds between them, so that whatever
        // finishes in real time still has half a second afterwards to appear.
        await Wait.Seconds(1);
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(0.5);
    }
}
