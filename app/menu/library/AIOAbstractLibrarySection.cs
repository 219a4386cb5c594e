using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page section with a list of seasons: a strip of covers, or rows below each other. Its parameters define the content and the order.</summary>
internal abstract class AIOAbstractLibrarySection : AIOAbstractSection
{
    /// <summary>The height that a section needs in addition to its covers, and the same for covers with progress bars.</summary>
    private const float Frame = 150, FrameOfHistory = 185;

    /// <summary>The part of <see cref="Frame"/> that is above the title.</summary>
    public const float GapAbove = Frame - Theme.SmallHeight - Theme.CardGap;

    private const string History = "history";

    internal Template? _templateItemVertical;
    internal Template? _templateItemHorizontal;

    /// <summary>The parents of the cards. A first child that isn't a card stays when the list is cleared.</summary>
    internal SceneObject? _verticalContent;
    internal SceneObject? _horizontalContent;

    /// <summary>The objects of both layouts. Only one of them is active.</summary>
    internal SceneObject? _verticalObject;
    internal SceneObject? _horizontalObject;

    internal AIOFilters? _filters;
    internal Label? _headerLabel;
    internal LayoutGroup? _horizontalLayoutGroup;
    internal LayoutElement? _horizontalLayoutElement;
    internal ScrollViewHorizontalOptiProcessScript? _scrollViewOpti;
    internal ScreenRect? _horizontalTransform;
    internal LayoutElement? _rootLayoutElement;

    protected LayoutMode _layoutMode = LayoutMode.Horizontal;
    protected readonly List<AIOAbstractLibrarySectionItem> _itemList = [];
    protected List<Game>? _gameList;

    private List<Season> _orderedItemList = [];
    private bool _isOrdering;
    private Routine? _build;

    public enum LayoutMode { Vertical, Horizontal }

    public enum ExclusiveFilterMode { All, NonFinishedOnly, FinishedOnly }

    public Json SectionParameters => _jsonSectionParameters;

    public Json DefaultParameters => _defaultJsonParameters;

    public SceneObject? GetTransformContent => _layoutMode == LayoutMode.Vertical ? _verticalContent : _horizontalContent;

    public Template? GetTemplateItem => _layoutMode == LayoutMode.Vertical ? _templateItemVertical : _templateItemHorizontal;

    protected bool IsHistory => _sectionName == History;

    public void InitVariables()
    {
        _gameList ??= [];
        _rootLayoutElement ??= Owner.Get<LayoutElement>();
    }

    public void UpdateLayoutMode()
    {
        _layoutMode = Parameter("layout").Text switch
        {
            "vertical" => LayoutMode.Vertical,
            "horizontal" => LayoutMode.Horizontal,
            _ => _layoutMode,
        };
        if (_verticalObject == null || _horizontalObject == null)
            return;
        _verticalObject.Active = _layoutMode == LayoutMode.Vertical;
        _horizontalObject.Active = _layoutMode == LayoutMode.Horizontal;
    }

    public virtual void UpdateFiltersList()
    {
        if (_filters is not { FiltersAreSet: false })
            return;
        var names = TextsOf("filters");
        _filters.SetFilters(names.Count > 0 ? names : ["a-z"]);
    }

    /// <summary>Creates the cards in the configured order, and invokes the callback afterwards. The next two methods use other orders.</summary>
    public virtual void UpdateUIOrderedByDefault(Action? callback) => callback?.Invoke();

    public virtual void UpdateUIOrderedByName(Action? callback) => callback?.Invoke();

    public virtual void UpdateUIOrderedByTimestamp(Action? callback) => callback?.Invoke();

    /// <summary>The configured order. Entries are a game with a season, such as "lantern_2", or with "*" for its seasons that aren't listed before.</summary>
    public virtual List<string> GetJsonSettingDefaultList() => TextsOf("filter_default");

    public async Coroutine UpdateListBasedOnFilter()
    {
        bool isDone = false;
        void Done() => isDone = true;
        _isOrdering = true;                      // the filter also raises its event when it gets its names
        UpdateFiltersList();
        _isOrdering = false;
        switch (_filters == null ? "a-z" : _filters.CurrentFilterName)
        {
            case "default":
                UpdateUIOrderedByDefault(Done);
                break;
            case "a-z":
                UpdateUIOrderedByName(Done);
                break;
            case "timestamp":
                UpdateUIOrderedByTimestamp(Done);
                break;
            default:
                Done();
                break;
        }
        await Wait.Until(() => isDone || !Alive(this));
    }

    /// <summary>The seasons in the configured order. The entry "*" stands for all that aren't listed; without it those aren't shown.</summary>
    public List<Season> GetLibrarySeasonList()
    {
        if (_orderedItemList.Count > 0)
            return _orderedItemList;
        var pool = (_gameList ?? []).SelectMany(static game => game.ReleasedSeasons.AsEnumerable().Reverse()).ToList();
        List<Season> ordered = [];
        int? rest = null;
        foreach (string entry in GetJsonSettingDefaultList())
        {
            if (entry == "*")
                rest = ordered.Count;
            if (entry.Split('_') is not [var game, var number])
                continue;
            game = game.ToLowerInvariant();
            var named = pool.Where(season => season.Game.MachineName == game && (number == "*" || $"{season.SeasonIndex}" == number));
            var found = (number == "*" ? named : named.Take(1)).ToList();
            ordered.AddRange(found);
            pool.RemoveAll(found.Contains);
        }
        if (rest is { } place)
            ordered.InsertRange(place, pool);
        return _orderedItemList = ordered;
    }

    /// <summary>The seasons that were read, the latest first.</summary>
    /// <param name="universeMachineName">Limits the list to one universe; null or empty for all.</param>
    public List<Season> GetLibrarySeasonListBasedOnTimeStamp(string? universeMachineName)
    {
        var read = (_gameList ?? [])
            .Where(game => string.IsNullOrEmpty(universeMachineName) || game.Universe.MachineName == universeMachineName)
            .SelectMany(static game => game.Seasons)
            .Where(static season => season.LastChapterPlayedTimeStamp > 0)
            .OrderByDescending(static season => season.LastChapterPlayedTimeStamp);
        int most = GetJsonSettingMaxCount();
        return [.. most >= 1 ? read.Take(most) : read];
    }

    /// <returns>-1 if there is no limit.</returns>
    public int GetJsonSettingMaxCount() => Parameter("maxcount") is { HasValue: true } limit ? limit.Int ?? 0 : -1;

    public ExclusiveFilterMode GetJSONSettingExclusive() => _jsonSectionParameters["exclusive"].Text switch
    {
        "nonfinished" => ExclusiveFilterMode.NonFinishedOnly,
        "finished" => ExclusiveFilterMode.FinishedOnly,
        _ => ExclusiveFilterMode.All,
    };

    public static bool CanDisplayFromExclusiveFilter(ExclusiveFilterMode mode, Season season) => mode switch
    {
        ExclusiveFilterMode.NonFinishedOnly => season.ProgressionPercent != 1,
        ExclusiveFilterMode.FinishedOnly => season.ProgressionPercent == 1,
        _ => true,
    };

    /// <summary>Creates the card of a season. Returns null if the season isn't released, or isn't to be shown.</summary>
    /// <param name="displayExtras">Whether the card always shows the progress bar, not only while the season is being read.</param>
    public AIOAbstractLibrarySectionItem? CreateItem(Game game, int season, bool displayExtras)
    {
        if (game.ReleasedSeasons.Find(item => item.SeasonIndex == season) is not { IsDisplayableInUI: true } found
            || GetTemplateItem?.Make() is not { } card || card.Get<AIOAbstractLibrarySectionItem>() is not { } item)
        {
            return null;
        }
        GetTransformContent?.Children.Add(card);
        item.SetSeason(found, this, displayExtras);
        card.Active = true;
        return item;
    }

    public void UpdateSizes()
    {
        float height = GetFloatJsonValueOrDefault("item_height", 0);
        if (height > 0)
            _rootLayoutElement?.PreferredHeight = _layoutMode == LayoutMode.Horizontal ? height + (IsHistory ? FrameOfHistory : Frame) : null;
        if (_horizontalTransform is { } strip)
            strip.Owner.Sized(height: height > 0 ? height : AIOAllStoriesItem.Size.Y);
    }

    public void Clear()
    {
        _itemList.DestroyAll();
        foreach (var rest in GetTransformContent?.Children.Skip(1).ToArray() ?? [])
            rest.Destroy();
        RebuildStrip();
    }

    /// <summary>Hides a section that has nothing to show.</summary>
    public void ApplyDisplayableState() => Owner.Active = _isDisplayable;

    /// <summary>Keeps the current size of the strip and disables its layout group, to save layout passes.</summary>
    public void DisableLayoutsForOptimization()
    {
        if (_horizontalLayoutGroup is not { } group || _horizontalLayoutElement is not { } element)
            return;
        var size = group.BlockSize;
        (element.PreferredWidth, element.PreferredHeight) = (size.X, size.Y);
        group.Enabled = false;
    }

    public void LaunchScrollViewOptimization()
    {
        if (_scrollViewOpti == null)
            OnEnterViewport();
        _scrollViewOpti?.Reset();
        _scrollViewOpti?.LaunchProcess();
    }

    public void ShowAllItems()
    {
        foreach (var item in _itemList)
            item.Show();
    }

    public override void Show()
    {
        if (Owner.Active)
            ShowAllItems();
        base.Show();
    }

    public override void OnEnterViewport()
    {
        _canvas?.Enabled = true;
        if (_scrollViewOpti == null || _layoutMode == LayoutMode.Vertical)
        {
            foreach (var item in _itemList)
                item.OnEnterViewport();
        }
        else if (_scrollViewOpti.Launched)
            _scrollViewOpti.RefreshCanvases();
    }

    public override void OnExitViewport()
    {
        _canvas?.Enabled = false;
        foreach (var item in _itemList)
            item.OnExitViewport();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        InitVariables();
        _filters?.OnCurrentFilterChangeEvent += OnFilterChosen;
        WhenDestroyed(() => _filters?.OnCurrentFilterChangeEvent -= OnFilterChosen);
    }

    protected override void OnDestroy()
    {
        _build?.Stop();
        base.OnDestroy();
    }

    /// <summary>Updates the size of the covers, which are smaller in portrait.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        UpdateSizes();
        RebuildStrip();
        foreach (var item in _itemList)
            item.UpdateSize();
        StartRoutine(nameof(FreezeStrip), FreezeStrip());
    }

    /// <summary>Starts a build, which continues while the page is hidden. An earlier one that is still running is stopped.</summary>
    protected void StartBuild(Coroutine build)
    {
        _build?.Stop();
        _build = VantorRoutineHost.Start(build);
    }

    /// <summary>Recreates all cards in the order that is selected.</summary>
    protected async Coroutine MakeItems()
    {
        Clear();
        UpdateSizes();
        await UpdateListBasedOnFilter();
        if (!Alive(this))
            return;
        ApplyDisplayableState();
        DisableLayoutsForOptimization();
    }

    /// <summary>Call when the cards are created: hides the section if there are none, and invokes the callback.</summary>
    protected void Finish(Action? callback)
    {
        _isDisplayable = _itemList.Count > 0;
        callback?.Invoke();
    }

    protected void AddItem(Season season, bool displayExtras)
    {
        if (CreateItem(season.Game, season.SeasonIndex, displayExtras) is not { } item)
            return;
        _itemList.Add(item);
        if (Owner.ActiveInTree)
            item.Show();
    }

    /// <summary>The games sorted by machine name. This is a new list, as the order of the library must not change.</summary>
    protected IEnumerable<Game> GamesByName => (_gameList ?? []).OrderBy(static game => game.MachineName, StringComparer.Ordinal);

    private async Coroutine FreezeStrip()
    {
        await Wait.EndOfFrame;            // the strip has the new margins by then
        DisableLayoutsForOptimization();
        _scrollViewOpti?.Refresh();
    }

    private Json Parameter(string key) => _jsonSectionParameters.HasValue ? AIOToolsSections.GetJSONNodeBasedOnID(key, _jsonSectionParameters) : Json.None;

    private List<string> TextsOf(string key) => [.. Parameter(key).Items.Select(static item => item.AsText()).Distinct()];

    private void RebuildStrip()
    {
        if (_horizontalLayoutGroup is not { } group || _horizontalLayoutElement is not { } element)
            return;
        (element.PreferredWidth, element.PreferredHeight) = (null, null);
        group.Enabled = true;
    }

    /// <summary>Rebuilds the list when the reader has selected another order.</summary>
    private void OnFilterChosen(AIOFilters filters)
    {
        if (!_isOrdering)
            UpdateUI();
    }
}
