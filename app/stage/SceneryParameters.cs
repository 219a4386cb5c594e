using System.Numerics;

namespace Corvelle;

/// <summary>What a line of a story shows or plays in one slot of the stage.</summary>
/// <param name="id">Number of the slot within its kind (backgrounds, figures and so on), starting at 1.</param>
/// <param name="name">Name of the picture or figure; null for a sound.</param>
/// <param name="x">Stage units.</param>
internal readonly record struct SceneryParameters(
    int id, string? name, float x = 0, float y = 0, string? fadeExpression = null, string? translateExpression = null, string? zoomExpression = null,
    string? soundName = null, bool soundLoop = false, float soundVolume = 0)
{
    public static readonly SceneryParameters Empty = new(0, "empty");

    public StageMovement Movement { get; } = new(translateExpression);

    public Vector2 Slot => new(x, y);

    /// <summary>The name without the suffix that gives the distance of a figure.</summary>
    public string AssetName => ZoomParameters.RemoveZoomParameterInName(name);

    public ZoomParameters ZoomParameters => new(name);

    public bool IsEmpty => name == "empty";

    /// <summary>Reads the kind of fade and its duration. Any word but "in" and "out" means that there is no fade.</summary>
    public (string Word, float Seconds) ReadFade()
    {
        string[] parts = (fadeExpression ?? "").Split('|');
        return (parts[0], parts.Length > 1 ? MathAndConversions.FloatParse(parts[1]) : 0);
    }
}
