using System.Globalization;
using System.Numerics;

namespace Corvelle;

/// <summary>
/// The movement of a picture or figure, parsed from a line: "x|y" is a fixed position, "x|y|x|y|seconds" a movement between two positions,
/// "x|y|seconds" one from the current position, or from the slot if x isn't an integer. "horizontal|offset|seconds" moves it from that offset
/// into its slot, "horizontalout|offset|seconds" away by that offset, both within a third of the seconds. The same works with "vertical",
/// and with a position before it that replaces the slot.
/// </summary>
internal readonly record struct StageMovement
{
    /// <summary>Distance from the middle of the stage, in stage units, at which nothing is visible any more.</summary>
    public const float Edge = 16;

    private readonly Vector2? _start;
    private readonly bool _startsHere;
    private readonly string? _mode;

    /// <summary>The target position; with a mode, the offset from the slot.</summary>
    private readonly Vector2 _end;

    public StageMovement(string? text)
    {
        string[] parts = text is { Length: > 0 } ? text.Split('|') : [];
        _start = parts.Length is 2 or 5 ? new(MathAndConversions.FloatParse(parts[0]), MathAndConversions.FloatParse(parts[1])) : null;
        _startsHere = parts.Length is 1 or 4 or > 5 || (parts.Length == 3 && int.TryParse(parts[0], CultureInfo.InvariantCulture, out _));
        if (parts.Length is not (3 or 5))
            return;
        bool isPlace = MathAndConversions.FloatTryParse(parts[^3], out float x);
        float y = MathAndConversions.FloatParse(parts[^2]);
        _mode = isPlace ? null : parts[^3];
        _end = isPlace ? new(x, y) : _mode!.StartsWith("vertical", StringComparison.Ordinal) ? new(0, y) : new(y, 0);
        Seconds = MathAndConversions.FloatParse(parts[^1]) / (isPlace ? 1 : 3);
    }

    /// <summary>Null if there is no movement, only a position.</summary>
    public float? Seconds { get; }

    /// <summary>Whether the object isn't visible any more at the end.</summary>
    public bool LeadsOut => _mode == null ? Math.Abs(_end.X) >= Edge : _mode.EndsWith("out", StringComparison.Ordinal) && _end.Length() >= Edge;

    /// <param name="here">Where it is now.</param>
    /// <param name="slot">Position of the slot, which is used if the text contains no other.</param>
    public Vector2 PlaceFor(Vector2 here, Vector2 slot) => _start ?? (_startsHere ? here : slot);

    public (Vector2 From, Vector2 To) EndsFor(Vector2 here, Vector2 place) => _mode switch
    {
        null => (place, _end),
        "horizontal" or "vertical" => (place + _end, place),
        "horizontalout" or "verticalout" => (here, place + _end),
        _ => (here, place),
    };
}
