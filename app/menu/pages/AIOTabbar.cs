using Corvelle.Engine;

namespace Corvelle;

/// <summary>The five tabs of the menus: in the upper bar, or at the bottom of a portrait window.</summary>
internal sealed class AIOTabbar : TabsWidget, IWheel, ISingleton<AIOTabbar>
{
    private const float TallHeight = 176;

    internal required SceneObject _bar;
    internal required SceneObject _tabs;
    internal TabLine _line = null!;
    internal required BarGround _ground;

    public static AIOTabbar? Instance => Services.Find<AIOTabbar>();

    /// <summary>The height that the tabs cover at the bottom of a page.</summary>
    public static float RoomBelow => SafeArea.IsLandscape ? 0 : TallHeight;

    public static SceneObject Template(params SceneObject[] tabs)
    {
        var row = Theme.Row("Tabs", 0, tabs).Filling().Arranged(widths: ChildSize.Fit, heights: ChildSize.Fit);
        var ground = new BarGround { IsBelow = true };
        var bar = new SceneObject("Bar") { Children = { new SceneObject("Ground") { Components = { ground } }.Filling(-Theme.Margin, -Theme.Margin), row } };
        var tabbar = new AIOTabbar { _bar = bar, _tabs = row, _ground = ground };
        tabbar._line = TabLine.Under(tabbar);
        bar.Components.Add(tabbar._line);
        bar.Children.Add(tabbar._line.Line);
        return new SceneObject(nameof(AIOTabbar))
        {
            Components = { new Canvas { Order = ZOrder.Bars, OverridesOrder = true }, new HitTester(), tabbar },
            Children = { bar },
        }.Filling();
    }

    public void ShowShop() => SelectButton("aio_shop");

    public void ShowLibrary() => SelectButton("aio_library");

    public void ShowCollection() => SelectButton("aio_collection");

    public void ShowEvents() => SelectButton("aio_events");

    public void ShowRewards() => SelectButton("aio_rewards");

    /// <summary>Scrolls the current page when the wheel is turned over the tabs.</summary>
    public void OnWheel(PointerEvent e) => (NavigationService.Instance.CurrentUI as UI_SelectionWindow)?.CurrentScrollRect?.OnWheel(e);

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnFirstFrame()
    {
        NavigationService.Instance.OnNavigationFrameChanged += ShowChosen;
        WhenDestroyed(() => NavigationService.Instance.OnNavigationFrameChanged -= ShowChosen);
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    /// <summary>Marks no tab while the settings are open, because they don't belong to one.</summary>
    private void ShowChosen(NavigationFrame frame)
    {
        bool isSeen = frame.Name != NavigationService.SETTINGS_FRAME;
        _line.Line.Active = isSeen && Marked != null;
        Marked?._face?.IsChosen = isSeen;
    }

    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        var place = _bar.Rect;
        if (isWide)
        {
            place.Anchor = place.Pivot = new(0.5f, 1);
            place.SizeDelta = new(1160, AIONavBar.Height);
        }
        else
        {
            place.AnchorMin = default;
            place.AnchorMax = new(1, 0);
            place.Pivot = new(0.5f, 0);
            place.SizeDelta = new(-Theme.MarginTall, TallHeight);
        }
        place.AnchoredPosition = default;
        _ground.Enabled = !isWide;
        foreach (var tab in _tabs.Children)
        {
            tab.Arranged(flow: isWide ? Flow.Row : Flow.Column, spacing: isWide ? 12 : Theme.TinyGap);
            // In landscape a long name gets more width; in portrait all tabs have the same width.
            tab.Get<LayoutElement>()!.PreferredWidth = isWide ? null : 0;
            tab.GetBelow<Icon>().First().Size = isWide ? 40 : 52;
            tab.GetBelow<Label>().First().MaxSize = isWide ? 30 : 28;
        }
        _line.Length = isWide ? 120 : 88;
        _line.Line.Rect.AnchoredPosition = _line.Line.Rect.AnchoredPosition with { Y = isWide ? 14 : TallHeight - 20 };
    }
}
