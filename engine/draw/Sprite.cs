using System.Numerics;

namespace Corvelle.Engine;

/// <summary>A part of a texture, ready to be placed. Several sprites may share one texture.</summary>
public sealed class Sprite
{
    /// <param name="area">All of the texture when none is given.</param>
    public Sprite(Texture texture, PixelRect? area = null)
    {
        Texture = texture;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Name = texture.Name;
    }

    public string Name { get; init; }

    public Texture Texture { get; }

    public PixelRect Area { get; }

    /// <summary>The point that is placed, as fractions of the size from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>What keeps its size when the sprite is sliced.</summary>
    public Borders Borders { get; init; }

    /// <summary>On the stage: how many pixels make one unit.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Pixels.</summary>
    public Vector2 Size => new(Area.Width, Area.Height);
}

/// <summary>A rectangle of a texture or of the screen in pixels, from its lower left corner. Fractions are allowed.</summary>
public readonly record struct PixelRect(float X, float Y, float Width, float Height);

/// <summary>Widths of the four edges, in pixels of the texture.</summary>
public readonly record struct Borders(float Left, float Bottom, float Right, float Top)
{
    public Borders(float all) : this(all, all, all, all) { }
}
