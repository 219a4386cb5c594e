/*
 * Builds and shows the list of stories for one universe. Build assembles a scrolling list with the
 * head, the strip of covers and a column for further sections. SetUniverse stores the universe,
 * and FillSections then starts one building routine for the strip and one for the column, whose
 * callbacks put their results into _gameList and _sectionList. ShowAllSections shows whatever
 * these lists hold at that moment, so it is called by Show and again by the callbacks. Template
 * has to run before SetUniverse, because _scrollRect and _canvasOptimization are null until Build
 * assigns them.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The stories of a universe: the covers of all its games, then the stories that were read last.</summary>
internal sealed class AIOUniverseStoriesPage : UI_SelectionWindow
{
    /// <summary>
    /// FillSections sends entries with this prefix to the strip and all others to the column:
    /// "all_stories-x" is built in the strip as "all_stories_covers-x".
    /// </summary>
    private const string ListOfGame = "all_stories-";

    internal readonly AIOUniverseLogo _universeLogo;
    internal readonly Label _universeDescription = new() { Style = Theme.Body.InLines(4) };
    internal readonly Label _universeTags = new() { Style = Theme.Note };
    internal readonly Picture _backgroundImage = new();
    internal readonly SceneObject _contentParent = PageMargins.Column("Sections", isBelowHeader: true);
    internal AIOVerticalScrollRect _scrollRect = null!;
    internal ScrollViewVerticalOptiProcessScript _canvasOptimization = null!;

    private readonly UniverseHead _head;
    private readonly CoverStrip _games = CoverStrip.Template().Get<CoverStrip>()!;
    private List<AIOAbstractSection> _gameList = [];
    private List<AIOAbstractSection> _sectionList = [];
    private Universe? _universe;

    public AIOUniverseStoriesPage()
    {
        var logo = AIOUniverseLogo.Template(AIOUniverseLogo.LogoType.Colored, 1);
        _universeLogo = logo.Get<AIOUniverseLogo>()!;
        _head = new(_backgroundImage, null, logo, Theme.Text(_universeDescription, "Description"), Theme.Text(_universeTags, "Tags"))
        {
            Wide = new(Height: 624, WordsTop: 244, WordsWidth: 760, Picture: default, Foot: (500, 860)),
            Tall = new(Height: 1000, WordsTop: 688, WordsWidth: 1130, Picture: (-1010, -108, 72), Foot: (440, 760)),
            Gap = Theme.GroupGap,
            View = CoverStrip.Height + Theme.CardGap,
        };
    }

    public static SceneObject Template() => new AIOUniverseStoriesPage { _deactivateObjectByDefaultOnHide = false }.Build();

    public override void Show()
    {
        AIOUniverseOverview.Instance?.TriggerSubPageChanged(this);
        base.Show();
        // Sections that were built before the page was shown appear now; those still being built
        // are shown by the callbacks in Build.
        ShowAllSections();
    }

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        // Has to precede FillSections, whose last callback launches the process again.
        _canvasOptimization.Reset();
        FillSections();
        _scrollRect.verticalNormalizedPosition = 1;
        UpdateUI();
    }

    public void FillSections()
    {
        // Runs before the check for a universe, so without one the page ends up empty.
        ClearSections();
        if (_universe is not { } universe)
            return;
        // The strip needs its seasons first, because CoverStrip.Place derives a cover's position
        // from its index among them.
        _games.SetUniverse(universe);
        // The lookup returns an empty sequence for a group without entries, so both calls of Build
        // work even if one kind is absent.
        var lists = universe.GetJSONNodeUniverseBooksSections()["sections"].Items
            .Select(static entry => entry.AsText())
            .ToLookup(static entry => entry.StartsWith(ListOfGame));
        // The lists of the games are combined into one strip, so they are built without titles.
        Build(lists[true].Select(static entry => entry.Replace(ListOfGame, "all_stories_covers-")), _games.Covers, sections => _gameList = sections);
        Build(lists[false], _contentParent, sections => _sectionList = sections);
    }

    public void ShowAllSections()
    {
        foreach (var section in _gameList.Concat(_sectionList))
        {
            // The lists can still contain sections that have been destroyed in the meantime.
            if (Alive(section) && section.IsDisplayable)
                section.Show();
        }
        _canvasOptimization.Refresh();
    }

    public void ClearSections()
    {
        (_gameList, _sectionList) = ([], []);
        // Goes through the children instead of the two lists, so objects that no callback has
        // reported yet are removed too. The array keeps the loop independent of Children while
        // sections are destroyed.
        foreach (var section in _games.Covers.Children.Concat(_contentParent.Children).ToArray())
            section.Destroy();
    }

    public void UpdateUI()
    {
        if (_universe is not { } universe)
            return;
        _universeLogo.SetUniverse(universe);
        // Fills the texts at once, without waiting for a change of language.
        OnLocalizeEventHandler();
        _universeTags.Color = universe.TextColor;
        _head.Background = Theme.Of(universe.MachineName).Background;
        _backgroundImage.Expect(universe.GetAsyncCollectionHeaderSprite);
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe == null)
            return;
        _universeDescription.Text = _universe.PlainDescription;
        _universeTags.Text = _universe.DisplayTagsWithComma;
    }

    /// <summary>
    /// Wraps the names into the JSON layout that the section builder reads. The universe must be
    /// set, which FillSections checks beforehand.
    /// </summary>
    private void Build(IEnumerable<string> lists, SceneObject parent, Action<List<AIOAbstractSection>> take)
    {
        var layout = new Json { ["sections"] = Json.List([.. lists.Select(static entry => (Json)entry)]) };
        StartRoutine(AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", layout, parent, _universe!.GetJSONNodeUniverseBooksDefinition(), 1,
            sections =>
            {
                take(sections);
                if (sections.Count <= 1)
                    ShowAllSections();           // shows the first section before the others are built
            },
            sections =>
            {
                // Replaces the partial list with the complete one before it is shown, so sections
                // that an earlier callback skipped appear here.
                take(sections);
                _canvasOptimization.LaunchProcess();
                ShowAllSections();
            }));
    }

    private SceneObject Build()
    {
        // The head, the strip and the column share one content object and therefore scroll
        // together.
        var list = AIOVerticalScrollRect.Template("List", _head.Over(_games.Owner, _contentParent));
        _scrollRect = list.Get<AIOVerticalScrollRect>()!;
        _canvasOptimization = list.Get<ScrollViewVerticalOptiProcessScript>()!;
        _canvasOptimization._parentTr = _contentParent.Rect;
        return new SceneObject("Stories") { Components = { new Canvas { Enabled = false }, new HitTester(), this }, Children = { list } }.Filling();
    }
}
