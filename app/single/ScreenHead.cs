using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The header of a screen in the single-story app: the screen's name, a button to close it, and a tab for each page.
/// A dark background fades in behind the header when a page is scrolled.
/// </summary>
internal sealed class ScreenHead : Component
{
    /// <summary>The height of the header. The content of the pages begins below it.</summary>
    public const float Height = 256;

    private const float NameTop = 20, NameHeight = 80, CloseSize = 72, TabsTop = 144, ExtrasWidth = 600;

    private readonly BarGround _ground = new() { Color = Theme.Palette.Background.WithAlpha(0) };
    private readonly RoomLight _light = new();
    private readonly TabsWidget _tabs = new();
    private readonly SceneObject _extras = new("Extras") { Components = { new LayoutGroup { Alignment = new(1, 0.5f) } } };
    private readonly SceneObject _tabBar;

    /// <summary>Reserves room for the extras in the line with the name, where they are placed in portrait.</summary>
    private readonly SceneObject _room = new SceneObject("Room").Sized(width: 0);

    public ScreenHead()
    {
        _tabBar = TabLine.Build("PageTabs", _tabs);
        Tabs = _tabBar.Find("Tabs")!;
        _extras.Components.Add(new OrientationLayout(PlaceExtras));
    }

    /// <summary>The parent of the tabs.</summary>
    public SceneObject Tabs { get; }

    /// <summary>Builds the whole screen, which covers the story.</summary>
    /// <param name="close">Called by the close button and by the back key.</param>
    public SceneObject Build(VantorUI screen, SceneObject name, Action close, SceneObject pages, out SceneObject closeButton)
    {
        closeButton = Theme.IconButton("CloseScreen", IconName.Close, close, size: CloseSize);
        name.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        var first = Theme.Row("Name", Theme.CardGap, name, _room, closeButton).Arranged(widths: ChildSize.Fit);
        var head = new SceneObject(nameof(ScreenHead))
        {
            Components = { _ground, this },
            Children = { Band(NameTop, NameHeight, first), Band(TabsTop, Theme.SmallHeight, AIOHorizontalScrollRect.Template("TabStrip", _tabBar)), _extras },
        };
        PlaceAtTop(head.Rect, 0, TabsTop + Theme.SmallHeight + Theme.TinyGap);
        var light = new SceneObject(nameof(RoomLight)) { Components = { _light } };
        PlaceAtTop(light.Rect, 0, RoomLight.Depth);
        screen._registerBackButtonOnShowHide = screen._useCurrentNavigationFrame = true;
        screen.PlaysSounds = true;
        screen.Parameters.SetCustomHideAction(close);
        screen.OnShowEvent += _ =>
            (Progression.Instance.GetCurrentSeason() ?? Progression.Instance.Seasons?[0])?.GetAsyncHeaderSprite(sprite => _light.Source = sprite);
        return Cover.BuildScreen(screen, ZOrder.Screens, Theme.Palette.Background, light, pages, head);
    }

    /// <summary>Adds an object that is only visible while its page is shown.</summary>
    public void AddExtra(VantorUI page, SceneObject extra)
    {
        extra.Active = page.IsShown;
        page.OnShowEvent += _ => extra.Active = true;
        page.OnHideEvent += _ => extra.Active = false;
        _extras.Children.Add(extra);
    }

    protected override void OnFrame()
    {
        float scrolled = _tabs.CurrentButtonSelected?.UIWindow?.CurrentScrollRect?.Scrolled ?? 0;
        _ground.Follow(scrolled);
        _light.Rect.AnchoredPosition = new(0, scrolled);
        _room.Sized(width: OrientationLayout.IsTall ? _extras.Get<LayoutGroup>()!.BlockSize.X : 0);
    }

    private static SceneObject Band(float top, float height, SceneObject content)
    {
        var band = new SceneObject("Band") { Components = { new PageSides() }, Children = { content } };
        PlaceAtTop(band.Rect, top, height);
        return band;
    }

    private static void PlaceAtTop(ScreenRect rect, float top, float height)
    {
        rect.AnchorMin = new(0, 1);
        rect.AnchorMax = new(1);
        rect.Pivot = new(0.5f, 1);
        (rect.SizeDelta, rect.AnchoredPosition) = (new(0, height), new(0, -top));
    }

    /// <summary>Places the extras in the line with the tabs or, in portrait, where the tabs need the whole line, beside the name.</summary>
    private void PlaceExtras(bool isTall)
    {
        var rect = _extras.Rect;
        rect.Anchor = rect.Pivot = new(1);
        rect.SizeDelta = new(ExtrasWidth, Theme.SmallHeight);
        rect.AnchoredPosition = isTall ? new(-Theme.MarginTall - CloseSize - Theme.CardGap, -NameTop - Theme.TinyGap) : new(-Theme.Margin, -TabsTop);
    }
}
