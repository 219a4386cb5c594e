/*
 * Builds a scrolling strip of universe tabs and a block of information about the selected one.
 * UpdateUI requests the progression, and its callback replaces the tabs and starts the routine
 * that makes the first choice. A selection raises the event of _tabsWidget; its handler stores
 * _universeSelected, starts the fade of the information and scrolls to the tab. The fade reads
 * _universeSelected only once the block is invisible, so the texts change out of sight. Arrange
 * depends on the orientation and the number of tabs, and therefore also runs after they are
 * created.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>All universes side by side, and a description of the selected one. At first that is one of which the reader hasn't read anything yet.</summary>
internal sealed class AIOUniverseTabsSection : AIOAbstractSection
{
    /// <summary>Selected at first if the reader has read something of each universe.</summary>
    public const string FALLBACK_UNIVERSE_MACHINE_NAME = "saltlight";

    private const double SecondsToChoice = 0.5;
    private const float SecondsOut = 0.3f, SecondsIn = 0.2f;

    internal readonly Template _templateItem = new(AIOUniverseTabItem.Template);
    internal SceneObject _parentContent = null!;
    internal LayoutGroup _easyLayout = null!;
    internal LayoutElement _layoutElement = null!;
    internal readonly TabsWidget _tabsWidget = new() { _deactivateObjectByDefaultOnHide = false };
    internal AIOUniverseLogo? _universeLogo;
    internal readonly Label _universeDescriptionLabel = new() { Style = Theme.Body.InLines(3) };
    internal readonly Label _universeTagsLabel = new() { Style = Theme.Small };
    internal readonly Picture _buttonImage = Theme.Background(Theme.CardCorner, Theme.Saltlight.Main);
    internal readonly CanvasGroup _canvasGroupInfos = new() { Alpha = 0 };
    internal AIOHorizontalScrollRect _horizontalScrollRect = null!;

    /// <summary>Contains the tabs and the description: side by side, or below each other in portrait.</summary>
    internal readonly LayoutGroup _arrangement = new() { Widths = ChildSize.Fit, Alignment = new(0, 0.5f) };

    private readonly List<AIOUniverseTabItem> _itemList = [];
    private Universe? _universeSelected;

    public static SceneObject Template() => new AIOUniverseTabsSection().Build();

    public override void UpdateUI()
    {
        base.UpdateUI();
        // The progression has to be there first, because SelectDefaultUniverse looks for a
        // universe with a percentage of 0.
        GetProgression(_ =>
        {
            // The section can be destroyed before the progression arrives.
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
        // Has to follow the loop, since the width of the strip depends on the number of tabs.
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
        // Nothing is selected at first, and a change of language can already call this; the labels
        // then stay as they are.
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
        WhenDestroyed(() => _tabsWidget.OnButtonSelectEvent -= OnButtonSelectEventHandler);
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    /// <summary>
    /// Applies the texts directly, without a fade, because the universe stays the same.
    /// </summary>
    protected override void OnLocalizeEventHandler() => UpdateUniverseInfosLayout(_universeSelected);

    private SceneObject DiscoverButton()
    {
        // The background has the universe's colour, so an overlay shows that the button is hovered or pressed.
        var (overlay, ring) = (Theme.Background(Theme.CardCorner, Color.Clear), OuterEffect.Ring(Theme.CardCorner));
        var light = Color.White.WithAlpha(0.12f);
        var button = new Button
        {
            Clicked = UI_ClickOnDiscoverButton,
            Target = overlay,
            Colors = new(Color.White.WithAlpha(0), light, Color.Black.WithAlpha(0.14f), light, Color.Clear, Theme.PointerTime),
        };
        // The ring marks a selection made by keys; one made with the pointer doesn't show it.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return new SceneObject("Discover")
        {
            Components =
            {
                _buttonImage, overlay, ring, button, new LayoutElement { MinHeight = Theme.ButtonHeight, FlexibleWidth = 0 },
                new LayoutGroup { Padding = new(Theme.GroupGap, 0), Alignment = new(0.5f) },
            },
            Children = { Theme.Text("", Theme.ButtonWords).Localized("AIO_DISCOVER") },
        };
    }

    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        _arrangement.Flow = isWide ? Flow.Row : Flow.Column;
        _arrangement.Spacing = isWide ? Theme.SectionGap : Theme.GroupGap;
        // With two tabs, seen is 2 and the strip holds exactly both and the gap between them. With
        // five it is 2.4, so part of the third is visible.
        float seen = Math.Min(_itemList.Count, 2.4f);         // a partly visible third one shows that the tabs can be scrolled
        // Each tab counts with one gap, and the gap after the last is subtracted: two tabs of 404
        // give 808 plus one gap. In portrait, null removes the fixed width and the strip takes the
        // available one.
        _layoutElement.PreferredWidth = isWide ? seen * (AIOUniverseTabItem.Width + Theme.CardGap) - Theme.CardGap : null;
        // Equal to the preferred width, so the description beside the strip can't squeeze it.
        _layoutElement.MinWidth = _layoutElement.PreferredWidth;
        _layoutElement.FlexibleWidth = isWide ? 0 : 1;
    }

    private void OnButtonSelectEventHandler(TabButton button)
    {
        // The cast requires each tab in the widget to be an AIOUniverseTabItem, which is what
        // CreateButton makes.
        var universe = ((AIOUniverseTabItem)button).Universe;
        // Rebuilt tabs can lead to the same choice again; the information is then already right
        // and needs neither a fade nor scrolling.
        if (universe == _universeSelected)
            return;
        // Must be set before the routine starts, which reads this field instead of getting the
        // universe as an argument.
        _universeSelected = universe;
        StartRoutine(nameof(UpdateUniverseLayoutRoutine), UpdateUniverseLayoutRoutine(_canvasGroupInfos));
        _horizontalScrollRect.AutoScrollToX(button.Rect, center: true, speedFactor: 3, resetPositionBeforeScroll: false, leftOffset: 0);
    }

    private async Coroutine SelectDefaultUniverse()
    {
        await Wait.Seconds(SecondsToChoice);
        // Find returns the first match: percentages of 40, 0 and 0 select the second universe.
        // With 40 and 10 there is none, and the fallback name is used.
        var unknown = GetReleasedUniverseForThisSection().Find(static universe => universe.ProgressionPercent == 0);
        _tabsWidget.SelectButton(unknown?.MachineName ?? FALLBACK_UNIVERSE_MACHINE_NAME);
    }

    private async Coroutine UpdateUniverseLayoutRoutine(CanvasGroup infos)
    {
        var curve = CubicBezierCurve.EaseInOut;
        // A fade that begins while the block is half visible continues from there, without a jump
        // to full opacity.
        float start = infos.Alpha;
        // The time is a fraction of the duration: a frame of 0.03 seconds adds 0.1 here, as the
        // fade lasts 0.3 seconds.
        for (float time = 0; time < 1; time += Host.FrameLength / SecondsOut)
        {
            infos.Alpha = float.Lerp(start, 0, curve.GetPoint(time).Y);
            await Wait.Frame;
        }
        // The loop ends without drawing the state at 1, so the final value is set explicitly. The
        // same applies after fading in.
        infos.Alpha = 0;
        // Reads the field now, so a selection made during the fade-out is the one that is shown.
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
        var tabs = _parentContent = Theme.Row("Universes", Theme.CardGap);
        _easyLayout = tabs.Get<LayoutGroup>()!;
        _easyLayout.Padding = new(Theme.CardGap, Theme.CardGap, Theme.CardGap, Theme.SectionGap);    // room for the glow below the selected one
        // The negative margins cancel the padding above: the tabs keep their place, while the
        // mask's area grows enough not to cut off the glow.
        var strip = AIOHorizontalScrollRect.Template("Strip", tabs).Filling(-Theme.CardGap, -Theme.CardGap, -Theme.CardGap, -Theme.SectionGap).With(new Mask());
        _horizontalScrollRect = strip.Get<AIOHorizontalScrollRect>()!;
        var window = new SceneObject("Tabs") { Components = { _tabsWidget }, Children = { strip } }.Sized(height: AIOUniverseTabItem.Height);
        // Arrange sets the widths of this element later; the height stays as given here.
        _layoutElement = window.Get<LayoutElement>()!;
        // With a preferred width of 0, the words take the width that the row gives them instead of
        // asking for that of their unwrapped text.
        var words = Theme.Column("Words", Theme.SmallGap, Theme.Text(_universeDescriptionLabel, "Description"), Theme.Text(_universeTagsLabel, "Tags"))
            .With(new LayoutElement { PreferredWidth = 0 });
        var infos = Theme.Row("Infos", Theme.GroupGap, words, DiscoverButton()).Arranged(widths: ChildSize.Fit)
            .With(_canvasGroupInfos, new LayoutElement { PreferredWidth = 0 });
        return PageMargins.Section("Universes", this, null, new SceneObject("Content") { Components = { _arrangement }, Children = { window, infos } });
    }
}
