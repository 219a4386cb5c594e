using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Describes the books and a player's progress in them, in the format of the app's library.</summary>
internal sealed class ProgressReport(Library library, EventCalendar events, TimeProvider clock)
{
    /// <summary>All books, without any player's progress.</summary>
    public JsonObject Books()
    {
        var books = new JsonObject();
        foreach (var book in library.Books)
        {
            if (book.IsSideStory)
                books[book.Id.ToText()] = SideStory(book, isPaid: false, isFound: false, book.Opens!.Value.Chapter, host: book.Opens.Value.Book);
            else if (book.ReleasedCount > 0)
                books[book.Id.ToText()] = new JsonObject { ["cc"] = book.ReleasedCount.ToText() };
        }
        return books;
    }

    /// <summary>Progress in all books. The app resets its progress in any book that is missing here.</summary>
    public JsonObject Of(Player player)
    {
        var progress = new JsonObject();
        foreach (var book in library.Books)
        {
            var reading = new Reading(player, book, library, clock);
            var entry = book.IsSideStory
                ? SideStory(reading, book.Opens!.Value.Chapter, host: book.Opens.Value.Book)
                : new JsonObject { ["cc"] = book.ReleasedCount };
            entry["pg"] = new JsonArray(Numbers(Chapters(reading)));
            entry["energie"] = reading.Save.Energy.ToText();
            entry["energie_bonus"] = reading.Save.BonusEnergy.ToText();
            if (book.Kind == BookKind.MiniSeries && !reading.IsPaid(book))
                entry["p_nrj"] = "1";
            if (!book.IsSideStory && LastRead(reading) is { } last)
                entry["lc"] = new JsonArray(last);
            progress[$"b{book.Id.ToText()}"] = entry;
        }
        return progress;
    }

    /// <summary>Progress in a game that is read as one book: its seasons side by side in "s0", its bonus stories as "v1", "v2" and so on.</summary>
    public JsonObject OfClassic(Reading reading)
    {
        var chapters = Chapters(reading);
        var last = LastRead(reading);
        var (counts, done, lastRead) = (new JsonArray(), new JsonArray(), new JsonArray());
        var first = 0;
        foreach (var season in library.SeasonsOf(reading.Book.GameId))
        {
            counts.Add(season.ReleasedCount);
            done.Add(Numbers(chapters.Skip(first).Take(season.Chapters.Count)));
            if (last is not null && (int)last["ch"]! - first is > 0 and var chapter && chapter <= season.Chapters.Count)
            {
                // The app finds a season by its index, so the seasons before it need an entry, too.
                while (lastRead.Count < season.Number - 1)
                    lastRead.Add(new JsonObject());
                lastRead.Add(new JsonObject { ["ch"] = chapter, ["ts"] = (long)last["ts"]! });
            }
            first += season.Chapters.Count;
        }
        var progress = new JsonObject { ["s0"] = new JsonObject { ["sl"] = counts, ["pg"] = done, ["lc"] = lastRead } };
        foreach (var story in library.SideStories(reading.Book.GameId))
        {
            var side = new Reading(reading.Player, story, library, clock);
            var entry = SideStory(side, AbsoluteChapter(reading.Book, story.Opens!.Value), host: null);
            entry["pg"] = new JsonArray(Numbers(Chapters(side)));
            progress[$"v{story.Number.ToText()}"] = entry;
        }
        return progress;
    }

    private JsonObject SideStory(Reading reading, int chapter, int? host) =>
        SideStory(reading.Book, reading.Player.BoughtBooks.Contains(reading.Book.Id), reading.IsFound(reading.Book), chapter, host);

    /// <summary>"sc" is the scene that opens the story, until it is found. "p" is the kind of payment, until the story is bought.</summary>
    private JsonObject SideStory(Book book, bool isPaid, bool isFound, int chapter, int? host)
    {
        var entry = new JsonObject();
        if (host is { } parent)
            (entry["bk"], entry["index"]) = (parent.ToText(), book.Number.ToText());
        if (!isPaid)
            entry["p"] = book.SoldAs is null ? "free" : "diam";
        if (chapter > 0)
            entry["ch"] = chapter.ToText();
        if (chapter > 0 && !isFound)
            entry["sc"] = book.Opens!.Value.Scene.ToText();
        if (book.Event is { } name)
            entry["x2"] = events.EndOf(name).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        return entry;
    }

    /// <summary>For each chapter: -2 not released, -1 locked, 0 open, otherwise the progress.</summary>
    private static List<int> Chapters(Reading reading) =>
    [
        .. Enumerable.Range(1, reading.Book.Chapters.Count).Select(number =>
            reading.Book.Chapter(number) is null ? -2
            : reading.Save.Chapters.GetValueOrDefault(number) is { Progress: not ChapterSave.Locked } save ? save.Progress
            : reading.Book.IsSideStory || reading.IsOpen(number) ? 0
            : -1),
    ];

    private static JsonObject? LastRead(Reading reading)
    {
        var last = reading.Save.Chapters.Where(chapter => chapter.Value.ReadAt > 0).OrderBy(chapter => chapter.Value.ReadAt)
            .ThenBy(chapter => chapter.Key).LastOrDefault();
        return last.Value is null ? null : new JsonObject { ["ch"] = last.Key, ["ts"] = last.Value.ReadAt };
    }

    private static int AbsoluteChapter(Book classic, Opening opening) =>
        classic.Chapters.ToList().FindIndex(chapter => chapter?.Book == opening.Book && chapter.Number == opening.Chapter) + 1;

    private static JsonArray Numbers(IEnumerable<int> numbers) => [.. numbers.Select(number => (JsonNode)number)];
}
