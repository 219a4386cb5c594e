using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Packer;

/// <summary>What the lines of a chapter show and play.</summary>
internal sealed class ChapterArt(IReadOnlyList<Source> sources, string target)
{
    private static readonly (string Name, SourceKind[] Kinds)[] _columns =
    [
        ("bg1img", [SourceKind.Background, SourceKind.Won]), ("fg1img", [SourceKind.Foreground]),
        ("pnj1img", [SourceKind.Figure]), ("pnj2img", [SourceKind.Figure]),
        ("sound1", [SourceKind.Sound]), ("sound2", [SourceKind.Sound]), ("music", [SourceKind.Sound]), ("imagegain", [SourceKind.Won]),
    ];

    /// <summary>In the order of the reading.</summary>
    public IEnumerable<Source> Of(Chapter chapter) => Cells(chapter)
        .SelectMany(cell => Find(chapter, cell.Kinds, cell.Name.Split('_')[0]));      // what follows is the face

    /// <summary>Tells what the stories name and nobody has made.</summary>
    public void TellMissing(Chapter chapter)
    {
        foreach (var (row, column, kinds, name) in Cells(chapter).DistinctBy(static cell => cell.Name))
        {
            bool isFigure = kinds is [SourceKind.Figure];
            if (isFigure ? !IsDrawn(chapter, name) : !StageWords.PlainBackgrounds.Contains(name) && !Find(chapter, kinds, name).Any())
                Console.WriteLine($"{chapter.File}({row.Line}): warning : {column}: nobody has made {(isFigure ? "all of " : "")}\"{name}\"");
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

    /// <summary>A figure has a picture for each face, or layers for each word: a pose, or a face with all parts that the calm one has. A device has neither.</summary>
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
