using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The window with a page for each tool. It is beside or below the stage, so that the effect of a tool stays visible.</summary>
internal sealed class DebugWindow : VantorUI
{
    private const float Width = 1160, TabsWidth = 300;

    private readonly TabsWidget _tabs = new() { _deactivateObjectByDefaultOnHide = false };

    public DebugWindow()
    {
        _registerBackButtonOnShowHide = _useCurrentNavigationFrame = true;
        _deactivateObjectByDefaultOnHide = false;
    }

    /// <summary>Opens the window with the page that was open last.</summary>
    public override void Show()
    {
        base.Show();
        var tab = _tabs.CurrentButtonSelected ?? _tabs.Owner.GetBelow<TabButton>().First();
        tab.Select(displayWindow: true);
        if (Selection.IsByKeys)
            Selection.Current = tab.Owner;
    }

    /// <summary>Hides the current page as well, so that it isn't updated any more.</summary>
    public override void Hide()
    {
        _tabs.CurrentButtonSelected?.UIWindow?.Hide();
        base.Hide();
    }

    public SceneObject Build((string Name, UI_SelectionWindow Page, SceneObject Content)[] pages, Action close)
    {
        var line = TabLine.Under(_tabs);
        line.IsColumn = true;
        var names = Theme.Column("Names", Theme.TinyGap, [.. pages.Select(static page => Tab(page.Name, page.Page))]);
        var tabs = new SceneObject("Tabs") { Components = { _tabs, line }, Children = { names.Filling(), line.Line } };
        var room = new SceneObject("Pages").Filling(left: Theme.GroupGap + TabsWidth + Theme.GroupGap, right: Theme.GroupGap, top: 136, bottom: Theme.GroupGap);
        room.Children.AddRange(pages.Select(static page => page.Page.Around(page.Name, page.Content.Filling())));
        var button = Theme.IconButton("CloseDebugMenu", IconName.Close, close, ButtonKind.Words)
            .FromPoint(new(1), new(72), new(-Theme.CardGap, -Theme.CardGap));
        var panel = new SceneObject("Panel")
        {
            Components = { OuterEffect.Shadow(Theme.PanelCorner), Theme.PanelBackground() },
            Children =
            {
                Theme.Text("Debug menu", Theme.SectionTitle).At(Theme.GroupGap, 36, 600, 52), button,
                tabs.At(Theme.GroupGap, 136, TabsWidth, 1000), room,
            },
        };
        panel.Components.Add(new OrientationLayout(isTall => Place(panel.Rect, isTall, Width)));
        return AddFadingTo(new SceneObject(nameof(DebugWindow)) { Children = { panel } }).Filling();
    }

    private static SceneObject Tab(string name, UI_SelectionWindow page) =>
        DebugParts.Tab(name, new TabButton { _id = name, _windowToDisplay = page, _canSelectOnStart = false }).Arranged(alignment: new(0, 0.5f));

    /// <summary>Places a panel beside the stage, or below it in a portrait window.</summary>
    internal static void Place(ScreenRect rect, bool isTall, float width)
    {
        (rect.AnchorMin, rect.AnchorMax) = isTall ? (Vector2.Zero, new Vector2(1, ReadingPlace.Page)) : (Vector2.UnitX, Vector2.One);
        rect.Pivot = new(1, 0);
        rect.SizeDelta = new(isTall ? -2 * Theme.SmallGap : width, -2 * Theme.SmallGap);
        rect.AnchoredPosition = new(-Theme.SmallGap, Theme.SmallGap);
    }
}
