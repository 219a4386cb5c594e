using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A part of a texture, ready to be placed. Several sprites may share one texture.</summary>
public sealed class Sprite
{
    private PixelRect? _seen;

    /// <param name="area">Null for the whole texture.</param>
    public Sprite(Texture texture, PixelRect? area = null)
    {
        Texture = texture;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Name = texture.Name;
    }

    public string Name { get; init; }

    public Texture Texture { get; }

    public PixelRect Area { get; }

    /// <summary>The point that is put at the object's position, as fractions of the size from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The edges that keep their size when the sprite is sliced.</summary>
    public Borders Borders { get; init; }

    /// <summary>On the stage: how many pixels make one unit.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Copies the sprite's part of the texture to a new texture.</summary>
    public Texture Cut()
    {
        var (x, y) = ((int)Area.X, (int)Area.Y);
        int width = Math.Min((int)Math.Ceiling(Area.Width), Texture.Width - x), height = Math.Min((int)Math.Ceiling(Area.Height), Texture.Height - y);
        byte[] all = Texture.ReadPixels(), part = new byte[4 * width * height];
        for (int row = 0; row < height; row++)
            all.AsSpan(4 * ((y + row) * Texture.Width + x), 4 * width).CopyTo(part.AsSpan(4 * row * width));
        return Texture.FromPixels(Name, width, height, part);
    }

    /// <summary>Pixels.</summary>
    public Vector2 Size => new(Area.Width, Area.Height);

    /// <summary>The part of the area that isn't empty: layers of a figure often fill little of their sheet.</summary>
    internal PixelRect SeenArea(SKImage image) => _seen ??= FindSeen(image);

    private PixelRect FindSeen(SKImage image)
    {
        using var pixels = image.PeekPixels();
        int left = Math.Clamp((int)Area.X, 0, image.Width), right = Math.Clamp((int)MathF.Ceiling(Area.X + Area.Width), left, image.Width);
        int top = Math.Clamp((int)(image.Height - Area.Y - Area.Height), 0, image.Height);
        int bottom = Math.Clamp((int)MathF.Ceiling(image.Height - Area.Y), top, image.Height);
        var (seenLeft, seenTop, seenRight, seenBottom) = (right, bottom, left, top);
        var all = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        for (int y = top; y < bottom; y++)
        {
            var row = all.Slice(y * (pixels.RowBytes / 4) + left, right - left);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            seenLeft = Math.Min(seenLeft, left + first);
            seenRight = Math.Max(seenRight, left + row.LastIndexOfAnyExcept(0u) + 1);
            (seenTop, seenBottom) = (Math.Min(seenTop, y), y + 1);
        }
        if (seenRight <= seenLeft)
            return Area with { Width = 0, Height = 0 };
        // One empty pixel around it, for soft edges.
        float x = Math.Max(Area.X, seenLeft - 1), low = Math.Max(Area.Y, image.Height - seenBottom - 1);
        return new(x, low, Math.Min(Area.X + Area.Width, seenRight + 1) - x, Math.Min(Area.Y + Area.Height, image.Height - seenTop + 1) - low);
    }
}

/// <summary>A rectangle of a texture or of the screen in pixels, from its lower left corner. Fractions are allowed.</summary>
public readonly record struct PixelRect(float X, float Y, float Width, float Height);

/// <summary>Widths of the four edges, in pixels of the texture.</summary>
public readonly record struct Borders(float Left, float Bottom, float Right, float Top)
{
    public Borders(float all) : this(all, all, all, all) { }
}
