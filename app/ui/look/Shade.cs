using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Darkens one side of a picture, so that text on it is readable.</summary>
internal sealed class Shade : Graphic
{
    private FillSide _from = FillSide.Left;

    public Shade()
    {
        CatchesPointer = false;
        Color = Theme.Palette.Background;
    }

    /// <summary>The dark side, where the text is.</summary>
    public FillSide From
    {
        get => _from;
        set
        {
            _from = value;
            Redraw();
        }
    }

    /// <summary>Alpha at the edge of the dark side; 1 hides the picture there.</summary>
    public float Deepest { get; init; } = 0.86f;

    /// <summary>Paints a single row or column of the gradient and stretches it, because calculating the gradient for each pixel is slow.</summary>
    protected override void Draw(in DrawContext context)
    {
        var canvas = context.Canvas;
        var matrix = canvas.TotalMatrix;
        var area = SpriteDrawer.OnPixels(matrix, new(0, 0, context.Size.X, context.Size.Y));
        var size = From is FillSide.Top or FillSide.Bottom
            ? new SKSizeI(1, PixelsOf(area.Height, matrix.SkewX, matrix.ScaleY))
            : new SKSizeI(PixelsOf(area.Width, matrix.ScaleX, matrix.SkewY), 1);
        using var line = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        using var gradient = Gradient(context);
        using var paint = new SKPaint { Shader = gradient };
        line.Canvas.Scale(size.Width / area.Width, size.Height / area.Height);
        line.Canvas.Translate(-area.Left, -area.Top);
        line.Canvas.DrawPaint(paint);
        using var image = line.Snapshot();
        canvas.DrawImage(image, area, SKSamplingOptions.Default);
    }

    private static int PixelsOf(float length, float across, float down) => Math.Max(1, (int)MathF.Round(length * float.Hypot(across, down)));

    private SKShader Gradient(in DrawContext context)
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
        return SKShader.CreateLinearGradient(
            from, to, [Color.WithAlpha(Deepest * whole), Color.WithAlpha(0.58f * Deepest * whole), Color.WithAlpha(0)],
            [0, 0.33f, 0.58f], SKShaderTileMode.Clamp);
    }
}
