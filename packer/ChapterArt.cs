using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Packer;

/// <summary>Finds the pictures and sounds that the lines of a chapter use.</summary>
internal sealed class ChapterArt(IReadOnlyList<Source> sources, string target)
{
    private static readonly (string Name, SourceKind[] Kinds)[] _columns =
    [
        ("bg1img", [SourceKind.Background, SourceKind.Won]), ("fg1img", [SourceKind.Foreground]),
        ("pnj1img", [SourceKind.Figure]), ("pnj2img", [SourceKind.Figure]),
        ("sound1", [SourceKind.Sound]), ("sound2", [SourceKind.Sound]), ("music", [SourceKind.Sound]), ("imagegain", [SourceKind.Won]),
    ];

    /// <summary>All pictures and sounds of a chapter, in reading order.</summary>
    public IEnumerable<Source> Of(Chapter chapter) => Cells(chapter)
        .SelectMany(cell => Find(chapter, cell.Kinds, cell.Name.Split('_')[0]));      // the name of a figure is followed by its face

    /// <summary>Writes a warning for each picture and sound that a chapter names, but that doesn't exist.</summary>
    public void TellMissing(Chapter chapter)
    {
        foreach (var (row, column, kinds, name) in Cells(chapter).DistinctBy(static cell => cell.Name))
        {
            bool isFigure = kinds is [SourceKind.Figure];
            if (isFigure ? !IsDrawn(chapter, name) : !StageWords.PlainBackgrounds.Contains(name) && !Find(chapter, kinds, name).Any())
            {
                string mistake = isFigure
                    ? $"the file of \"{name}\" is missing, or a layer for this mood or pose"
                    : $"there is no file \"{name}\" in {chapter.Universe}";
                Console.WriteLine($"{chapter.File}({row.Line}): warning : {column}: {mistake}");
            }
        }
    }

    private static IEnumerable<(TableRow Row, string Column, SourceKind[] Kinds, string Name)> Cells(Chapter chapter) =>
        from row in chapter.Rows
        where row.Mistake == null
        from column in _columns
        let name = row[column.Name]
        where name is not ("" or "-")
        select (row, column.Name, column.Kinds, name);

    private IEnumerable<Source> Find(Chapter chapter, SourceKind[] kinds, string name) =>
        sources.Where(source => kinds.Contains(source.Kind) && source.Universe == chapter.Universe && source.Name == name);

    /// <summary>
    /// Whether a figure is complete. It needs either a picture for the whole name, or layers for each further word in the name:
    /// a pose, or a face with as many parts as the calm one. The layers of an object, such as a telephone, aren't divided by such words.
    /// </summary>
    private bool IsDrawn(Chapter chapter, string name)
    {
        string[] words = [.. name.Split('_').Except(StageWords.Distances)];
        string folder = Path.Join(target, "resources", "CH", chapter.Universe), places = Path.Join(folder, $"{words[0]}.json");
        if (File.Exists(Path.Join(folder, $"{string.Join('_', words)}.png")))
            return true;
        if (!File.Exists(places))
            return false;
        var layers = Json.Parse(File.ReadAllText(places), places).Members.Select(static layer => layer.Key)
            .ToLookup(static layer => layer.Split('-').ElementAtOrDefault(1));
        bool IsWhole(string word) => layers[word].Any(static layer => layer.Contains('='))
            || layers[word].Any() && layers[word].Count() >= layers[Figure.RestingFace].Count();
        return layers.All(static word => word.Key == null) || words.Skip(1).All(IsWhole);
    }
}
