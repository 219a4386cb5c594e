using Corvelle.Engine;

namespace Corvelle;

/// <summary>The configuration of the figures: their order from back to front, and their sizes and positions, where these aren't the usual ones.</summary>
internal sealed class FigureTable
{
    private const string File = "files/config/figures";

    private readonly Json _table = Json.Parse(Resources.Instance.Text(File), File);

    public static FigureTable Instance => Services.Get<FigureTable>();

    /// <summary>Index of a figure from back to front. Figures that aren't in the table are in front, sorted by name. -1 if there is no such figure.</summary>
    public int PlaceOf(string name, string universe) => _table["back_to_front"][universe.ToLowerInvariant()].Items.Select(static figure => figure.Text!)
        .Concat(Resources.Instance.PathsFrom($"CH/{universe}/", ResourceKind.Picture)
            .Select(static path => Path.GetFileName(path).Split('_')[0].ToLowerInvariant()))
        .Distinct().ToList().IndexOf(name.ToLowerInvariant());

    /// <summary>Scale and vertical position of a figure's layers. If the figure is flat, all of its layers are at the same height.</summary>
    public (float Scale, float Height, bool IsFlat) PlacingOf(string name)
    {
        var placing = _table["placing"][name.ToLowerInvariant()];
        return ((float)(placing["scale"].Number ?? 1), (float)(placing["height"].Number ?? 0), placing["flat"].Flag == true);
    }
}
