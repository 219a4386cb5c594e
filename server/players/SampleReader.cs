namespace Corvelle.Server;

/// <summary>Somebody who is in the middle of several stories, so that a library has something to remember.</summary>
internal static class SampleReader
{
    /// <summary>Book, chapter, how far into it in per cent, hours since then. One book is read to its end.</summary>
    private static readonly (int Book, int Chapter, int Progress, int HoursAgo)[] _readings = [(101, 2, 70, 1), (121, 1, 85, 26), (111, 1, 100, 90)];

    public static Player Make(string id, Library library, TimeProvider clock)
    {
        var player = new Player { Id = id, Energy = 42, Diamonds = 128 };
        var books = library.BooksOf(player).ToDictionary(static book => book.Id);
        foreach (var (number, chapter, progress, hoursAgo) in _readings)
        {
            if (!books.TryGetValue(number, out var book))
                continue;                        // other stories than the demo's are served
            var reading = new Reading(player, book, library, clock);
            reading.JumpTo(chapter);
            reading.Arrive();
            reading.ChapterSave.Progress = progress;
            reading.ChapterSave.ReadAt -= hoursAgo * 3600;
        }
        return player;
    }
}
