/*
 * Builds the books from the list in books.tsv. Read goes through its lines, and ReadBook finds the
 * universe page of a line and lets a ChapterTable read each chapter file. The helpers refuse a
 * line with a FormatException, which Read catches and reports before it goes on with the next
 * line. Checks that depend on other lines wait until the whole list is read: typed names,
 * openings, and chapter files without a book. The fields gather what these checks need, so an
 * instance serves one call of Read; a second would find the numbers already used.
 */
using System.Globalization;

namespace Corvelle.Server;

/// <summary>Reads the list of all books, and their chapters. Each mistake is reported with file and line.</summary>
internal sealed class BookTable(string folder, Action<string> onMistake)
{
    private const string List = "books.tsv";

    private static readonly string[] _needed = ["book", "gameid", "game", "kind", "number", "story", "chapters"];
    private static readonly string[] _further = ["names", "opens", "sold", "event"];

    /// <summary>Names that exist in every book, even if no chapter asks for them.</summary>
    private static readonly string[] _ownNames = ["$firstname", "$name"];

    private readonly List<UniversePage> _pages = [];
    /// <summary>
    /// Names is the id of the book whose typed names the chapter uses: the chapter's own book, or
    /// the one in the column "names".
    /// </summary>
    private readonly List<(int Names, ChapterTable Table)> _chapters = [];
    private readonly HashSet<string> _files = [];
    private readonly Dictionary<int, Book> _books = [];

    /// <summary>Returns the books by id. A line that can't be read is reported and left out.</summary>
    public Dictionary<int, Book> Read()
    {
        var path = Path.Combine(folder, List);
        if (!File.Exists(path))
        {
            onMistake($"{path} is missing. It lists all stories, so there is nothing to read.");
            return _books;
        }
        var table = new Table(path);
        if (!table.CheckColumns(_needed, _further, mistake => Tell(1, mistake)))
            return _books;
        // Loaded before the lines, because ReadBook looks for the page that lists the game.
        _pages.AddRange(Directory.GetFiles(folder, "*.md").Order(StringComparer.Ordinal).Select(static page => new UniversePage(page)));
        // Remembers where each accepted book stands, so that a wrong opening can still be reported
        // with its line after the loop.
        var lines = new Dictionary<Book, int>();
        foreach (var row in table.Rows)
        {
            try
            {
                var book = ReadBook(row);
                if (!_books.TryAdd(book.Id, book))
                    throw new FormatException($"book: the number {book.Id} is already used by a line above");
                lines[book] = row.Line;
            }
            catch (FormatException mistake)
            {
                Tell(row.Line, mistake.Message);
            }
        }
        CheckNames();
        // An opening may point to a book further down in the list, so this can't be checked in the
        // loop. Chapter 0 needs no scene, because such a story is open from the start.
        foreach (var (story, line) in lines.Where(entry => entry.Key.Opens is { Chapter: > 0 } place && !IsThere(place)))
            Tell(line, $"opens: this scene doesn't exist, so readers can't find {story.Title}");
        // Except compares the paths as text, so ReadChapter must build them from the same folder.
        // The column "phrase" tells chapters from other tables.
        foreach (var file in Directory.GetFiles(folder, "*.tsv").Except(_files).Where(static file => new Table(file).Columns.Contains("phrase")))
            onMistake($"{Path.GetFileName(file)}:1: this chapter belongs to no book; check \"story\" and \"chapters\" in {List}");
        return _books;
    }

    private void CheckNames()
    {
        // Books that share names are checked together: if book 121 has 101 in "names", a name
        // typed in 101 is known in 121, and the other way round.
        foreach (var chapters in _chapters.GroupBy(static chapter => chapter.Names, static chapter => chapter.Table))
        {
            var names = chapters.SelectMany(static chapter => chapter.TypedNames).Concat(_ownNames).ToHashSet();
            foreach (var chapter in chapters)
                chapter.CheckNames(names);
        }
    }

    /// <summary>True if the scene exists, or can still be added because its chapter isn't released.</summary>
    private bool IsThere(Opening place) => _books.GetValueOrDefault(place.Book) is { } book && place.Chapter <= book.Chapters.Count
        && (book.Chapter(place.Chapter) is not { } chapter || chapter.Find(new Place(place.Scene, 1)) is not null);

    private Book ReadBook(TableRow row)
    {
        var page = _pages.Find(page => page.Lists(row["game"]))
            ?? throw new FormatException($"game: \"{row["game"]}\" must be in `backticks` on the page (NAME.md) of its universe");
        if (!Enum.TryParse<BookKind>(row["kind"], ignoreCase: true, out var kind) || kind == BookKind.Classic)
            throw new FormatException($"kind: \"{row["kind"]}\" is unknown; use season, miniseries, bonus or event");
        var id = Number(row, "book");
        var isSideStory = kind is BookKind.Bonus or BookKind.Event;
        var names = row["names"] == "" ? 0 : Number(row, "names");
        Chapter? ReadChapter(int number)
        {
            // A season "harbour" with two chapters is read from harbour_1.tsv and harbour_2.tsv, a
            // side story of that name from harbour.tsv. A missing file means that the chapter is
            // announced but not released.
            var file = Path.Combine(folder, isSideStory ? $"{row["story"]}.tsv" : $"{row["story"]}_{number}.tsv");
            if (!File.Exists(file))
                return null;
            // Noted before the table is read, so a chapter that stays closed isn't also reported
            // as belonging to no book.
            _files.Add(file);
            var table = new ChapterTable(file, page, onMistake);
            _chapters.Add((names == 0 ? id : names, table));
            return table.Read(id, number);
        }
        // The values are worked out in this order, so a wrong "gameid" or "number" refuses the
        // line before its chapters are read, and a wrong "opens" only afterwards.
        return new Book
        {
            Key = row["book"],
            Title = row["story"],
            Id = id,
            GameId = Number(row, "gameid"),
            Universe = page.Name,
            Kind = kind,
            Number = Number(row, "number"),
            Chapters = [.. Enumerable.Range(1, Number(row, "chapters")).Select(ReadChapter)],
            NamesFrom = names,
            Opens = isSideStory ? ReadOpening(row) : null,
            SoldAs = row["sold"] == "" ? null : row["sold"],
            Event = kind == BookKind.Event ? row["event"] : null,
        };
    }

    /// <summary>
    /// "101" gives chapter 0 and scene 0 of book 101; "101.1.2" gives chapter 1, scene 2. An empty
    /// cell is refused as well, so each side story needs an opening.
    /// </summary>
    private static Opening ReadOpening(TableRow row) => row["opens"].Split('.') switch
    {
        [var book] => new(Number(row, "opens", book), 0, 0),
        [var book, var chapter, var scene] => new(Number(row, "opens", book), Number(row, "opens", chapter), Number(row, "opens", scene)),
        _ => throw new FormatException($"opens: \"{row["opens"]}\" must be written as book.chapter.scene, such as 101.1.2"),
    };

    private static int Number(TableRow row, string column) => Number(row, column, row[column]);

    /// <summary>
    /// Takes digits only, without sign or spaces, and refuses numbers too large for an int. The
    /// message shows the whole cell, so for "101.x.2" it quotes all of that and not just "x".
    /// </summary>
    private static int Number(TableRow row, string column, string part) => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new FormatException($"{column}: \"{row[column]}\" isn't a whole number");

    private void Tell(int line, string mistake) => onMistake($"{List}:{line}: {mistake}");
}
