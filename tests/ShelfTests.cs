/*
 * Builds sections of the library page from small JSON parameters and checks which covers, banners
 * and slides they show. Before each test, ReleaseStories loads the graph and the section
 * definitions and releases some seasons. A test then calls Build, which stores its parameters
 * under the section's name and has AIOToolsSections create the section on _page. Cards turns the
 * covers of a strip into text such as "lantern 2, vesper 1". Covers and pictures arrive with time,
 * so tests move the Host on before they look.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The contents of the library's sections and their order. "lantern" has three released seasons, the next three games have one, others none.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class ShelfTests : AppTest
{
    private readonly SceneObject _page = new("Page");

    [SetUp]
    public void ReleaseStories()
    {
        Show(AppScenes.Root("UI_AiO", null, _page));
        Finish(LoadLibrary());
        // Season 104 and the games with an id above 4 stay unreleased, so tests also have stories
        // that must not show up.
        foreach (var season in Progression.Instance.GetAllGames()!.SelectMany(static game => game.Seasons)
            .Where(static season => season.ID != 104 && season.Game.ID <= 4))
            season.SetProgression([0], 1);
    }

    /// <summary>
    /// A name with * stands for all released seasons of a game, the latest first, and a lone * for
    /// those of all games by name. In the third case lantern_1 is taken once, and LANTERN_* matches
    /// despite its capitals and adds 3 and 2. Names that fit no released season, such as nobody_1
    /// and lantern_4, add nothing.
    /// </summary>
    [TestCase("lantern_2 vesper_*", "lantern 2, vesper 1")]
    [TestCase("vesper_1 lantern_*", "vesper 1, lantern 3, lantern 2, lantern 1")]
    [TestCase("lantern_1 lantern_1 LANTERN_*", "lantern 1, lantern 3, lantern 2")]
    [TestCase("lantern_1 * vesper_1 nobody_1 lantern_4 lantern", "lantern 1, cometyear 1, lantern 3, lantern 2, ninetides 1, vesper 1")]
    public void A_strip_has_the_configured_order(string order, string expected)
    {
        var section = Build("all_stories-fresh", new Json { ["filters"] = Json.List("default"), ["filter_default"] = ListOf(order) });
        WaitUntil(() => Cards(section).Split(", ").Length == expected.Split(", ").Length);
        // Runs on after the expected number is reached, so that a cover too many would still
        // arrive and fail the test.
        Host.AdvanceSeconds(0.5);
        Assert.That(Cards(section), Is.EqualTo(expected));
    }

    /// <summary>
    /// Times 300, 200 and 100 give the order vesper 1, lantern 3, lantern 1. The limit 2 drops the
    /// oldest, while "some" isn't a number and limits nothing.
    /// </summary>
    [TestCase(null, "vesper 1, lantern 3, lantern 1")]
    [TestCase("2", "vesper 1, lantern 3")]
    [TestCase("some", "vesper 1, lantern 3, lantern 1")]
    public void What_was_read_last_comes_first(string? most, string expected)
    {
        Read("lantern", 1, 100);
        Read("vesper", 1, 300);
        Read("lantern", 3, 200);
        var section = Build("all_stories_auto-history", new Json { ["filters"] = Json.List("timestamp"), ["maxcount"] = most });
        Assert.That(Cards(section), Is.EqualTo(expected));
    }

    /// <summary>
    /// The cover keeps the item_height of 300 in both, so 185 is left for the rest in a history
    /// strip and 150 in a fresh one.
    /// </summary>
    [TestCase("history", 485)]
    [TestCase("fresh", 450)]
    public void A_strip_has_room_for_its_covers_and_what_belongs_to_them(string name, float expected)
    {
        Read("lantern", 1, 100);
        var section = Build($"all_stories-{name}", new Json { ["filters"] = Json.List(name == "history" ? "timestamp" : "a-z"), ["item_height"] = 300 });
        Assert.That((section.Owner.Get<LayoutElement>()!.PreferredHeight, section.Owner.GetBelow<AIOAllStoriesItem>().First().Rect.Height),
            Is.EqualTo((expected, 300f)));
    }

    [Test]
    public void The_names_on_covers_look_as_the_parameters_say()
    {
        var section = Build("all_stories-fresh", new Json { ["item_sub2"] = new Json { ["size"] = 50, ["alignment"] = "center" } });
        var name = section.Owner.GetBelow<AIOAllStoriesItem>().First()._titleLabel;
        Assert.That((name.MaxSize, name.Alignment.Horizontal), Is.EqualTo((50f, HorizontalAlignment.Center)));
    }

    [Test]
    public void Another_order_takes_the_place_of_one_that_is_still_arriving()
    {
        var section = Build("all_stories-fresh",
            new Json { ["filters"] = Json.List("default", "a-z"), ["filter_default"] = Json.List("vesper_*", "lantern_*") });
        // The second filter is chosen before the covers of the first order have all arrived. A
        // leftover of the first order would appear as a duplicate or in the wrong place.
        section.Owner.GetBelow<AIOFilters>().First().SelectFilter(1);
        Host.AdvanceSeconds(1);
        Assert.That(Cards(section), Is.EqualTo("cometyear 1, lantern 1, lantern 2, lantern 3, ninetides 1, vesper 1"));
    }

    [Test]
    public void A_strip_without_stories_hides_and_an_unknown_order_ends()
    {
        Assert.That(Build("all_stories-fresh", new Json { ["exclusive"] = "finished" }).Owner.Active, Is.False);
        Assert.That(Build("all_stories-fresh", new Json { ["filters"] = Json.List("by heart") }) is { IsDisplayable: true, Owner.Active: true });
        ExpectError("AIO_FILTER_BY HEART");
    }

    /// <summary>
    /// The expected text is title/subtitle, and null means that the banner isn't displayable. Thus
    /// "/" is a banner that shows without any words.
    /// </summary>
    [TestCase("new_season", "bookId:102", "The Lantern Keeper/The Salt Room #2")]
    [TestCase("new_season", "bookId:104", null)]
    [TestCase("sequel", "game:vesper", "Vesper Station/Night Shift")]
    [TestCase("vly_pack", "gameId:1", "The Lantern Keeper/The same nights, through other eyes.")]
    [TestCase("new_universe", "universe:farorbit", "Far Orbit/")]
    [TestCase("new_universe", "game:vesper", null)]
    [TestCase("new_season", "gameId:abc", null)]
    [TestCase("none", "deeplink:shop", "/")]
    [TestCase("none", "deeplink:shop:energy", null)]
    public void A_banner_knows_whether_it_has_something_to_show(string type, string action, string? expected)
    {
        var banner = (AIOBannerSection)Build("contentbanner-news", new Json { ["type"] = type, ["action"] = action });
        string? texts = banner.IsDisplayable ? $"{banner._titleLabels[0].Text}/{banner._subtitleLabels[0].Text}" : null;
        Assert.That(texts, Is.EqualTo(expected));
    }

    /// <summary>
    /// Start and end are seconds from now, and 0 is passed on as it is, meaning no limit. With -10
    /// and 10 the banner is within its time; with 10 and 20 it hasn't begun.
    /// </summary>
    [TestCase(10, -10, false)]
    [TestCase(-10, 10, true)]
    [TestCase(10, 20, false)]
    [TestCase(0, 0, true)]
    public void A_banner_has_its_time(int start, int end, bool isSeen)
    {
        long now = new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds();
        var times = new Json { ["action"] = "universe:saltlight", ["start_time"] = start == 0 ? 0 : now + start, ["end_time"] = end == 0 ? 0 : now + end };
        Assert.That(Build("contentbanner-news", times).IsDisplayable, Is.EqualTo(isSeen));
    }

    [TestCase(3, 3)]
    [TestCase(9, 5)]
    [TestCase(0, 0)]
    public void A_slide_show_keeps_as_many_pages_as_it_may(int most, int expected)
    {
        var pages = Json.List();
        for (int i = 0; i < 6; i++)
        {
            // Page 2 leads to a universe that doesn't exist, so at most five of the six pages can
            // remain: a limit of 9 gives 5.
            AIOToolsSections.SectionsDefinitionJSON[$"page{i}"] = new Json { ["action"] = i == 2 ? "universe:nowhere" : "universe:saltlight" };
            pages.Add($"contentbanner-page{i}");
        }
        // The choice is random, so it is repeated. If the broken page were counted, a draw of 3
        // out of 6 would contain it half of the time and leave only 2.
        for (int time = 0; time < 20; time++)
        {
            var show = Build("slideshow-top", new Json { ["items"] = pages, ["random"] = true, ["max_items_count"] = most });
            Assert.That((show.Owner.GetBelow<AIOSlideShow>(inactive: true).First()._listItems.Count, show.IsDisplayable), Is.EqualTo((expected, expected > 0)));
            show.Owner.DestroyNow();
        }
        ExpectError("Universe not found : nowhere");
    }

    [Test]
    public void A_slide_show_without_any_picture_leaves_no_empty_frame()
    {
        ConfigSettings.Settings.testBuild = false;
        AIOToolsSections.SectionsDefinitionJSON["lost"] = new Json { ["action"] = "universe:saltlight", ["id"] = "nowhere" };
        var show = Build("slideshow-top", new Json { ["items"] = Json.List("contentbanner-lost") });
        // The section is displayable until the picture turns out to be missing, so the change has
        // to be waited for.
        WaitUntil(() => !show.IsDisplayable);
        Assert.That(show.Owner.Active, Is.False);
        ExpectError("Asset can't be found : files/banners/nowhere");
        ExpectError("Banner sprite not found");
    }

    [Test]
    public void A_page_that_never_comes_leaves_no_cover_behind()
    {
        _page.Children.Add(AIOUniverseOverview.Template());
        NavigationService.Instance.SelectFrame("library", hidePrevious: false);
        var banner = (AIOBannerSection)Build("contentbanner-news", new Json { ["action"] = "universe:farorbit" });
        // Clicking twice before the page arrives must not leave a loading cover that is never
        // taken away.
        banner.UI_Click();
        banner.UI_Click();
        Assert.That(LoadingManager.Instance.IsLoading());
        NavigationService.Instance.SelectFrame("elsewhere", hidePrevious: false);
        Host.AdvanceSeconds(1);
        Assert.That((LoadingManager.Instance.IsLoading(), AIOUniverseOverview.Instance!.IsShown), Is.EqualTo((false, false)));
    }

    [Test]
    public void Who_has_read_nothing_finds_a_story_to_begin_with()
    {
        Assert.That(AIOLastGamePlayed.GetARandomReleasedGame([]), Is.Null);
        var games = Progression.Instance.GetAllGames()!.FindAll(static game => game.IsReleased);
        var drawn = Enumerable.Range(0, 200).Select(_ => AIOLastGamePlayed.GetARandomReleasedGame(games)).Distinct();
        Assert.That(drawn, Is.EquivalentTo(games), "each released game can be chosen");
    }

    private static async Coroutine LoadLibrary()
    {
        await Progression.Instance.SetStaticGraphJson(await ConfigFilesService.Instance.GetConfigJSON("graph"));
        await AIOToolsSections.LoadSectionDefinitionsJson();
    }

    private static Json ListOf(string names) => Json.List([.. names.Split(' ').Select(static name => (Json)name)]);

    private static string Cards(AIOAbstractSection section) => string.Join(", ", section.Owner.GetBelow<AIOAllStoriesItem>()
        .Where(Component.Alive).Select(static card => $"{card.Season!.Game.MachineName} {card.Season.SeasonIndex}"));

    private static void Read(string game, int season, long time) =>
        Progression.Instance.GetGame(game)!.GetSeasonBySeasonIndex(season)!.SetLastChapterPlayed(1, time);

    private AIOAbstractSection Build(string entry, Json parameters)
    {
        // The part after the hyphen is the key of the parameters, so "contentbanner-news" stores
        // them under "news". This must happen before InstantiateSection, which is given only the
        // entry.
        AIOToolsSections.SectionsDefinitionJSON[entry.Split('-')[1]] = parameters;
        var section = AIOToolsSections.InstantiateSection(entry, _page, 0)!;
        Host.Advance(5);
        return section;
    }
}
