/*
 * Opens the page of a season, switches it to another season and leaves it at awkward times, using
 * a small game with two seasons built from JSON. Build sets up the game, the page and the default
 * navigation frame before each test; Open relies on that frame, because it passes the frame's name
 * on to the page. The tests then compare the chapter items, the back history, and whether the page
 * or a loading sign is left over.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The page of a season is built while it is hidden, and used again for the next one.</summary>
public sealed class SeasonPageTests : AppTest
{
    private Game _game = null!;
    private AIOGameOverview _page = null!;

    /// <summary>
    /// The names are collected anew at each use, so they show the page as it is at that moment. The
    /// page must already contain "chapters".
    /// </summary>
    private IEnumerable<string> Items => _page._pagesContainer.Find("chapters")!.GetBelow<AIOGraphChapterItem>().Select(item => item.Owner.Name);

    [SetUp]
    public void Build()
    {
        var universe = new Universe();
        VantorRoutineHost.Start(universe.SetData(Json.Parse("""{"m_name":"saltlight"}""", "test")));
        _game = new Game(Json.Parse("""{"id":1,"m_name":"lantern","seasons":[{"id":1,"bookid":901,"tuto":false},{"id":2,"bookid":902,"prev":false}]}""",
            "test"), universe);
        _game.IsHostBook = true;
        // The first season gets 17 chapters and the second only 2, so going from one to the other
        // must remove 15 items.
        _game.Seasons[0].SetProgression([], 17);
        _game.Seasons[1].SetProgression([], 2);
        var page = AIOGameOverview.Template();
        _page = page.Get<AIOGameOverview>()!;
        Show(AppScenes.Root("UI_AiO", null, page));
        NavigationService.Instance.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: true);
    }

    [TearDown]
    public void Forgive() => ExpectError("Asset can't be found");      // these chapters have no pictures

    [Test]
    public void The_newest_chapter_comes_first_and_a_shorter_season_leaves_no_rest()
    {
        Open(_game.Seasons[0]);
        WaitUntil(() => _page.IsShown);
        Host.Advance(3);
        // Sixteen numbered chapters and the last one make 17; Reverse puts the newest first.
        Assert.That(Items, Is.EqualTo(Enumerable.Range(1, 16).Select(number => $"Chapter {number}").Append("Last chapter").Reverse()));
        Open(_game.Seasons[1]);
        Host.Advance(10);
        Assert.That(Items, Is.EqualTo(new[] { "Last chapter", "Chapter 1" }));
        Assert.That(NavigationService.Instance.CurrentFrame!.BackCount, Is.EqualTo(1), "the back history has one entry, however many seasons were chosen");
    }

    [Test]
    public void A_page_that_nobody_waits_for_any_more_stays_hidden()
    {
        Open(_game.Seasons[1]);
        // The other frame is selected before a single frame has passed, while the page is still on
        // its way.
        NavigationService.Instance.SelectFrame("AIO_Events", hidePrevious: true);
        Host.AdvanceSeconds(1);
        Assert.That(_page.IsShown, Is.False);
    }

    /// <summary>After 0.1 seconds the old season is still shown; after 0.22 seconds the new one is being built.</summary>
    [TestCase(0.1)]
    [TestCase(0.22)]
    public void Who_leaves_while_another_season_is_on_its_way_does_not_see_it_come(double seconds)
    {
        // Puts an entry below the page, so that GoBack has somewhere to return to.
        NavigationService.Instance.AddHistory(null, new UIParameters());
        Open(_game.Seasons[0]);
        WaitUntil(() => _page.IsShown);
        _page.Open(AIOGameOverview.For(_game.Seasons[1]));
        Host.AdvanceSeconds(seconds);
        NavigationService.Instance.GoBack();
        Host.AdvanceSeconds(1);
        // The loading sign is checked too: a change of season that is broken off must also end the
        // loading it has started.
        Assert.That((_page.IsShown, LoadingManager.Instance.IsLoading()), Is.EqualTo((false, false)));
    }

    /// <summary>
    /// The name of the frame is taken at the time of the call, so the page belongs to the frame
    /// that was current then, even if another is selected later.
    /// </summary>
    private void Open(Season season) => _page.Show(new() { ["season"] = season, ["navFrame"] = NavigationService.Instance.CurrentFrame!.Name });
}
