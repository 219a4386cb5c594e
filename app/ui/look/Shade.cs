using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Darkens a picture from the side of the words that stand on it.</summary>
internal sealed class Shade : Graphic
{
    private FillSide _from = FillSide.Left;

    public Shade()
    {
        CatchesPointer = false;
        Color = Look.Here.Night;
    }

    /// <summary>Where the words are.</summary>
    public FillSide From
    {
        get => _from;
        set
        {
            _from = value;
            Redraw();
        }
    }

    /// <summary>At the edge: 1 leaves nothing of the picture there.</summary>
    public float Deepest { get; init; } = 0.86f;

    protected override void Draw(in DrawContext context)
    {
        var (width, height) = (context.Size.X, context.Size.Y);
        var (from, to) = From switch
        {
            FillSide.Right => (new SKPoint(width, 0), new SKPoint(0, 0)),
            FillSide.Bottom => (new SKPoint(0, height), new SKPoint(0, 0)),
            FillSide.Top => (new SKPoint(0, 0), new SKPoint(0, height)),
            _ => (new SKPoint(0, 0), new SKPoint(width, 0)),
        };
        float whole = Color.A * context.Alpha;
        using var shader = SKShader.CreateLinearGradient(
            from, to, [Color.WithAlpha(Deepest * whole), Color.WithAlpha(0.58f * Deepest * whole), Color.WithAlpha(0)], [0, 0.33f, 0.58f], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        context.Canvas.DrawRect(SpriteDrawer.OnPixels(context.Canvas.TotalMatrix, new(0, 0, width, height)), paint);
    }
}
