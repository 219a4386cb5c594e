using System.Globalization;
using System.Numerics;

namespace Corvelle;

/// <summary>
/// How a picture or figure gets to its place, as its line says: "x|y" puts it there, "x|y|x|y|seconds" moves it, "x|y|seconds" from where it is.
/// "horizontal|offset|seconds" brings it into its slot, "horizontalout" leads it away; the same with "vertical", and with another place before them.
/// </summary>
internal readonly record struct StageMovement
{
    /// <summary>As far from the middle nothing is seen. Stage units.</summary>
    public const float Edge = 16;

    private readonly Vector2? _start;
    private readonly bool _startsHere;
    private readonly string? _mode;

    /// <summary>Where it leads; with a mode, how far.</summary>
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

    /// <summary>None: it is there at once.</summary>
    public float? Seconds { get; }

    /// <summary>Nothing of it will be seen at the end.</summary>
    public bool LeadsOut => _mode == null ? Math.Abs(_end.X) >= Edge : _mode.EndsWith("out", StringComparison.Ordinal) && _end.Length() >= Edge;

    /// <param name="here">Where it is now.</param>
    /// <param name="slot">Its place, as far as the way names no other.</param>
    public Vector2 PlaceFor(Vector2 here, Vector2 slot) => _start ?? (_startsHere ? here : slot);

    public (Vector2 From, Vector2 To) EndsFor(Vector2 here, Vector2 place) => _mode switch
    {
        null => (place, _end),
        "horizontal" or "vertical" => (place + _end, place),
        "horizontalout" or "verticalout" => (here, place + _end),
        _ => (here, place),
    };
}
