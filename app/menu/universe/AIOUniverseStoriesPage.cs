using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a universe has to read: what was read last, then a strip for each of its games.</summary>
internal sealed class AIOUniverseStoriesPage : UI_SelectionWindow
{
    private const float HeadHeight = 520;

    internal AIOVerticalScrollRect? _scrollRect;
    internal AIOUniverseLogo? _universeLogo;
    internal Label? _universeDescription;
    internal Label? _universeTags;
    internal Picture? _backgroundImage;
    internal SceneObject? _contentParent;
    internal ScrollViewVerticalOptiProcessScript? _canvasOptimization;

    private List<AIOAbstractSection> _sectionList = [];
    private Universe? _universe;

    public static SceneObject Template()
    {
        var logo = AIOUniverseLogo.Template(AIOUniverseLogo.LogoType.Long, 0.9f);
        var page = new AIOUniverseStoriesPage
        {
            _universeLogo = logo.Get<AIOUniverseLogo>(),
            _universeDescription = new Label { Style = Look.Body with { MaxLines = 3 } },
            _universeTags = new Label { Style = Look.Note with { Color = Look.Saltlight.Accent } },
            _backgroundImage = new Picture { CatchesPointer = false },
            _contentParent = PageMargins.Column("Sections", isBelowHeader: true),
            _deactivateObjectByDefaultOnHide = false,
        };
        var art = Look.Awaited(page._backgroundImage);
        page._backgroundImage.Owner.Components.Add(new CropToFit(page._backgroundImage) { Side = 1 });
        art.Children.AddRange([new SceneObject("Shade") { Components = { new Shade { Deepest = 1 } } }.Filling(left: -2), Edge(FillSide.Bottom, 0, 0.5f), Edge(FillSide.Top, 0.7f, 1)]);
        art.Rect.AnchorMin = new(0.38f, 0);
        var words = Look.Column("Words", Look.Tight, logo, Look.Words(page._universeDescription, "Description"), Look.Words(page._universeTags, "Tags"));
        words.Get<LayoutGroup>()!.Alignment = new(0, 0.5f);
        words.Filling();
        words.Rect.AnchorMax = new(0.5f, 1);
        var head = new SceneObject("Head")
        {
            Children =
            {
                art,
                new SceneObject("About") { Components = { new PageSides() }, Children = { new SceneObject("Place") { Children = { words } } } }.Filling(),
            },
        }.Sized(height: HeadHeight);
        var list = AIOVerticalScrollRect.Template("List", Look.Column("Content", 0, head, page._contentParent));
        page._scrollRect = list.Get<AIOVerticalScrollRect>();
        page._canvasOptimization = list.Get<ScrollViewVerticalOptiProcessScript>();
        page._canvasOptimization!._parentTr = page._contentParent.Rect;
        return new SceneObject("Stories") { Components = { new Canvas { Enabled = false }, new HitTester(), page }, Children = { list } }.Filling();
    }

    public override void Show()
    {
        AIOUniverseOverview.Instance?.TriggerSubPageChanged(this);
        base.Show();
        ShowAllSections();
    }

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        _canvasOptimization?.Reset();
        RebuildLayoutGroups();
        FillSections();
        _scrollRect?.verticalNormalizedPosition = 1;
        UpdateUI();
    }

    public void FillSections()
    {
        ClearSections();
        if (_universe == null || _contentParent == null)
            return;
        StartRoutine(AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", _universe.GetJSONNodeUniverseBooksSections(), _contentParent,
            _universe.GetJSONNodeUniverseBooksDefinition(), 1,
            sections =>
            {
                _sectionList = sections;
                if (sections.Count <= 1)
                    ShowAllSections();           // the reader sees something at once
            },
            sections =>
            {
                _sectionList = sections;
                OptimizeLayoutGroups();
                _canvasOptimization?.LaunchProcess();
                ShowAllSections();
            }));
    }

    public void ShowAllSections()
    {
        if (_sectionList.Count == 0)
            return;
        foreach (var section in _sectionList)
        {
            if (Alive(section) && section.IsDisplayable)
                section.Show();
        }
        _canvasOptimization?.Refresh();
    }

    public void ClearSections()
    {
        _sectionList = [];
        foreach (var section in _contentParent?.Children.ToArray() ?? [])
            section.Destroy();
    }

    public void UpdateUI()
    {
        if (_universe is not { } universe)
            return;
        _universeLogo?.SetUniverse(universe);
        OnLocalizeEventHandler();
        _universeTags?.Color = universe.TextColor;
        _backgroundImage?.Color = Color.White.WithAlpha(0);
        universe.GetAsyncCollectionHeaderSprite(sprite =>
        {
            if (Alive(this) && universe == _universe)
                _backgroundImage.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
        });
        foreach (var shade in _backgroundImage?.Owner.Parent!.GetBelow<Shade>(inactive: true) ?? [])
            shade.Color = Look.Of(universe.MachineName).Night;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_universe == null)
            return;
        _universeDescription?.Text = _universe.PlainDescription;
        _universeTags?.Text = _universe.DisplayTagsWithComma;
    }

    /// <summary>Where the picture goes over into the page.</summary>
    private static SceneObject Edge(FillSide side, float low, float high)
    {
        var edge = new SceneObject("Edge") { Components = { new Shade { From = side, Deepest = 1 } } }.Filling();
        (edge.Rect.AnchorMin, edge.Rect.AnchorMax) = (new(0, low), new(1, high));
        return edge;
    }
}
