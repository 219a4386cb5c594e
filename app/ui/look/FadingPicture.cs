using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>A picture that fades to transparent towards one of its sides, or towards two opposite ones.</summary>
internal sealed class FadingPicture : Picture
{
    private FillSide _to = FillSide.Right;

    /// <summary>The side at which the picture is fully transparent.</summary>
    public FillSide To
    {
        get => _to;
        set
        {
            _to = value;
            Redraw();
        }
    }

    /// <summary>The part of the picture's width or height over which it fades.</summary>
    public float Share { get; init; } = 0.3f;

    /// <summary>Whether the picture fades towards the opposite side, too.</summary>
    public bool IsFromBothSides { get; init; }

    protected override bool IsOpaque => false;

    protected override void Draw(in DrawContext context)
    {
        var (width, height) = (context.Size.X, context.Size.Y);
        var (from, to) = To switch
        {
            FillSide.Left => (new SKPoint(width, 0), default(SKPoint)),
            FillSide.Top => (new SKPoint(0, height), default(SKPoint)),
            FillSide.Bottom => (default(SKPoint), new SKPoint(0, height)),
            _ => (default(SKPoint), new SKPoint(width, 0)),
        };
        var box = new SKRect(0, 0, width, height);
        var (whole, none) = (SKColors.White, SKColors.Transparent);
        using var shader = SKShader.CreateLinearGradient(from, to,
            [IsFromBothSides ? none : whole, whole, whole, none], [0, IsFromBothSides ? Share : 0, 1 - Share, 1], SKShaderTileMode.Clamp);
        using var fade = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
        context.Canvas.SaveLayer(box, null);
        base.Draw(context);
        context.Canvas.DrawPaint(fade);          // DrawRect would leave a visible line where the rectangle ends within a pixel
        context.Canvas.Restore();
    }
}
