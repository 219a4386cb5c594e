using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A name card cut from one texture: its ends keep their form, and its middle column is stretched as far as the name needs.</summary>
internal sealed class SlicedSprite(Texture texture) : IEquatable<SlicedSprite>
{
    public Texture ReferenceTexture => texture;

    public Sprite LeftSprite { get; } = new(texture, new(0, 0, texture.Width * 0.5f, texture.Height)) { Pivot = new Vector2(1, 0.5f) };

    public Sprite CenterSprite { get; } = new(texture, new(texture.Width * 0.5f, 0, 1, texture.Height));

    public Sprite RightSprite { get; } = new(texture, new(texture.Width * 0.5f, 0, texture.Width * 0.5f, texture.Height)) { Pivot = new Vector2(0, 0.5f) };

    public static bool operator ==(SlicedSprite? a, SlicedSprite? b) => a?.ReferenceTexture == b?.ReferenceTexture;

    public static bool operator !=(SlicedSprite? a, SlicedSprite? b) => !(a == b);

    public bool Equals(SlicedSprite? other) => this == other;

    public override bool Equals(object? obj) => obj is SlicedSprite other && this == other;

    public override int GetHashCode() => texture.GetHashCode();
}
