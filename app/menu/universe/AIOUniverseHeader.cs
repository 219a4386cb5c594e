using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The band over a universe's page, in its colour.</summary>
internal sealed class AIOUniverseHeader : AiOAutoResizableHeader
{
    private const float Room = 24;

    internal Picture? _universeColorBar;

    /// <param name="list">Folds it.</param>
    public static SceneObject Template(AIOVerticalScrollRect list)
    {
        var light = new Picture { Sprite = LightFromAbove(), CatchesPointer = false };
        var header = new AIOUniverseHeader { _universeColorBar = light, _scrollRect = list, _threshold = 350 };
        return new SceneObject("Header") { Components = { new HitArea(), new LayoutElement(), header }, Children = { new SceneObject("Colour") { Components = { light } }.Filling(bottom: -Look.Margin) } };
    }

    public void SetUniverse(Universe? universe)
    {
        if (universe == null)
            return;
        _universeColorBar?.Color = universe.MainColor;
    }

    protected override void OnCreate()
    {
        Arrange();
        base.OnCreate();
    }

    /// <summary>The bar above stands on Night when the page is scrolled: no colour is left below it then.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        float open = Math.Clamp(((_layoutElement?.PreferredHeight ?? 0) - _targetHeight.Folded) / Room, 0, 1);
        if (_universeColorBar is { } bar && bar.Color.A != open)
            bar.Color = bar.Color.WithAlpha(open);
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        Arrange();
        SetDragCurveValue(IsFold() ? 0 : 1);
    }

    private static Sprite LightFromAbove() => Shapes.Drawing("light from above", 8, 128, static (canvas, box) =>
    {
        using var paint = new SKPaint { Shader = Shapes.Down(box, (0, Color.White.WithAlpha(0.9f)), (1, Color.White.WithAlpha(0))) };
        canvas.DrawRect(box, paint);
    });

    private void Arrange() => _targetHeight = (AIONavBar.Height, AIONavBar.Height + Room);
}
