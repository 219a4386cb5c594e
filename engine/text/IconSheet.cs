using SkiaSharp;
using Svg.Skia;

namespace Corvelle.Engine;

/// <summary>Icons of one size in an SVG file, counted row by row. Each is drawn once for every size it is seen at.</summary>
public sealed class IconSheet : IDisposable
{
    private const int CachedIcons = 256;
    private const int LargestIcon = 512;

    private readonly float _cell;
    private readonly Task<SKPicture?> _sheet;
    private readonly Dictionary<(int Index, int Pixels, SKColor Tint), SKImage> _icons = [];
    private readonly SKPaint _paint = new();

    /// <summary>Reads the file on another thread, as the first SVG of a program takes a fifth of a second. The first icon waits for it.</summary>
    /// <param name="cell">Width and height of an icon on the sheet.</param>
    public IconSheet(string file, float cell)
    {
        _cell = cell;
        _sheet = Task.Run(() => Read(file));
    }

    /// <summary>Draws an icon into a square. The tint multiplies its colours.</summary>
    public void Draw(SKCanvas canvas, int index, SKRect place, Color tint)
    {
        if (tint.A <= 0 || _sheet.Result is not { } sheet || index >= Columns(sheet) * MathF.Round(sheet.CullRect.Height / _cell))
            return;
        var matrix = canvas.TotalMatrix;
        float scale = MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
        int pixels = (int)MathF.Round(place.Width * scale);
        if (pixels < 1)
            return;
        _paint.Color = SKColors.White.WithAlpha(((SKColor)tint).Alpha);
        var image = Icon(sheet, index, Math.Min(pixels, LargestIcon), tint.WithAlpha(1));

        // On whole pixels an icon is sharp, and cheap.
        var corner = matrix.MapPoint(place.Left, place.Top);
        if (matrix.SkewX == 0 && matrix.SkewY == 0 && matrix.ScaleX > 0 && matrix.ScaleY > 0 && image.Width == pixels)
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.DrawImage(image, MathF.Round(corner.X), MathF.Round(corner.Y), SKSamplingOptions.Default, _paint);
            canvas.Restore();
            return;
        }
        canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear), _paint);
    }

    public void Dispose()
    {
        Clear();
        _paint.Dispose();
        _sheet.Result?.Dispose();
    }

    private void Clear()
    {
        foreach (var icon in _icons.Values)
            icon.Dispose();
        _icons.Clear();
    }

    private SKImage Icon(SKPicture sheet, int index, int pixels, SKColor tint)
    {
        if (_icons.TryGetValue((index, pixels, tint), out var icon))
            return icon;
        if (_icons.Count >= CachedIcons)
            Clear();
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels));
        var canvas = surface.Canvas;
        canvas.Scale(pixels / _cell);
        canvas.Translate(-(index % Columns(sheet)) * _cell, -(index / Columns(sheet)) * _cell);
        using var filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.DrawPicture(sheet, paint);
        return _icons[(index, pixels, tint)] = surface.Snapshot();
    }

    private int Columns(SKPicture sheet) => (int)MathF.Round(sheet.CullRect.Width / _cell);

    private static SKPicture? Read(string file)
    {
        try
        {
            if (new SKSvg().Load(file) is { } picture)    // the picture lives as long as its SVG: neither is disposed here
                return picture;
            PlatformLog.Error(nameof(IconSheet), $"\"{file}\" holds no picture: its icons stay invisible.");
        }
        catch (Exception exception)
        {
            PlatformLog.Error(nameof(IconSheet), $"\"{file}\" can't be read: its icons stay invisible.", exception.ToString());
        }
        return null;
    }
}
