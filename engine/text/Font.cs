namespace Corvelle.Engine;

/// <summary>A font by what it looks like. <see cref="Fonts"/> finds the file that comes nearest.</summary>
/// <param name="Family">Letter case and spaces don't matter: "Roboto Condensed" is "ROBOTOCONDENSED".</param>
/// <param name="Weight">400 is regular, 700 bold.</param>
public readonly record struct Font(string Family, int Weight = 400, bool Italic = false)
{
    private static readonly (string Name, int Weight)[] _weights =
        [("thin", 100), ("light", 300), ("regular", 400), ("medium", 500), ("bold", 700), ("black", 900)];

    public static readonly Font Default = new("Roboto");

    public string Family { get; } = Family.Replace(" ", "").ToLowerInvariant();

    /// <summary>Reads the names that texts and files use: "ROBOTO-LIGHT SDF", "Fonts &amp; Materials/ROBOTO-MEDIUM SDF", "Roboto-BoldItalic".</summary>
    public static Font Named(string name)
    {
        string face = name[(name.LastIndexOf('/') + 1)..].Trim().ToLowerInvariant();
        if (face.EndsWith(" sdf"))
            face = face[..^4];
        int dash = face.LastIndexOf('-');
        if (dash < 0)
            return new(face);

        string cut = face[(dash + 1)..];
        bool italic = cut.EndsWith("italic");
        if (italic)
            cut = cut[..^6];
        if (cut == "" && italic)
            return new(face[..dash], 400, true);
        foreach (var (known, weight) in _weights)
        {
            if (cut == known)
                return new(face[..dash], weight, italic);
        }
        return new(face);
    }

    public override string ToString() => $"{Family} {Weight}{(Italic ? " italic" : "")}";
}
