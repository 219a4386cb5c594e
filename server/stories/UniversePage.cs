using System.Text.RegularExpressions;

namespace Corvelle.Server;

/// <summary>What exists in a universe: every name that its page shows in `backticks`.</summary>
internal sealed partial class UniversePage(string path)
{
    private static readonly string[] _faces = ["calm", "happy", "sad", "angry", "surprised"];

    private readonly HashSet<string> _names = [.. Listed().Matches(File.ReadAllText(path)).Select(match => match.Groups[1].Value)];

    public string Name => Path.GetFileName(path);

    public bool Lists(string name) => _names.Contains(name);

    /// <summary>Whether a cell of this column names something that can be shown or heard.</summary>
    public bool Allows(string column, string value)
    {
        if (column is not ("pnj1img" or "pnj2img"))
            return Lists(value);
        // A device has no face, and a pose that the page lists brings its own.
        if (Lists(value) && (value == "telephone" || value.Contains('_')))
            return true;
        return value.Split('_') is [var figure, var face] && Lists(figure) && _faces.Contains(face);
    }

    [GeneratedRegex("`([a-z0-9_]+)`")]
    private static partial Regex Listed();
}
