using Corvelle.Engine;

namespace Corvelle;

/// <summary>The tabs of a page, below the upper bar. A dark background fades in behind them when the page is scrolled.</summary>
internal sealed class PageTabs : VantorComponent
{
    private readonly BarGround _ground = new() { Color = Theme.Saltlight.Background.WithAlpha(0) };
    private AIOAbstractPage? _page;

    /// <param name="tabs">Made by <see cref="TabLine.Build"/>.</param>
    public static SceneObject Template(SceneObject tabs)
    {
        var bar = new PageTabs();
        return new SceneObject(nameof(PageTabs)) { Components = { bar._ground, bar }, Children = { tabs } };
    }

    protected override void OnCreate()
    {
        _page = Owner.GetAbove<AIOAbstractPage>();
        OnAccessibilityChangeEventHandler();
    }

    protected override void OnFrame() => _ground.Follow(_page?.CurrentScrollRect?.Scrolled ?? 0);

    protected override void OnAccessibilityChangeEventHandler()
    {
        float top = AIONavBar.Height + Theme.TinyGap;
        Owner.AtEdge(Edge.Top, new(0, top + Theme.SmallHeight + Theme.TinyGap));
        Owner.Children[0].Filling(PageMargins.Side, PageMargins.Side, top, Theme.TinyGap);
    }
}
