using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Cached pictures of a particle's sprite in all its sizes, also shifted by fractions of a pixel so that slow particles move smoothly.</summary>
internal sealed class Stamps
{
    private const int Phases = 4;
    private const int LargestThatGlides = 40;

    private readonly Dictionary<(int Size, int X, int Y), ScaledPicture> _all = [];
    private (Sprite? Sprite, Color Color) _made;

    /// <summary>Prepares the pictures for a sprite and a colour. Returns null until the sprite's pixels are decoded.</summary>
    public Stamps? Open(Sprite sprite, Color color)
    {
        if (sprite.Texture.Image == null)
            return null;
        if (_made != (sprite, color))
            Free();
        _made = (sprite, color);
        return this;
    }

    /// <summary>The picture for a particle of this width and position, and the pixel for its corner.</summary>
    public (ScaledPicture Picture, int X, int Y) Get(float width, Vector2 middle)
    {
        int size = Step(width);
        float height = size * _made.Sprite!.Size.Y / _made.Sprite.Size.X;
        var corner = middle - new Vector2(size, height) / 2;
        var whole = new Vector2(MathF.Floor(corner.X), MathF.Floor(corner.Y));
        var phase = size > LargestThatGlides ? Vector2.Zero : (corner - whole) * Phases;
        var key = (size, (int)phase.X, (int)phase.Y);
        if (!_all.TryGetValue(key, out var picture))
            _all[key] = picture = Make(size, (int)MathF.Ceiling(height), new Vector2((int)phase.X, (int)phase.Y) / Phases);
        return (picture, (int)whole.X, (int)whole.Y);
    }

    public void Free()
    {
        foreach (var picture in _all.Values)
            picture.Free();
        _all.Clear();
    }

    // Small sizes are rounded to pixels, larger ones to steps of up to an eighth, to keep the number of pictures low.
    private static int Step(float width)
    {
        int size = Math.Max(1, (int)(width + 0.5f)), step = Math.Max(1, (int)BitOperations.RoundUpToPowerOf2((uint)size) / 16);
        return (size + step / 2) / step * step;
    }

    private ScaledPicture Make(int width, int height, Vector2 shift)
    {
        var (sprite, color) = _made;
        using var source = sprite!.Texture.Image!.PeekPixels();
        var area = sprite.Area;
        float across = area.Width / width, down = area.Height / height;
        var picture = new ScaledPicture(width + 1, height + 1, isOpaque: false);
        Resampler.Scale(
            source,
            SkiaSharp.SKRect.Create(area.X - shift.X * across, source.Height - area.Y - area.Height - shift.Y * down,
                (width + 1) * across, (height + 1) * down),
            picture.Pixmap, new(0, 0, width + 1, height + 1));
        if (color != Color.White)
            Pixels.Recolor(picture.Span, picture.Span, ColorMatrix.Tint(color));
        return picture;
    }
}
