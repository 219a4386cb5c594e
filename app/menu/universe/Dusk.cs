using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Fades a picture at the top of a page into the background: at its lower edge, and at its upper edge behind the menu's bar.</summary>
internal sealed class Dusk : Graphic
{
    private const float UnderBar = 0.9f;

    private float _top;
    private (float Start, float End) _foot = (500, 860);

    /// <summary>Where the upper fade ends. In portrait it is longer, because nothing else darkens the picture behind the page's tabs.</summary>
    private static float BarEnd => SafeArea.IsLandscape ? 176 : 360;

    public Dusk()
    {
        CatchesPointer = false;
        Color = Theme.Saltlight.Background;
    }

    /// <summary>Positions the fades. All values are distances from the upper edge.</summary>
    /// <param name="top">Where the picture begins.</param>
    /// <param name="foot">Where the picture begins to fade, and where it has disappeared.</param>
    public void Fit(float top, (float Start, float End) foot)
    {
        (_top, _foot) = (top, foot);
        Redraw();
    }

    protected override void Draw(in DrawContext context)
    {
        float height = context.Size.Y, whole = Color.A * context.Alpha, above = _top > 0 ? 1 : UnderBar;
        SKColor At(float alpha) => Color.WithAlpha(alpha * whole);
        using var shader = SKShader.CreateLinearGradient(default, new(0, height), [At(above), At(0), At(0), At(0.6f), At(1)],
            [_top / height, BarEnd / height, _foot.Start / height, (_foot.Start + _foot.End) / 2 / height, _foot.End / height], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        context.Canvas.DrawRect(0, 0, context.Size.X, height, paint);
    }
}
