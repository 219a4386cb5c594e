using System.Globalization;

namespace Corvelle.Server;

/// <summary>Every book that can be read, from the stories folder.</summary>
internal sealed class Library
{
    private const string List = "books.tsv";

    private readonly Dictionary<int, Book> _books = [];
    private readonly Dictionary<int, Book> _classics = [];

    public Library(string folder, Action<string> onMistake)
    {
        var path = Path.Combine(folder, List);
        if (!File.Exists(path))
        {
            onMistake($"{path} isn't there, so there is nothing to read.");
            return;
        }
        var pages = Directory.GetFiles(folder, "*.md").Order(StringComparer.Ordinal).Select(page => new UniversePage(page)).ToList();
        var lines = File.ReadAllLines(path);
        var columns = lines[0].Split('\t');
        for (var line = 1; line < lines.Length; line++)
        {
            var cells = columns.Zip(lines[line].Split('\t')).ToDictionary(cell => cell.First, cell => cell.Second);
            try
            {
                var book = ReadBook(folder, cells, pages, onMistake);
                if (!_books.TryAdd(book.Id, book))
                    throw new FormatException($"the book {book.Id} stands there twice");
            }
            catch (Exception mistake) when (mistake is FormatException or OverflowException or KeyNotFoundException or ArgumentException)
            {
                onMistake($"{List}:{line + 1}: {mistake.Message}");
            }
        }
        foreach (var game in Seasons.GroupBy(season => season.GameId))
            _classics[game.Key] = Bind(game.Key, [.. game.OrderBy(season => season.Number)]);
    }

    /// <summary>Seasons first: a bonus story hangs under one that is known by then.</summary>
    public IEnumerable<Book> Books => Seasons.Concat(_books.Values.Where(book => book.IsSideStory));

    /// <summary>Also the games that this player reads as one book.</summary>
    public IEnumerable<Book> BooksOf(Player player) =>
        Books.Concat(_classics.Values.Where(game => player.Books.ContainsKey(game.Key)));

    private IEnumerable<Book> Seasons => _books.Values.Where(book => !book.IsSideStory);

    public Book? Find(int id) => _books.GetValueOrDefault(id);

    public Book? FindClassic(int gameId) => _classics.GetValueOrDefault(gameId);

    public Book? FindSideStory(int gameId, int number) => SideStories(gameId).FirstOrDefault(book => book.Number == number);

    public IEnumerable<Book> SideStories(int gameId) => _books.Values.Where(book => book.IsSideStory && book.GameId == gameId);

    public IEnumerable<Book> SeasonsOf(int gameId) => Seasons.Where(book => book.GameId == gameId).OrderBy(book => book.Number);

    private static Book ReadBook(
        string folder, Dictionary<string, string> cells, List<UniversePage> pages, Action<string> onMistake)
    {
        var page = pages.Find(page => page.Lists(cells["game"])) ?? throw new FormatException($"no universe's page names the game {cells["game"]}");
        var id = Number(cells["book"]);
        var kind = Enum.Parse<BookKind>(cells["kind"], ignoreCase: true);
        var isSideStory = kind is BookKind.Bonus or BookKind.Event;
        var chapters = Enumerable.Range(1, Number(cells["chapters"])).Select(number =>
        {
            var file = Path.Combine(folder, isSideStory ? $"{cells["story"]}.tsv" : $"{cells["story"]}_{number}.tsv");
            return File.Exists(file) ? new ChapterTable(file, page, onMistake).Read(id, number) : null;
        });
        return new Book
        {
            Key = cells["book"],
            Title = cells["story"],
            Id = id,
            GameId = Number(cells["gameid"]),
            Universe = page.Name,
            Kind = kind,
            Number = Number(cells["number"]),
            Chapters = [.. chapters],
            NamesFrom = cells["names"] == "" ? 0 : Number(cells["names"]),
            Opens = isSideStory ? ReadOpening(cells["opens"]) : null,
            SoldAs = cells["sold"] == "" ? null : cells["sold"],
            Event = kind == BookKind.Event ? cells["event"] : null,
        };
    }

    private static Opening ReadOpening(string cell)
    {
        var parts = cell.Split('.').Select(Number).ToArray();
        return parts is [var book, var chapter, var scene] ? new Opening(book, chapter, scene) : new Opening(parts[0], 0, 0);
    }

    private static int Number(string cell) => int.Parse(cell, NumberStyles.None, CultureInfo.InvariantCulture);

    private static Book Bind(int gameId, List<Book> seasons) => new()
    {
        Key = $"game{gameId}",
        Title = $"{seasons[0].Title.Split('_')[0]}, all seasons",
        Id = seasons[0].Id,
        GameId = gameId,
        Universe = seasons[0].Universe,
        Kind = BookKind.Classic,
        Number = 1,
        Chapters = [.. seasons.SelectMany(season => season.Chapters)],
    };
}
