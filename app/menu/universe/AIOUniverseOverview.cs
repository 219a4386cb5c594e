/*
 * Puts the pages for stories, characters and world under one header with tabs. Show checks the
 * parameters and sets _needReload when the universe is a new one. ShowDelayed then starts
 * SetUniverse, lets a frame pass, makes the page appear and opens the requested character, if any.
 * SetUniverse fills the pages one after the other over several frames, beginning with the stories,
 * whose tab is the default.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of a universe, with tabs for its stories, characters and world. Rebuilt for another universe, or after the progress has changed.</summary>
internal sealed class AIOUniverseOverview : AIOOverview, ISingleton<AIOUniverseOverview>
{
    public const string CharactersTab = "aio_universeoverview_characters";

    internal AIOUniverseHeader _header = null!;
    internal AIOUniverseOverviewPage _universePage = null!;
    internal AIOCharactersPage _charactersPage = null!;
    internal AIOUniverseStoriesPage _storiesPage = null!;
    internal readonly TabsWidget _tabsWidget = new();
    internal TabButton _defaultTab = null!;

    private Universe? _universe;

    public static AIOUniverseOverview? Instance => Services.Find<AIOUniverseOverview>();

    public static SceneObject Template() => new AIOUniverseOverview().Build();

    public static UIParameters For(Universe universe) => new() { ["universe"] = universe };

    /// <param name="parameters">
    /// "universe"; "navFrame": the page appears only if that is still the current frame when it is built;
    /// "character" (optional): opens the tab of the characters, with this one.
    /// </param>
    public override void Show(UIParameters? parameters)
    {
        if (parameters?.GetData<Universe>("universe") is not { } universe)
        {
            Log.Error("No universe to show", $"{parameters}");
            return;
        }
        TrackNavigationEvent("Library", "Universe overview", universe.MachineName);
        // A new universe asks for a reload, unfolds the header and returns to the first tab. The
        // same universe ends here if the page is already shown; if it is hidden, the page is shown
        // again without asking for a reload.
        if (universe != _universe)
        {
            _universe = universe;
            _needReload = true;
            _header.SetDragCurveValue(1);
            ResetDefaultTab();
        }
        else if (IsShown)
            return;
        // Compares with the parameters of the former showing, so it must come before base.Show
        // gets the new ones.
        if (parameters != _uiParameters)         // otherwise the reader has gone back to this page, and its entry is needed
            NavigationService.Instance.CurrentFrame?.RemoveHistory(this, _uiParameters);
        base.Show(parameters);
    }

    public override void Hide()
    {
        // Calling Hide on a page that isn't shown is not tracked.
        if (IsShown)
            TrackingSpooler.Instance.TrackIVAd("universe", nameof(AIOUniverseOverview));
        base.Hide();
    }

    /// <summary>
    /// Spreads the work to avoid one long frame: header and stories first, the characters a frame
    /// later, the world after another frame.
    /// </summary>
    public async Coroutine SetUniverse(Universe universe)
    {
        _universe = universe;
        Paint(Theme.Of(universe.MachineName));
        SetHeaderUniverse(universe);
        SetStoriesPageWithUniverse(universe);
        ResetDefaultTab();
        await Wait.Frame;
        SetCharactersPageWithUniverse(universe);
        await Wait.Frame;
        SetOverviewPageWithUniverse(universe);
    }

    public void ResetDefaultTab()
    {
        if (!_defaultTab.IsSelected)
            _defaultTab.Select(displayWindow: true);
    }

    public void SetHeaderUniverse(Universe universe) => _header.SetUniverse(universe);

    public void SetStoriesPageWithUniverse(Universe universe) => _storiesPage.SetUniverse(universe);

    public void SetCharactersPageWithUniverse(Universe universe)
    {
        // Hides the tab of the characters if none can be displayed. The button is known to the
        // page because Tab has called SetTabButton while building.
        _charactersPage.TabButton!.Owner.Active = universe.CharactersList.Any(static character => character.IsDisplayable);
        _charactersPage.SetUniverse(universe);
    }

    public void SetOverviewPageWithUniverse(Universe universe) => _universePage.SetUniverse(universe);

    protected override async Coroutine ShowDelayed()
    {
        // Not awaited: the page appears after one frame, while SetUniverse may still be filling
        // the pages behind the other tabs.
        if (_needReload && _universe != null)
            StartRoutine(nameof(SetUniverse), SetUniverse(_universe));
        await Wait.Frame;
        Appear();
        if (Parameters.GetData<Character>("character") is { } character)
        {
            // The character is chosen before the tab is opened, so that the page's own Show finds
            // a current character and doesn't select the first one instead.
            _charactersPage.SetCurrentCharacterTab(character);
            _tabsWidget.SelectButton(CharactersTab);
        }
        // Cleared last, so that going back to the same universe doesn't load everything again.
        _needReload = false;
    }

    private SceneObject Build()
    {
        // The pages are built before the tabs and the header, because each tab needs the window it
        // displays and the header needs the list of the stories page.
        var stories = AIOUniverseStoriesPage.Template();
        var characters = AIOCharactersPage.Template();
        var world = AIOUniverseOverviewPage.Template();
        _storiesPage = stories.Get<AIOUniverseStoriesPage>()!;
        _charactersPage = characters.Get<AIOCharactersPage>()!;
        var first = Tab("aio_universeoverview_stories", _storiesPage, "AIO_UNIVERSE_STORIES");
        _defaultTab = first.Get<TabButton>()!;
        _universePage = world.Get<AIOUniverseOverviewPage>()!;
        var tabs = TabLine.Build("UniverseTabs", _tabsWidget, first,
            Tab(CharactersTab, _charactersPage, "AIO_UNIVERSE_CHARACTERS"), Tab("aio_universeoverview_world", _universePage, "AIO_UNIVERSE_OVERVIEW"));
        var header = AIOUniverseHeader.Template(_storiesPage._scrollRect, tabs);
        _header = header.GetBelow<AIOUniverseHeader>().First();
        return Build(this, nameof(AIOUniverseOverview), stories, characters, world, header);
    }

    /// <summary>
    /// Links both ways: the tab knows the window it displays, and the window knows its tab, which
    /// SetCharactersPageWithUniverse needs to hide it.
    /// </summary>
    private static SceneObject Tab(string id, UI_SelectionWindow window, string key)
    {
        var tab = TabLine.Tab(new TabButton { _id = id, _windowToDisplay = window, _canSelectOnStart = false });
        window.SetTabButton(tab.Get<TabButton>()!);
        return tab.Localized(key);
    }
}
