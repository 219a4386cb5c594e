/*
 * Holds the table of named moods and converts a mood to the Grading that the materials use.
 * LooksController finds entries by trimmed, lower-case name and sets their opacity, so names here
 * must be lower-case and unique.
 */
namespace Corvelle;

/// <summary>A colour mood. All zero is neutral.</summary>
/// <param name="saturation">Defined for each mood, but not used yet.</param>
/// <param name="opacity">How much of the mood is used, from 0 to 1.</param>
internal readonly record struct LooksParameters(
    string? name, float colorTemperature, float tint, float sepia, float contrast, float saturation, float opacity = 1)
{
    /// <summary>
    /// Must stay above All: static fields are initialised in text order, and All copies this value.
    /// </summary>
    public static readonly LooksParameters Default = new("neutral", 0, 0, 0, 0, 0);

    public static readonly LooksParameters[] All =
    [
        Default,
        new("warm", 0.1f, 0, 0, 0.05f, 0),
        new("warm1", 0.1f, 0, 0, 0.05f, 0),
        new("warm2", 0.15f, 0, 0, 0.1f, -0.1f),
        new("warm3", 0.2f, 0, 0, 0.15f, -0.2f),
        new("cold", -0.1f, 0, 0, 0.05f, 0),
        new("cold1", -0.1f, 0, 0, 0.05f, 0),
        new("cold2", -0.15f, 0, 0, 0.1f, -0.1f),
        new("cold3", -0.2f, 0, 0, 0.15f, -0.2f),
        new("sepia", 0, 0, 1, 0, 0),
        new("sepiacold", -0.1f, 0, 1, 0, 0),
        new("sepiawarm", 0.1f, 0, 1, 0, 0),
        new("sunny", 0.12f, 0.06f, 0.04f, 0.07f, -0.1f),
        new("love", 0.1f, -0.15f, 0, 0.05f, -0.05f),
        new("tension", -0.12f, -0.22f, 0.25f, 0.05f, -0.3f),
        new("dream", -0.15f, 0.07f, 0.01f, 0.07f, 0.3f),
        new("nature", -0.1f, 0.1f, 0, 0.07f, -0.05f),
        new("creamy", -0.04f, 0.03f, 0.45f, 0.03f, -0.15f),
    ];

    /// <summary>
    /// Opacity scales all four numbers: "warm3" at 0.5 gives temperature 0.1 and contrast 0.075.
    /// </summary>
    public Grading Grading => new Grading(colorTemperature, tint, sepia, contrast) * opacity;
}
