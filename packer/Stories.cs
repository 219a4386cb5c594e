using Corvelle.Server;

namespace Corvelle.Packer;

/// <summary>A chapter that is written, and the row of its book in the list of books.</summary>
internal sealed record Chapter(TableRow Book, string Universe, int Number, bool IsSideStory, string File, IReadOnlyList<TableRow> Rows);

/// <summary>The stories, as far as pictures and sounds are concerned. What can't be read is left out, because the game server reports it.</summary>
internal sealed class Stories
{
    private readonly string _folder;

    public Stories(string folder)
    {
        _folder = folder;
        Books = [.. Read(Path.Join(folder, "books.tsv")).Where(static book => book["book"] != "" && book["game"] != "" && book["story"] != "")];
        Chapters = [.. Books.SelectMany(ChaptersOf)];
    }

    public IReadOnlyList<TableRow> Books { get; }

    public IReadOnlyList<Chapter> Chapters { get; }

    private static IReadOnlyList<TableRow> Read(string file) => File.Exists(file) ? new Table(file).Rows : [];

    private IEnumerable<Chapter> ChaptersOf(TableRow book)
    {
        // The universe is the one whose page names the game.
        string? page = Directory.GetFiles(_folder, "*.md").FirstOrDefault(page => File.ReadAllText(page).Contains($"`{book["game"]}`"));
        if (page == null)
            yield break;
        bool isSideStory = book["kind"] is "bonus" or "event";
        _ = int.TryParse(book["chapters"], out int count);
        for (int number = 1; number <= count; number++)
        {
            string file = Path.Join(_folder, isSideStory ? $"{book["story"]}.tsv" : $"{book["story"]}_{number}.tsv");
            if (Read(file) is { Count: > 0 } rows)
                yield return new Chapter(book, Path.GetFileNameWithoutExtension(page), number, isSideStory, file, rows);
        }
    }
}
