/*
 * Fills a section with season cards, taking the games and the title from the section's name and
 * the order from the selected filter. UpdateUI requests the progression, whose arrival starts a
 * build: it collects the games, then MakeItems clears the list and calls the method for the
 * selected order. That method adds the cards and ends with Finish, whose callback lets the build
 * continue. The default order runs as a second routine on the host, so a restart or destruction
 * has to stop both.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A list of stories. If its name is "history", it contains those that were read; otherwise its parameters define the content.
/// Names like "saltlight_universe" limit the list to that universe. The title is the name of that universe or, for "lantern_stories", of that game.
/// </summary>
internal sealed class AIOAllStories : AIOAbstractLibrarySection
{
    private const string OfUniverse = "_universe", OfGame = "_stories";

    /// <summary>Unit of the delay between two cards, which grows with the index of the section and of the card. Spreads the work over several frames.</summary>
    private const double SecondsApart = 0.02;

    private Routine? _ordering;

    private string Name => _sectionName ?? "";

    public static SceneObject Template() => Shelf.Build("Stories", new AIOAllStories());

    public static SceneObject Covers() => Shelf.Covers("Covers", new AIOAllStories());

    /// <summary>
    /// The name contains the layout, as in "all_stories-horizontal", so UpdateLayoutMode has to run
    /// before.
    /// </summary>
    public override void LoadDefaultJsonParameters() =>
        _defaultJsonParameters = AIOToolsSections.LoadSectionDefaultDefinitionJson($"all_stories-{_layoutMode.ToString().ToLowerInvariant()}");

    public override void UpdateUI()
    {
        InitVariables();
        OnLocalizeEventHandler();
        UpdateLayoutMode();
        LoadDefaultJsonParameters();
        GetProgression(OnProgressionReceived);
    }

    public void OnProgressionReceived(Progression progression)
    {
        // Stopping the build alone would let an earlier ordering go on adding cards after the new
        // build has cleared the list.
        _ordering?.Stop();
        StartBuild(OnProgressionReceivedRoutine(progression));
    }

    public override void UpdateUIOrderedByDefault(Action? callback) => _ordering = VantorRoutineHost.Start(UpdateUIOrderedByDefaultRoutine(callback));

    public override void UpdateUIOrderedByName(Action? callback)
    {
        var mode = GetJSONSettingExclusive();
        foreach (var season in GamesByName.SelectMany(static game => game.ReleasedSeasons))
        {
            if (season.IsDisplayableInUI && CanDisplayFromExclusiveFilter(mode, season))
                AddItem(season, displayExtras: false);
        }
        Finish(callback);
    }

    /// <summary>
    /// Outside the history this adds no cards, so Finish marks the section as not displayable and
    /// MakeItems hides it.
    /// </summary>
    public override void UpdateUIOrderedByTimestamp(Action? callback)
    {
        if (IsHistory)
        {
            foreach (var season in GetLibrarySeasonListBasedOnTimeStamp(_index))
                AddItem(season, displayExtras: true);
        }
        Finish(callback);
    }

    protected override void OnDestroy()
    {
        _ordering?.Stop();
        base.OnDestroy();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_headerLabel == null)
            return;
        bool isTest = ConfigSettings.Settings.testBuild;
        // "saltlight_universe" looks up "saltlight"; a name with neither part, such as "history",
        // is translated from ALL_STORIES_HISTORY.
        if (Name.Contains(OfUniverse))
            _headerLabel.Text = Progression.Instance.GetUniverse(Name.Replace(OfUniverse, ""))?.DisplayName ?? (isTest ? "Universe not found" : "");
        else if (Name.Contains(OfGame))
            _headerLabel.Text = Progression.Instance.GetGame(Name.Replace(OfGame, ""))?.DisplayName ?? (isTest ? "Game not found" : "");
        else
            _headerLabel.Text = i18n.Translate($"ALL_STORIES_{Name.ToUpperInvariant()}");
    }

    private async Coroutine OnProgressionReceivedRoutine(Progression progression)
    {
        // A name with "_stories" changes only the title, not the games. For an unknown universe
        // the list keeps its previous value, which is empty on the first build.
        if (!Name.Contains(OfUniverse))
            _gameList = progression.GetAllGames();
        else if (progression.GetUniverse(Name.Replace(OfUniverse, "")) is { } universe)
            _gameList = [.. universe.GetAllGames()];
        else
            Log.Warning($"No universe for section \"{Name}\"");
        if (_gameList == null)
            return;                         // the library isn't loaded yet
        // The seasons that the entry "*" stands for follow this order of games.
        _gameList = [.. GamesByName];
        await MakeItems();
        LaunchScrollViewOptimization();
    }

    private async Coroutine UpdateUIOrderedByDefaultRoutine(Action? callback)
    {
        // With nothing configured, sorts by name. That call already invokes the callback through
        // Finish, hence the return.
        if (!_jsonSectionParameters.HasValue && !AIOToolsSections.GetJSONNodeBasedOnID("filter_default").HasValue)
        {
            UpdateUIOrderedByName(callback);
            return;
        }
        var mode = GetJSONSettingExclusive();
        var list = GetLibrarySeasonList();
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i].IsDisplayableInUI && CanDisplayFromExclusiveFilter(mode, list[i]))
                AddItem(list[i], displayExtras: false);
            // With ID 3, the wait after index 10 is between 0.06 and 0.26 seconds. Seasons that
            // were skipped wait too.
            await Wait.Seconds(SecondsApart * (ID + Random.Shared.NextDouble() * i));
        }
        Finish(callback);
    }
}
