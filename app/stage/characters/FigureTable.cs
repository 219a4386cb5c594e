using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is known of the figures beforehand: who stands behind whom, and which of them are placed in a way of their own.</summary>
internal sealed class FigureTable
{
    private const string File = "files/config/figures";

    private readonly Json _table = Json.Parse(Resources.Instance.Text(File), File);

    public static FigureTable Instance => Services.Get<FigureTable>();

    /// <summary>Counted from the hindmost; -1 for a figure that isn't listed.</summary>
    public int PlaceOf(string name, string universe) =>
        _table["back_to_front"][universe.ToLowerInvariant()].Items.ToList().FindIndex(figure => figure.Text == name.ToLowerInvariant());

    /// <summary>How large and how high the layers of a figure stand; a flat one has them all at one height.</summary>
    public (float Scale, float Height, bool IsFlat) PlacingOf(string name)
    {
        var placing = _table["placing"][name.ToLowerInvariant()];
        return ((float)(placing["scale"].Number ?? 1), (float)(placing["height"].Number ?? 0), placing["flat"].Flag == true);
    }
}
