namespace Corvelle.Engine;

public enum SpriteShape { Simple, Sliced, Tiled, Filled }

/// <summary>From which side a filled sprite grows.</summary>
public enum FillSide { Left, Right, Bottom, Top }

/// <summary>How a sprite is drawn into a box.</summary>
/// <param name="Color">Multiplies the pixels, alpha included.</param>
/// <param name="Fill">For <see cref="SpriteShape.Filled"/>: how much is seen, from 0 to 1.</param>
/// <param name="Scale">For sliced and tiled sprites: units of the box per pixel of the texture.</param>
/// <param name="IsGrey">Without colour, as disabled things are drawn.</param>
/// <param name="IsAdditive">Additive blending, for glows and sparks.</param>
public readonly record struct SpriteLook(
    Color Color, SpriteShape Shape = SpriteShape.Simple, float Fill = 1,
    FillSide From = FillSide.Left, float Scale = 1, bool IsGrey = false, bool IsAdditive = false,
    ColorMood? Mood = null);
