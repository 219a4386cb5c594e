using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is known of the figures beforehand: who stands behind whom, and which of them are placed in a way of their own.</summary>
internal sealed class FigureTable
{
    private const string File = "files/config/figures";

    private readonly Json _table = Json.Parse(Resources.Instance.Text(File), File);

    public static FigureTable Instance => Services.Get<FigureTable>();

    /// <summary>Counted from the hindmost. Whom the table doesn't name stand in front of all others, in the order of their names; -1 for a figure that nobody knows.</summary>
    public int PlaceOf(string name, string universe) => _table["back_to_front"][universe.ToLowerInvariant()].Items.Select(static figure => figure.Text!)
        .Concat(Resources.Instance.PathsFrom($"CH/{universe}/", ResourceKind.Picture).Select(static path => Path.GetFileName(path).Split('_')[0].ToLowerInvariant()))
        .Distinct().ToList().IndexOf(name.ToLowerInvariant());

    /// <summary>How large and how high the layers of a figure stand; a flat one has them all at one height.</summary>
    public (float Scale, float Height, bool IsFlat) PlacingOf(string name)
    {
        var placing = _table["placing"][name.ToLowerInvariant()];
        return ((float)(placing["scale"].Number ?? 1), (float)(placing["height"].Number ?? 0), placing["flat"].Flag == true);
    }
}
