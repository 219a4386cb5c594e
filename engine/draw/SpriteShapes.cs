/*
 * Paints one scaled picture from a source image, as the key describes it: shape, area, size,
 * borders, scale and mirroring. Paint picks the way by shape; all three resample through
 * Resampler, and mirroring then happens in place on the finished target. Nothing is kept between
 * calls, and pixels are handled as units of four bytes.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Fills a picture with a sprite: stretched, with borders that keep their size, or as tiles.</summary>
internal static class SpriteShapes
{
    public static void Paint(SKPixmap source, in ScaledPictures.Key key, SKPixmap target)
    {
        // Areas count from the lower left corner but rows from the top: in an image 100 high, Y 10
        // and height 30 give a top of 60.
        var area = SKRect.Create(key.Area.X, source.Height - key.Area.Y - key.Area.Height, key.Area.Width, key.Area.Height);
        var whole = new SKRectI(0, 0, key.Width, key.Height);
        switch (key.Shape)
        {
            case SpriteShape.Sliced:
                PaintSliced(source, area, key, target);
                break;
            case SpriteShape.Tiled:
                PaintTiled(source, area, key.Scale, target);
                break;
            default:
                Resampler.Scale(source, area, target, whole);
                break;
        }
        // Comes last, so that borders and tiles are laid out as if unmirrored.
        if (key.MirrorsX)
            MirrorRows(target);
        if (key.MirrorsY)
            MirrorColumns(target);
    }

    private static void PaintSliced(SKPixmap source, SKRect area, in ScaledPictures.Key key, SKPixmap target)
    {
        var borders = key.Borders;
        // A box smaller than its borders squeezes them.
        float across = Math.Min(key.Scale, key.Width / Math.Max(borders.Left + borders.Right, 0.001f));
        float down = Math.Min(key.Scale, key.Height / Math.Max(borders.Top + borders.Bottom, 0.001f));
        Span<float> fromX = [area.Left, area.Left + borders.Left, area.Right - borders.Right, area.Right];
        Span<float> fromY = [area.Top, area.Top + borders.Top, area.Bottom - borders.Bottom, area.Bottom];
        // The right border is measured back from the far edge, so the middle takes the rounding.
        // With borders of 20 and 20, scale 1 and width 30, across is 0.75: both borders get 15 and
        // the middle nothing.
        Span<int> toX = [0, Round(borders.Left * across), key.Width - Round(borders.Right * across), key.Width];
        Span<int> toY = [0, Round(borders.Top * down), key.Height - Round(borders.Bottom * down), key.Height];
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
                Resampler.Scale(source, new(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]), target, new(toX[x], toY[y], toX[x + 1], toY[y + 1]));
        }
    }

    private static void PaintTiled(SKPixmap source, SKRect area, float scale, SKPixmap target)
    {
        // At least 1, because the loops below divide by the height and step by the width.
        int width = Math.Max(1, Round(area.Width * scale)), height = Math.Max(1, Round(area.Height * scale));
        using var tile = new SKBitmap(new SKImageInfo(width, height));
        using var from = tile.PeekPixels();
        Resampler.Scale(source, area, from, new(0, 0, width, height));
        var pixels = MemoryMarshal.Cast<byte, uint>(from.GetPixelSpan());
        for (int y = 0; y < target.Height; y++)
        {
            var to = Row(target, target.Height - 1 - y);       // the first tile stands in the lower left corner
            // Counts tile rows from the bottom too: with height 4, y = 5 takes row 2.
            var row = pixels.Slice((height - 1 - y % height) * width, width);
            // The last tile is cut off: width 10 in a row of 25 copies 10, 10 and 5.
            for (int x = 0; x < to.Length; x += width)
                row[..Math.Min(width, to.Length - x)].CopyTo(to[x..]);
        }
    }

    private static void MirrorRows(SKPixmap picture)
    {
        for (int y = 0; y < picture.Height; y++)
            Row(picture, y).Reverse();
    }

    private static void MirrorColumns(SKPixmap picture)
    {
        uint[] spare = new uint[picture.Width];
        // Swaps rows from outside inwards; the middle one of an odd height stays.
        for (int top = 0, bottom = picture.Height - 1; top < bottom; top++, bottom--)
        {
            Row(picture, top).CopyTo(spare);
            Row(picture, bottom).CopyTo(Row(picture, top));
            spare.CopyTo(Row(picture, bottom));
        }
    }

    /// <summary>
    /// A view, not a copy: writing to it changes the picture. Steps by RowBytes, since rows may be
    /// padded.
    /// </summary>
    private static Span<uint> Row(SKPixmap picture, int y) =>
        MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan()).Slice(y * (picture.RowBytes / 4), picture.Width);

    /// <summary>
    /// Halves go up, so 2.5 gives 3, where Math.Round would give 2.
    /// </summary>
    private static int Round(float value) => (int)MathF.Floor(value + 0.5f);
}
