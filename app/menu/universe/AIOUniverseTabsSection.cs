using Corvelle.Engine;

namespace Corvelle;

/// <summary>All universes side by side, and a few words about the chosen one. At first that is one which the reader doesn't know yet.</summary>
internal sealed class AIOUniverseTabsSection : AIOAbstractSection
{
    /// <summary>Chosen when all are known.</summary>
    public const string FALLBACK_UNIVERSE_MACHINE_NAME = "saltlight";

    private const double SecondsToChoice = 0.5;
    private const float SecondsOut = 0.3f, SecondsIn = 0.2f;

    internal readonly Template _templateItem = new(AIOUniverseTabItem.Template);
    internal SceneObject _parentContent = null!;
    internal LayoutGroup _easyLayout = null!;
    internal LayoutElement _layoutElement = null!;
    internal readonly TabsWidget _tabsWidget = new() { _deactivateObjectByDefaultOnHide = false };
    internal AIOUniverseLogo? _universeLogo;
    internal readonly Label _universeDescriptionLabel = new() { Style = Look.Body.InLines(3) };
    internal readonly Label _universeTagsLabel = new() { Style = Look.Small };
    internal readonly Picture _buttonImage = Look.Ground(Look.CardCorner, Look.Saltlight.Main);
    internal readonly CanvasGroup _canvasGroupInfos = new() { Alpha = 0 };
    internal AIOHorizontalScrollRect _horizontalScrollRect = null!;

    /// <summary>Tabs and words: side by side, or one below the other in a tall window.</summary>
    internal readonly LayoutGroup _arrangement = new() { Widths = ChildSize.Fit, Alignment = new(0, 0.5f) };

    private readonly List<AIOUniverseTabItem> _itemList = [];
    private Universe? _universeSelected;

    public static SceneObject Template() => new AIOUniverseTabsSection().Build();

    public override void UpdateUI()
    {
        base.UpdateUI();
        GetProgression(_ =>
        {
            if (!Alive(this))
                return;
            Clear();
            CreateTabs();
            StartRoutine(nameof(SelectDefaultUniverse), SelectDefaultUniverse());
            TriggerProcessScripts();
        });
    }

    public void Clear() => _itemList.DestroyAll();

    public void CreateTabs()
    {
        foreach (var universe in GetReleasedUniverseForThisSection())
            _itemList.Add(CreateButton(universe));
        Arrange();
    }

    public AIOUniverseTabItem CreateButton(Universe universe)
    {
        var item = _templateItem.MakeIn<AIOUniverseTabItem>(_parentContent);
        item.SetUniverse(universe);
        return item;
    }

    public List<Universe> GetReleasedUniverseForThisSection() => AIOToolsSections.GetReleasedUniverses(_jsonSectionParameters);

    public void UpdateUniverseInfosLayout(Universe? universe)
    {
        if (universe == null)
            return;
        _universeLogo?.SetUniverse(universe);
        _universeDescriptionLabel.Text = universe.PlainDescription;
        _universeTagsLabel.Text = universe.DisplayTagsWithComma;
        _universeTagsLabel.Color = universe.TextColor;
        _buttonImage.Color = universe.MainColor;
    }

    public void UI_ClickOnDiscoverButton()
    {
        if (_universeSelected != null)
            AIOUniverseOverview.Instance?.Open(AIOUniverseOverview.For(_universeSelected));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _tabsWidget.OnButtonSelectEvent += OnButtonSelectEventHandler;
        WhenGone(() => _tabsWidget.OnButtonSelectEvent -= OnButtonSelectEventHandler);
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    protected override void OnLocalizeEventHandler() => UpdateUniverseInfosLayout(_universeSelected);

    private SceneObject DiscoverButton()
    {
        // The ground has the universe's colour; what lies over it shows the pointer.
        var (veil, ring) = (Look.Ground(Look.CardCorner, Color.Clear), Surround.Ring(Look.CardCorner));
        var light = Color.White.WithAlpha(0.12f);
        var button = new Button
        {
            Clicked = UI_ClickOnDiscoverButton,
            Target = veil,
            Colors = new(Color.White.WithAlpha(0), light, Color.Black.WithAlpha(0.14f), light, Color.Clear, Look.PointerTime),
        };
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return new SceneObject("Discover")
        {
            Components =
            {
                _buttonImage, veil, ring, button, new LayoutElement { MinHeight = Look.ButtonHeight, FlexibleWidth = 0 },
                new LayoutGroup { Padding = new(Look.Groups, 0), Alignment = new(0.5f) },
            },
            Children = { Look.Text("", Look.ButtonWords).Saying("AIO_DISCOVER") },
        };
    }

    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        _arrangement.Flow = isWide ? Flow.Row : Flow.Column;
        _arrangement.Spacing = isWide ? Look.Sections : Look.Groups;
        float seen = Math.Min(_itemList.Count, 2.4f);         // the part of a third says that they scroll
        _layoutElement.PreferredWidth = isWide ? seen * (AIOUniverseTabItem.Width + Look.Between) - Look.Between : null;
        _layoutElement.MinWidth = _layoutElement.PreferredWidth;
        _layoutElement.FlexibleWidth = isWide ? 0 : 1;
    }

    private void OnButtonSelectEventHandler(TabButton button)
    {
        var universe = ((AIOUniverseTabItem)button).Universe;
        if (universe == _universeSelected)
            return;
        _universeSelected = universe;
        StartRoutine(nameof(UpdateUniverseLayoutRoutine), UpdateUniverseLayoutRoutine(_canvasGroupInfos));
        _horizontalScrollRect.AutoScrollToX(button.Rect, center: true, speedFactor: 3, resetPositionBeforeScroll: false, leftOffset: 0);
    }

    private async Steps SelectDefaultUniverse()
    {
        await Wait.Seconds(SecondsToChoice);
        var unknown = GetReleasedUniverseForThisSection().Find(static universe => universe.ProgressionPercent == 0);
        _tabsWidget.SelectButton(unknown?.MachineName ?? FALLBACK_UNIVERSE_MACHINE_NAME);
    }

    private async Steps UpdateUniverseLayoutRoutine(CanvasGroup infos)
    {
        var curve = CubicBezierCurve.EaseInOut;
        float start = infos.Alpha;
        for (float time = 0; time < 1; time += Host.FrameLength / SecondsOut)
        {
            infos.Alpha = float.Lerp(start, 0, curve.GetPoint(time).Y);
            await Wait.Frame;
        }
        infos.Alpha = 0;
        UpdateUniverseInfosLayout(_universeSelected);
        for (float time = 0; time < 1; time += Host.FrameLength / SecondsIn)
        {
            infos.Alpha = curve.GetPoint(time).Y;
            await Wait.Frame;
        }
        infos.Alpha = 1;
    }

    private SceneObject Build()
    {
        var tabs = _parentContent = Look.Row("Universes", Look.Between);
        _easyLayout = tabs.Get<LayoutGroup>()!;
        _easyLayout.Padding = new(Look.Between, Look.Between, Look.Between, Look.Sections);      // room for the light of the chosen one
        var strip = AIOHorizontalScrollRect.Template("Strip", tabs).Filling(-Look.Between, -Look.Between, -Look.Between, -Look.Sections).With(new Mask());
        _horizontalScrollRect = strip.Get<AIOHorizontalScrollRect>()!;
        var window = new SceneObject("Tabs") { Components = { _tabsWidget }, Children = { strip } }.Sized(height: AIOUniverseTabItem.Height);
        _layoutElement = window.Get<LayoutElement>()!;
        var words = Look.Column("Words", Look.Tight, Look.Words(_universeDescriptionLabel, "Description"), Look.Words(_universeTagsLabel, "Tags"))
            .With(new LayoutElement { PreferredWidth = 0 });
        var infos = Look.Row("Infos", Look.Groups, words, DiscoverButton()).Arranged(widths: ChildSize.Fit).With(_canvasGroupInfos, new LayoutElement { PreferredWidth = 0 });
        return PageMargins.Section("Universes", this, null, new SceneObject("Content") { Components = { _arrangement }, Children = { window, infos } });
    }
}
