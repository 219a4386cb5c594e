namespace Corvelle.Server;

/// <summary>Every book that can be read, from the stories folder.</summary>
internal sealed class Library
{
    private readonly Dictionary<int, Book> _books;
    private readonly Dictionary<int, Book> _classics = [];

    public Library(string folder, Action<string> onMistake)
    {
        _books = new BookTable(folder, onMistake).Read();
        foreach (var game in Seasons.GroupBy(season => season.GameId))
            _classics[game.Key] = Bind(game.Key, [.. game.OrderBy(season => season.Number)]);
    }

    /// <summary>All books. Seasons come first, because the app attaches each bonus story to a season, which it must know by then.</summary>
    public IEnumerable<Book> Books => Seasons.Concat(_books.Values.Where(book => book.IsSideStory));

    /// <summary>All books, and the games that this player reads as one book.</summary>
    public IEnumerable<Book> BooksOf(Player player) =>
        Books.Concat(_classics.Values.Where(game => player.Books.ContainsKey(game.Key)));

    private IEnumerable<Book> Seasons => _books.Values.Where(book => !book.IsSideStory);

    public Book? Find(int id) => _books.GetValueOrDefault(id);

    /// <summary>The book whose save contains the names that this one uses. Some books use those that were typed in another one.</summary>
    public Book BookOfNames(Book book) => Find(book.NamesFrom) ?? book;

    public Book? FindClassic(int gameId) => _classics.GetValueOrDefault(gameId);

    public Book? FindSideStory(int gameId, int number) => SideStories(gameId).FirstOrDefault(book => book.Number == number);

    public IEnumerable<Book> SideStories(int gameId) => _books.Values.Where(book => book.IsSideStory && book.GameId == gameId);

    public IEnumerable<Book> SeasonsOf(int gameId) => Seasons.Where(book => book.GameId == gameId).OrderBy(book => book.Number);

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
