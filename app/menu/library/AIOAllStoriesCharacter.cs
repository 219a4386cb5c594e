/*
 * Fills a library section with the seasons in which one character appears. UpdateUI resolves the
 * universe from the section name, and the character is then looked up in it by the index.
 * GetProgression receives a callback that starts the building routine, which stores the game list
 * before it makes the items. Both ordering methods end in Fill, which applies the exclusive filter
 * and adds the seasons.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The stories in which one character appears. The name of the section is that of the universe, its index that of the character.</summary>
internal sealed class AIOAllStoriesCharacter : AIOAbstractLibrarySection
{
    private Universe? _universe;

    /// <summary>
    /// Looked up anew at each access, and null while the index is empty or the universe is
    /// unresolved.
    /// </summary>
    private Character? Character => string.IsNullOrEmpty(_index) ? null : _universe?.GetCharacter(_index);

    public static SceneObject Template() => Shelf.Build("Stories of a character", new AIOAllStoriesCharacter());

    public override void LoadDefaultJsonParameters() => _defaultJsonParameters = AIOToolsSections.LoadSectionDefaultDefinitionJson("all_stories_character");

    public override void UpdateUI()
    {
        InitVariables();
        // A universe that was found is kept; after a failed lookup the next call tries again.
        _universe ??= Progression.Instance.GetUniverse(_sectionName ?? "");
        if (_universe == null)
        {
            Log.Warning($"No universe for section \"{_fullNodeName}\"");
            return;
        }
        OnLocalizeEventHandler();
        UpdateLayoutMode();
        LoadDefaultJsonParameters();
        GetProgression(progression => StartBuild(OnProgressionReceivedRoutine(progression)));
    }

    public override void UpdateFiltersList()
    {
        // Filters that are already set stay as they are.
        if (_filters is { FiltersAreSet: false })
            _filters.SetFilters(["default"]);
    }

    /// <summary>
    /// With a universe, each entry joins machine name and index: game "abc" with SeasonIndex 2
    /// gives "abc_2". An unknown character gives an empty list, not the base list.
    /// </summary>
    public override List<string> GetJsonSettingDefaultList() => _universe == null
        ? base.GetJsonSettingDefaultList()
        : [.. Character?.Books.OfType<Season>().Select(static season => $"{season.Game.MachineName}_{season.SeasonIndex}") ?? []];

    public override void UpdateUIOrderedByDefault(Action? callback) => Fill(GetLibrarySeasonList(), callback);

    public override void UpdateUIOrderedByName(Action? callback) => Fill(GamesByName.SelectMany(static game => game.Seasons), callback);

    protected override void OnLocalizeEventHandler()
    {
        if (_headerLabel == null || _universe == null)
            return;
        if (Character is { } character)
            _headerLabel.Text = i18n.Translate("ALL_STORIES_CHARACTERS").Replace("{Char}", $"<b>{character.DisplayFirstname}</b>");
        else
            Log.Error($"Character could not be found : {_index}", _universe.MachineName);
    }

    private void Fill(IEnumerable<Season> seasons, Action? callback)
    {
        var mode = GetJSONSettingExclusive();
        foreach (var season in seasons.Where(season => CanDisplayFromExclusiveFilter(mode, season)))
            AddItem(season, displayExtras: false);
        Finish(callback);
    }

    private async Coroutine OnProgressionReceivedRoutine(Progression progression)
    {
        _gameList = progression.GetAllGames();
        if (_gameList == null)
            return;
        // Awaited, so that the scroll optimization starts only when the items have been made.
        await MakeItems();
        LaunchScrollViewOptimization();
        OnEnterViewport();
    }
}
