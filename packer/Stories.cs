namespace Corvelle.Packer;

/// <summary>A chapter that is written, and the row of its book in the list of books.</summary>
internal sealed record Chapter(Dictionary<string, string> Book, string Universe, int Number, bool IsSideStory, IReadOnlyList<Dictionary<string, string>> Rows);

/// <summary>The stories, as far as pictures and sounds are concerned.</summary>
internal sealed class Stories
{
    private readonly string _folder;

    public Stories(string folder)
    {
        _folder = folder;
        Books = [.. Read("books.tsv").Where(static book => new[] { "book", "game", "kind", "number", "story" }.All(book.ContainsKey) && int.TryParse(book.GetValueOrDefault("chapters"), out _))];
        Chapters = [.. Books.SelectMany(ChaptersOf)];
    }

    public IReadOnlyList<Dictionary<string, string>> Books { get; }

    public IReadOnlyList<Chapter> Chapters { get; }

    private IEnumerable<Chapter> ChaptersOf(Dictionary<string, string> book)
    {
        // The universe is the one whose page names the game.
        string universe = Directory.GetFiles(_folder, "*.md").Where(page => File.ReadAllText(page).Contains($"`{book["game"]}`"))
            .Select(Path.GetFileNameWithoutExtension).FirstOrDefault() ?? "";
        bool isSideStory = book["kind"] is "bonus" or "event";
        for (int number = 1; number <= int.Parse(book["chapters"]); number++)
        {
            var rows = Read(isSideStory ? $"{book["story"]}.tsv" : $"{book["story"]}_{number}.tsv").ToList();
            if (rows.Count > 0)
                yield return new Chapter(book, universe, number, isSideStory, rows);
        }
    }

    /// <summary>A row as cell by column. Empty when there is no such table.</summary>
    private IEnumerable<Dictionary<string, string>> Read(string table)
    {
        string file = Path.Join(_folder, table);
        string[] lines = File.Exists(file) ? File.ReadAllLines(file) : [];
        string[] columns = lines.FirstOrDefault("").Split('\t');
        return lines.Skip(1).Select(line => columns.Zip(line.Split('\t')).DistinctBy(cell => cell.First).ToDictionary(cell => cell.First, cell => cell.Second));
    }
}
