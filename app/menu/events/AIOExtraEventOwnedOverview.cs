/*
 * Shows the bought event stories of one universe at a time, chosen with a strip of tabs. Show
 * creates the tabs through UpdateUI when a reload is due, then selects _tabToOpen. The selection
 * reaches OnButtonSelectEventHandler, which creates that universe's items on first use and hides
 * those of the others. A profile switch marks everything for a reload, which the next Show carries
 * out. While shown, the window borrows the page's room light and gives it back in Hide.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The event stories that the reader has, with a tab for each universe. She keeps them when their event is over.</summary>
internal sealed class AIOExtraEventOwnedOverview : UI_SelectionWindow
{
    internal readonly TabsWidget _tabsWidget = new() { _deactivateObjectByDefaultOnHide = false };
    internal readonly Template _universeTabTemplate = new(AIOExtraEventUniverseTabItem.Template);
    internal SceneObject _universeTabsContainer = null!;

    /// <summary>Relative speed; with 1 the movement takes a second.</summary>
    internal float _universeTabsAutoScrollSpeed = 3;

    internal AIOHorizontalScrollRect _horizontalScrollRect = null!;
    internal SceneObject _eventStoriesUniverseContainer = null!;
    internal SceneObject _noOwnedStoriesText = null!;

    private readonly AIOExtraEventOverview _page;
    /// <summary>
    /// Items by the universe's machine name, created when its tab is first selected. A universe
    /// without bought stories gets no entry.
    /// </summary>
    private readonly Dictionary<string, List<AIOGraphSideStoryItem>> _eventStoriesByUniverse = [];
    /// <summary>
    /// Lets the handler skip a tab that is already selected. It is null after a profile switch, so
    /// that the same universe is handled again.
    /// </summary>
    private Universe? _universeSelected;
    /// <summary>
    /// True at first and after OnSwitchActiveProfile; Show clears it before it rebuilds the tabs.
    /// </summary>
    private bool _needReload = true;

    /// <summary>The page's light for the other tab, restored when this one is hidden.</summary>
    private Sprite? _lightOfRunning;

    /// <summary>The tab that is selected at first: the first universe with stories, or else the first of all.</summary>
    private AIOExtraEventUniverseTabItem? _tabToOpen;

    private AIOExtraEventOwnedOverview(AIOExtraEventOverview page) => _page = page;

    public static SceneObject Template(AIOExtraEventOverview page) => new AIOExtraEventOwnedOverview(page).Build();

    public override void Show()
    {
        _page.TriggerSubPageChanged(this);
        // On a repeated Show the light may already be this tab's own, and saving it would lose the
        // other tab's light.
        if (!IsShown)
            _lightOfRunning = _page._roomLight!.Source;
        base.Show();
        // Must follow base.Show, because a picture that arrives while the window isn't shown is
        // dropped.
        LightRoom();
        // If a story was bought since the tabs were created, they are created again.
        if (!_needReload && !_universeTabsContainer.GetBelow<AIOExtraEventUniverseTabItem>().All(static tab => tab.IsCurrent))
            OnSwitchActiveProfile();
        if (!_needReload)
            return;
        _needReload = false;
        UpdateUI();
        // Selected after the loop has seen all tabs, since a later one may be the first with
        // stories. Without universes it is null and nothing is selected.
        _tabToOpen?.SelectTab(displayWindow: true);
    }

    public override void Hide()
    {
        // Tested before base.Hide. A Hide without a Show must not put an outdated light on the
        // page.
        if (IsShown)
            _page._roomLight!.Source = _lightOfRunning;
        base.Hide();
    }

    public void UpdateUI()
    {
        Clear();
        foreach (var universe in GetReleasedUniverseForThisSection())
        {
            var tab = _universeTabTemplate.MakeIn<AIOExtraEventUniverseTabItem>(_universeTabsContainer);
            tab.SetUniverse(universe);
            // The first tab is taken, then replaced once, by the first with stories: counts 0, 3,
            // 5 pick the second tab, and 0, 0 the first.
            if (_tabToOpen == null || _tabToOpen.OwnedStoriesCount == 0 && tab.OwnedStoriesCount > 0)
                _tabToOpen = tab;
        }
    }

    public void Clear()
    {
        // The items have to be destroyed before the dictionary is emptied, as it holds the
        // references to them.
        foreach (var item in _eventStoriesByUniverse.Values.SelectMany(static items => items))
            item.Owner.Destroy();
        _eventStoriesByUniverse.Clear();
        _tabsWidget.Clear();
        _tabToOpen = null;
    }

    public static List<Universe> GetReleasedUniverseForThisSection() =>
        AIOToolsSections.GetReleasedUniverses(AIOToolsSections.GetJSONNodeBasedOnID("universes"));

    public void OnButtonSelectEventHandler(TabButton button)
    {
        // Ignores other kinds of tabs, tabs without a universe, and the universe that is already
        // selected.
        if (button is not AIOExtraEventUniverseTabItem { Universe: { } universe } tab || universe == _universeSelected)
            return;
        _universeSelected = universe;
        LightRoom();
        // Items made earlier are reused, so going back to a tab only switches them on again.
        if (tab.OwnedStoriesCount > 0 && !_eventStoriesByUniverse.ContainsKey(universe.MachineName))
            _eventStoriesByUniverse[universe.MachineName] = [.. universe.GetAllGames()
                .SelectMany(static game => game.ExtraEventStories)
                .Where(static story => story.IsPurchased)
                .Select(CreateItem)];
        // Goes through the items of all visited universes. If the chosen one has no stories, they
        // are all hidden and the text below takes their place.
        foreach (var (name, items) in _eventStoriesByUniverse)
        {
            foreach (var item in items)
                item.Owner.Active = name == universe.MachineName;
        }
        _noOwnedStoriesText.Active = tab.OwnedStoriesCount == 0;
        _horizontalScrollRect.AutoScrollToX(tab.Rect, center: true, _universeTabsAutoScrollSpeed, resetPositionBeforeScroll: false, leftOffset: 0);
    }

    public void OnSwitchActiveProfile()
    {
        // Only marks the content as outdated; the old tabs and items stay until the next Show.
        _universeSelected = null;
        _needReload = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _tabsWidget.OnButtonSelectEvent += OnButtonSelectEventHandler;
        WhenDestroyed(() => _tabsWidget.OnButtonSelectEvent -= OnButtonSelectEventHandler);
        // SavesManager is shared, and its event would keep a reference to this window, so the
        // handler is removed on destruction.
        SavesManager.Instance.onSwitchActiveProfile += OnSwitchActiveProfile;
        WhenDestroyed(() => SavesManager.Instance.onSwitchActiveProfile -= OnSwitchActiveProfile);
    }

    private void LightRoom()
    {
        // Keeps the universe of this request. If another tab was selected or the window hidden
        // before the picture arrives, the picture is ignored.
        var universe = _universeSelected;
        universe?.GetAsyncLibraryLogoSprite(picture =>
        {
            if (IsShown && universe == _universeSelected)
                _page._roomLight!.Source = picture;
        });
    }

    private AIOGraphSideStoryItem CreateItem(SideStory story, int index)
    {
        // The index counts within one universe, so the first story of every universe is the lit
        // one.
        var made = AIOGraphSideStoryItem.Card(isLit: index == 0);
        _eventStoriesUniverseContainer.Children.Add(made);
        var item = made.Get<AIOGraphSideStoryItem>()!;
        item.SetStory(story, null);
        return item;
    }

    private SceneObject Build()
    {
        // The padding leaves room for the glow below the selected tab.
        _universeTabsContainer = Theme.Row("Universes", Theme.CardGap).Arranged(padding: new(Theme.CardGap, Theme.CardGap, Theme.CardGap, Theme.SectionGap));
        // The negative margins equal the row's padding, so the strip grows outward and the tabs
        // stay where they would be without the padding.
        var strip = AIOHorizontalScrollRect.Template("Strip", _universeTabsContainer)
            .Filling(-Theme.CardGap, -Theme.CardGap, -Theme.CardGap, -Theme.SectionGap);
        _horizontalScrollRect = strip.Get<AIOHorizontalScrollRect>()!;
        var tabs = new SceneObject("Tabs") { Components = { _tabsWidget }, Children = { strip } }.Sized(height: AIOUniverseTabItemBase.Height);
        _eventStoriesUniverseContainer = new SceneObject("Stories")
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap, LineSpacing = Theme.CardGap }, new Columns(wide: 2, tall: 1) },
        };
        _noOwnedStoriesText = Theme.Empty("EVENTS_NONE_OWNED");
        var column = Theme.Column("OwnedStories", Theme.SectionGap, tabs, _eventStoriesUniverseContainer, _noOwnedStoriesText)
            .With(new PageMargins { IsUnderTabs = true });
        return Around("Owned", AIOVerticalScrollRect.Template("List", column));
    }
}
