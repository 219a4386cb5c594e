/*
 * Checks that tab buttons, the pages they lead to and the navigation bar stay in step. Build makes
 * a fresh scene for each test: two tabs with a first page each, an inner page and a popup that
 * belong to no tab, and the bar with its arrow and logo. The tests select tabs by id or show pages
 * directly, then read what is visible. Tabs and pages keep state between calls, so each test case
 * gets its own instance of the class.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tabs, the histories of their pages, and the arrow that leads back in them.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class TabTests : AppTest
{
    private readonly List<string> _told = [];
    private readonly Page _firstPage = new(), _secondPage = new(), _inner = new(), _popup = new();
    private readonly VantorUI _back = new(), _logo = new();
    private readonly TabsWidget _tabs = new();
    private TabButton _first = null!, _second = null!;

    [SetUp]
    public void Build()
    {
        _told.Clear();
        (_first, _second) = (Tab("first", _firstPage), Tab("second", _secondPage));
        var bar = new AIONavBar { _backButtonUI = _back, _logoUI = _logo, _ground = new(), _content = new() };
        Show(new SceneObject("Tabs") { Components = { _tabs }, Children = { _first.Owner, _second.Owner } },
            Page.Template("First", _firstPage), Page.Template("Second", _secondPage), Page.Template("Inner", _inner), Page.Template("UI_Popup", _popup),
            new SceneObject("Bar") { Components = { bar } }, new SceneObject("Back") { Components = { _back } },
            new SceneObject("Logo") { Components = { _logo } });
        Host.Advance();
    }

    [Test]
    public void A_tab_shows_its_page_and_hides_all_others()
    {
        _tabs.SelectButton("first");
        // Selecting the first tab has already added "+first"; only the change from one tab to the
        // other is to be compared.
        _told.Clear();
        _tabs.SelectButton("second");
        // The order counts: the old tab is told that it is left before the new one is told that it
        // is chosen.
        Assert.That(string.Join(' ', _told), Is.EqualTo("-first +second"));
        Assert.That((_firstPage.IsShown, _secondPage.IsShown, _tabs.CurrentButtonSelected), Is.EqualTo((false, true, _second)));
        // No tab has this id, so the selection stays as it was.
        _tabs.SelectButton("third");
        Assert.That(_tabs.CurrentButtonSelected, Is.EqualTo(_second));
    }

    [Test]
    public void A_tab_opens_where_it_was_left_and_a_second_press_leads_to_its_first_page()
    {
        _tabs.SelectButton("first");
        // The inner page is shown while the first tab is selected, so it joins that tab's history.
        // Coming back from the second tab therefore shows the inner page, and pressing the tab
        // that is already selected goes back to the first page.
        _inner.Show();
        _tabs.SelectButton("second");
        Assert.That(_inner.IsShown, Is.False);
        _tabs.SelectButton("first");
        Assert.That((_firstPage.IsShown, _inner.IsShown), Is.EqualTo((false, true)));
        _tabs.SelectButton("first");
        Assert.That((_firstPage.IsShown, _inner.IsShown), Is.EqualTo((true, false)));
    }

    [Test]
    public void A_page_that_is_shown_with_parameters_chooses_its_tab()
    {
        _tabs.SelectButton("first");
        _secondPage.Show(new UIParameters());
        Assert.That((_second.IsSelected, _firstPage.IsShown, _secondPage.IsShown), Is.EqualTo((true, false, true)));
    }

    [Test]
    public void The_arrow_shows_when_there_is_a_way_back()
    {
        _tabs.SelectButton("first");
        Assert.That((_back.IsShown, _logo.IsShown), Is.EqualTo((false, true)));
        // The popup and the inner page are of the same class; what sets the popup apart is the
        // name of its object, UI_Popup.
        _popup.Show();
        Assert.That(_back.IsShown, Is.False, "a popup over the first page doesn't show the back arrow");
        _inner.Show();
        Assert.That((_back.IsShown, _logo.IsShown), Is.EqualTo((true, false)));
    }

    private TabButton Tab(string id, Page page)
    {
        var tab = new TabButton
        {
            _id = id,
            _windowToDisplay = page,
            _registerNavigationFrame = true,
            _navigationFrameName = id,
            _spriteBehaviour = TabButton.SpriteBehaviour.None,
        };
        // Both events go into one list, so that their order can be compared as well as their
        // number.
        tab.OnSelectEvent += _ => _told.Add($"+{id}");
        tab.OnDeselectEvent += _ => _told.Add($"-{id}");
        _ = new SceneObject(id) { Components = { tab } };
        return tab;
    }

    private sealed class Page : AIOAbstractPage
    {
        public static SceneObject Template(string name, Page page) => Build(page, name);
    }
}
