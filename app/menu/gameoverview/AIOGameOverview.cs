using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of a season: a button to continue the story, the chapters, and the bonus stories.</summary>
internal sealed class AIOGameOverview : AIOOverview, IShopModelUpdateListener, ISingleton<AIOGameOverview>
{
    /// <summary>Delay before the requested part is selected, so that the page is complete by then.</summary>
    private const double SecondsToSubPage = 1;

    private const double SecondsToHideTabs = 0.5;

    internal required AIOGameHeader _header;

    /// <summary>The tab of the chapters.</summary>
    internal required TabButton _defaultTab;

    /// <summary>Contains the parts of the page. Their names are the keys by which they are selected.</summary>
    internal required SceneObject _pagesContainer;

    private readonly OrderedDictionary<string, AIOGameOverviewSubPage> _pages = [];
    private Season? _season;

    public static AIOGameOverview? Instance => Services.Find<AIOGameOverview>();

    public AIOGameHeader Header => _header;

    public static SceneObject Template()
    {
        var (chapters, stories) = (AIOGameOverviewChaptersPage.Template(), AIOGameOverviewVelamyPage.Template());
        var header = AIOGameHeader.Template(chapters.Get<AIOGameOverviewSubPage>()!, stories.Get<AIOGameOverviewSubPage>()!);
        var container = new SceneObject("Pages") { Components = { new LayoutElement { PreferredHeight = 0 } }, Children = { chapters, stories } };
        var head = header.Get<AIOGameHeader>()!;
        var column = new SceneObject("Column")
        {
            Components = { new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit, Heights = ChildSize.Fit } },
            Children = { header, head._tabBar, container },
        }.Filling();
        var overview = new AIOGameOverview { _header = head, _defaultTab = head._chaptersTabButton, _pagesContainer = container };
        return Build(overview, nameof(AIOGameOverview), column);
    }

    /// <param name="part">"chapters" or "vly". Null for the one that was open last or, if the page has to be rebuilt, the chapters.</param>
    public static UIParameters For(Season season, string? part = null) => new() { ["season"] = season, ["page"] = part };

    /// <param name="parameters">
    /// "season"; "navFrame": the page appears only if that is still the current frame when it is built; "page" (optional): "chapters" or "vly";
    /// "reload" (optional): true to rebuild the page in any case.
    /// </param>
    public override void Show(UIParameters? parameters)
    {
        if (parameters?.GetData<Season>("season") is not { } season)
        {
            Log.Error("No season to show", $"{parameters}");
            return;
        }
        _needReload |= parameters.GetData<bool>("reload");
        TrackNavigationEvent("Library", "Game overview", season.MachineName);
        if (season != _season)
        {
            _season = season;
            _needReload = true;
        }
        else if (IsShown)
        {
            if (parameters.GetData<string>("page") is { Length: > 0 } page && !IsSelectedPage(page))
                SelectPage(page);
            return;
        }
        StopRoutine(nameof(HideTabs));           // otherwise the tabs may be hidden while the page is built, and then none of them could be selected
        _header.OnParentShow();
        NavigationService.Instance.CurrentFrame?.RemoveHistory(this, _uiParameters);
        base.Show(parameters);
    }

    public override void Hide()
    {
        if (IsShown)
            TrackingSpooler.Instance.TrackIVAd("season", nameof(AIOGameOverview));
        NavigationService.Instance.RemoveHistory(this, _uiParameters);
        base.Hide();
        StartRoutine(nameof(HideTabs), HideTabs());
    }

    public bool IsSelectedPage(string pageName) => _pages.TryGetValue(pageName, out var page) && page.IsSelected;

    public void SelectPage(string pageName)
    {
        if (_pages.TryGetValue(pageName, out var page))
            page.Select();
    }

    public async Coroutine SetSeason(Season season)
    {
        _season = season;
        Paint(Theme.Of(season.Game.Universe.MachineName));
        SetHeaderSeason();
        foreach (var page in _pages.Values)
        {
            page.SetSeason(season, this);
            await Wait.Frame;
        }
        CheckChildrenComponentsReferences();
    }

    public void SetHeaderSeason() => _header.SetSeason(_season);

    public void ResetScrollViewPosition()
    {
        foreach (var page in _pages.Values)
            page.ResetScrollViewPosition();
    }

    public void ResetToDefaultTab()
    {
        if (!_defaultTab.IsSelected)
            _defaultTab.Select(displayWindow: true);
    }

    public override void Renew()
    {
        async Coroutine Rebuild()
        {
            await SetSeason(_season!);
            _needReload = false;
        }
        if (IsShown && _needReload && _season != null)
            StartRoutine(nameof(Renew), Rebuild());
    }

    /// <summary>The prices have changed, so the next Show has to rebuild the lists.</summary>
    public void OnShopModelUpdate() => _needReload = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var page in _pagesContainer.Children)
            _pages.Add(page.Name, page.Get<AIOGameOverviewSubPage>()!);
        Bank.RegisterToShopUpdateEvent(this);
        _header.OnParentHide();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Bank.UnRegisterToShopUpdateEvent(this);
    }

    protected override async Coroutine ShowDelayed()
    {
        ResetScrollViewPosition();
        _header.SetDragCurveValue(1);
        if (_needReload && _season != null)
        {
            ResetToDefaultTab();
            await SetSeason(_season);
        }
        if (Parameters.GetData<string>("page") is { Length: > 0 } page)
        {
            await Wait.Seconds(SecondsToSubPage);
            SelectPage(page);
        }
        await Wait.Frame;
        Appear();
        _needReload = false;
    }

    private async Coroutine HideTabs()
    {
        await Wait.Seconds(SecondsToHideTabs);
        if (!IsShown)
            _header.OnParentHide();
    }
}
