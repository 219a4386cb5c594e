using System.Numerics;

namespace Corvelle;

/// <summary>What a line of a story puts into one place of the stage.</summary>
/// <param name="id">The place's number within its kind, from 1.</param>
/// <param name="name">The picture or figure; none for a sound.</param>
/// <param name="x">Stage units.</param>
internal readonly record struct SceneryParameters(
    int id, string? name, float x = 0, float y = 0, string? fadeExpression = null, string? translateExpression = null, string? zoomExpression = null,
    string? soundName = null, bool soundLoop = false, float soundVolume = 0)
{
    public static readonly SceneryParameters Empty = new(0, "empty");

    public StageMovement Movement { get; } = new(translateExpression);

    public Vector2 Slot => new(x, y);

    /// <summary>The name without what says how near a figure stands.</summary>
    public string AssetName => ZoomParameters.RemoveZoomParameterInName(name);

    public ZoomParameters ZoomParameters => new(name);

    public bool IsEmpty => name == "empty";

    /// <summary>The word is "in", "out" or something that means neither.</summary>
    public (string Word, float Seconds) ReadFade()
    {
        string[] parts = (fadeExpression ?? "").Split('|');
        return (parts[0], parts.Length > 1 ? MathAndConversions.FloatParse(parts[1]) : 0);
    }
}
