using Corvelle.Engine;

namespace Corvelle;

/// <summary>A list of stories. Its name says which: "history" what was read, "lantern_stories" one game, "saltlight_universe" one universe, any other name all games.</summary>
internal sealed class AIOAllStories : AIOAbstractLibrarySection
{
    private const string OfUniverse = "_universe", OfGame = "_stories";

    /// <summary>Cards of later sections, and later cards, come a little later.</summary>
    private const double SecondsApart = 0.02;

    private Routine? _ordering;

    private string Name => _sectionName ?? "";

    public static SceneObject Template() => Shelf.Build("Stories", new AIOAllStories());

    public static SceneObject Covers() => Shelf.Covers("Covers", new AIOAllStories());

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
        if (Name.Contains(OfUniverse))
            _headerLabel.Text = Progression.Instance.GetUniverse(Name.Replace(OfUniverse, ""))?.DisplayName ?? (isTest ? "Universe not found" : "");
        else if (Name.Contains(OfGame))
            _headerLabel.Text = Progression.Instance.GetGame(Name.Replace(OfGame, ""))?.DisplayName ?? (isTest ? "Game not found" : "");
        else
            _headerLabel.Text = i18n.Translate($"ALL_STORIES_{Name.ToUpperInvariant()}");
    }

    private async Coroutine OnProgressionReceivedRoutine(Progression progression)
    {
        if (!Name.Contains(OfUniverse))
            _gameList = progression.GetAllGames();
        else if (progression.GetUniverse(Name.Replace(OfUniverse, "")) is { } universe)
            _gameList = [.. universe.GetAllGames()];
        else
            Log.Warning($"No universe for section \"{Name}\"");
        if (_gameList == null)
            return;                         // there is no library yet
        _gameList = [.. GamesByName];
        await MakeItems();
        LaunchScrollViewOptimization();
    }

    private async Coroutine UpdateUIOrderedByDefaultRoutine(Action? callback)
    {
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
            await Wait.Seconds(SecondsApart * (ID + Random.Shared.NextDouble() * i));
        }
        Finish(callback);
    }
}
