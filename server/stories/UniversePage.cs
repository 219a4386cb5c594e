using System.Text.RegularExpressions;

namespace Corvelle.Server;

/// <summary>What exists in a universe: every name that its page shows in `backticks`.</summary>
internal sealed partial class UniversePage(string path)
{
    private static readonly string[] _faces = ["calm", "happy", "sad", "angry", "surprised"];

    private readonly HashSet<string> _names = [.. Listed().Matches(File.ReadAllText(path)).Select(match => match.Groups[1].Value)];

    public string Name => Path.GetFileNameWithoutExtension(path);

    public bool Lists(string name) => _names.Contains(name);

    /// <summary>Whether a figure can be shown as "name_face" or in a pose that the page lists.</summary>
    public bool Shows(string figure)
    {
        // A telephone has no face, and the name of a pose needs none.
        if (Lists(figure) && (figure == "telephone" || figure.Contains('_')))
            return true;
        return figure.Split('_') is [var name, var face] && Lists(name) && _faces.Contains(face);
    }

    [GeneratedRegex("`([a-z0-9_]+)`")]
    private static partial Regex Listed();
}
