/*
 * Lays a coloured light, a folding bar and the row of tabs over the pages of a universe. The bar
 * folds with the list given to Template, while the dark ground follows the list of the tab that is
 * open now, found through SeenList. On each frame the ground takes its opacity from the scrolling
 * and the light gets the remainder, so the two replace each other.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The top of a universe's page: light in the universe's colour and, as soon as the page is scrolled, a dark background behind the tabs.</summary>
internal sealed class AIOUniverseHeader : AiOAutoResizableHeader
{
    private const float LightDepth = 400;

    internal readonly Picture _universeColorBar = new() { Sprite = LightFromAbove(), CatchesPointer = false };

    private readonly BarGround _ground = new() { Color = Theme.Saltlight.Background.WithAlpha(0) };

    protected override AIOVerticalScrollRect? SeenList => AIOUniverseOverview.Instance?.CurrentScrollRect;

    /// <param name="list">The list whose scrolling folds the header.</param>
    /// <param name="tabs">The page's tabs, placed below the header.</param>
    public static SceneObject Template(AIOVerticalScrollRect list, SceneObject tabs) =>
        new AIOUniverseHeader { _scrollRect = list, _threshold = 350 }.Build(tabs);

    public void SetUniverse(Universe? universe)
    {
        // Keeps the present opacity, which belongs to OnFrame; only the colour changes with the
        // universe.
        if (universe != null)
            _universeColorBar.Color = universe.MainColor.WithAlpha(_universeColorBar.Color.A);
    }

    protected override void OnCreate()
    {
        // The heights must be set before the base class creates the header with them.
        Arrange();
        base.OnCreate();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Without a visible list the page counts as not scrolled.
        _ground.Follow(SeenList?.Scrolled ?? 0);
        // The two opacities add up to 1: a ground at 0.25 leaves the light at 0.75.
        float light = 1 - _ground.Color.A;
        // Assigns the colour only when the opacity has changed, not on every frame.
        if (_universeColorBar.Color.A != light)
            _universeColorBar.Color = _universeColorBar.Color.WithAlpha(light);
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        // Reads the heights again, then applies the present state to them: 0 keeps a folded header
        // folded, 1 keeps an open one open.
        Arrange();
        SetDragCurveValue(IsFold() ? 0 : 1);
    }

    private static Sprite LightFromAbove() => Shapes.Drawing("light from above", 8, 128, static (canvas, box) =>
    {
        using var paint = new SKPaint { Shader = Shapes.Down(box, (0, Color.White.WithAlpha(0.3f)), (1, Color.White.WithAlpha(0))) };
        canvas.DrawRect(box, paint);
    });

    private SceneObject Build(SceneObject tabs)
    {
        var light = new SceneObject("Colour") { Components = { _universeColorBar } }.AtEdge(Edge.Top, new(0, LightDepth));
        var bar = new SceneObject("Header") { Components = { new HitArea(), new LayoutElement(), this } };
        var column = Theme.Column("Bars", 0, bar,
            new SceneObject("TabBar") { Components = { new PageSides() }, Children = { tabs.Filling() } }.Sized(height: Theme.SmallHeight + Theme.TinyGap));
        column.AtEdge(Edge.Top);
        column.With(new UISizeLayout { _matchHeight = true, _useAnchoredPosition = false, _layout = column.Get<LayoutGroup>() }, _ground);
        return new SceneObject("Above") { Children = { light, column } }.Filling();
    }

    private void Arrange() => _targetHeight = (AIONavBar.Height - Theme.TinyGap, AIONavBar.Height);
}
