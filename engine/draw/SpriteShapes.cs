using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Cuts a sprite into the pieces that its shape asks for and draws them.</summary>
internal static class SpriteShapes
{
    private static readonly SKColorFilter _grey = SKColorFilter.CreateColorMatrix(
    [
        0.21f, 0.72f, 0.07f, 0, 0,
        0.21f, 0.72f, 0.07f, 0, 0,
        0.21f, 0.72f, 0.07f, 0, 0,
        0, 0, 0, 1, 0,
    ]);

    public static SKPaint PaintFor(in SpriteLook look, float alpha)
    {
        var paint = new SKPaint { ColorF = Color.White.WithAlpha(look.Color.A * alpha) };
        if (look.IsLight)
            paint.BlendMode = SKBlendMode.Plus;
        var tint = look.Color.WithAlpha(1);
        paint.ColorFilter = (tint == Color.White, look.IsGrey) switch
        {
            (true, false) => null,
            (true, true) => _grey,
            (false, false) => SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate),
            (false, true) => SKColorFilter.CreateCompose(SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate), _grey),
        };
        return paint;
    }

    /// <param name="box">Units of the canvas, y downwards.</param>
    public static void Draw(SKCanvas canvas, SKImage image, Sprite sprite, SKRect box, in SpriteLook look, SKSamplingOptions sampling, SKPaint paint)
    {
        var area = sprite.Area;
        var source = SKRect.Create(area.X, image.Height - area.Y - area.Height, area.Width, area.Height);
        switch (look.Shape)
        {
            case SpriteShape.Sliced when sprite.Borders != default:
                DrawSliced(canvas, image, source, sprite.Borders, box, look.Scale, sampling, paint);
                break;
            case SpriteShape.Tiled:
                DrawTiled(canvas, image, source, box, look.Scale, sampling, paint);
                break;
            case SpriteShape.Filled:
                canvas.Save();
                canvas.ClipRect(Filled(box, look));
                canvas.DrawImage(image, source, box, sampling, paint);
                canvas.Restore();
                break;
            default:
                canvas.DrawImage(image, source, box, sampling, paint);
                break;
        }
    }

    /// <summary>The part of the box that a filled sprite takes.</summary>
    public static SKRect Filled(SKRect box, in SpriteLook look)
    {
        float fill = Math.Clamp(look.Fill, 0, 1);
        return look.From switch
        {
            FillSide.Right => box with { Left = box.Right - box.Width * fill },
            FillSide.Bottom => box with { Top = box.Bottom - box.Height * fill },
            FillSide.Top => box with { Bottom = box.Top + box.Height * fill },
            _ => box with { Right = box.Left + box.Width * fill },
        };
    }

    private static void DrawSliced(
        SKCanvas canvas, SKImage image, SKRect source, Borders borders, SKRect box, float scale, SKSamplingOptions sampling, SKPaint paint)
    {
        // A box smaller than its borders squeezes them.
        float across = Math.Min(scale, box.Width / Math.Max(borders.Left + borders.Right, 0.001f));
        float down = Math.Min(scale, box.Height / Math.Max(borders.Top + borders.Bottom, 0.001f));
        Span<float> fromX = [source.Left, source.Left + borders.Left, source.Right - borders.Right, source.Right];
        Span<float> fromY = [source.Top, source.Top + borders.Top, source.Bottom - borders.Bottom, source.Bottom];
        Span<float> toX = [box.Left, box.Left + borders.Left * across, box.Right - borders.Right * across, box.Right];
        Span<float> toY = [box.Top, box.Top + borders.Top * down, box.Bottom - borders.Bottom * down, box.Bottom];
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
            {
                var from = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var to = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                if (!from.IsEmpty && !to.IsEmpty)
                    canvas.DrawImage(image, from, to, sampling, paint);
            }
        }
    }

    private static void DrawTiled(SKCanvas canvas, SKImage image, SKRect source, SKRect box, float scale, SKSamplingOptions sampling, SKPaint paint)
    {
        float width = source.Width * scale, height = source.Height * scale;
        if (width < 1 || height < 1)
            return;
        canvas.Save();
        canvas.ClipRect(box);
        for (float bottom = box.Bottom; bottom > box.Top; bottom -= height)    // whole tiles from the lower left corner
        {
            for (float left = box.Left; left < box.Right; left += width)
                canvas.DrawImage(image, source, new SKRect(left, bottom - height, left + width, bottom), sampling, paint);
        }
        canvas.Restore();
    }
}
