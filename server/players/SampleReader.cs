namespace Corvelle.Server;

/// <summary>Creates a reader who is in the middle of several stories, as sample data.</summary>
internal static class SampleReader
{
    /// <summary>Book, chapter, progress in per cent, hours since then. In the last book the chapter is finished.</summary>
    private static readonly (int Book, int Chapter, int Progress, int HoursAgo)[] _readings = [(101, 2, 70, 1), (121, 1, 85, 26), (111, 1, 100, 90)];

    /// <summary>Bonus stories read to their end, and secret scenes found.</summary>
    private static readonly int[] _storiesRead = [202, 223];
    private static readonly string[] _found = ["saltnames", "saltkey", "lemon", "oldtent"];

    /// <summary>Chapters of a story that has left the library since. They still count.</summary>
    private const int ChaptersBefore = 8;

    /// <summary>Seconds since her first visit: the starter pack is offered for a little more than another day.</summary>
    private const int SecondsHere = 158_000;

    /// <summary>Time left until the event ends: a little more than three hours.</summary>
    private const int MinutesToEnd = 185;

    /// <summary>Time left until the next video is rewarded: a little more than two hours.</summary>
    private const int SecondsToVideo = 8049;

    public static Player Make(string id, Library library, TimeProvider clock)
    {
        var player = new Player { Id = id, Energy = 42, Diamonds = 128, Since = clock.GetUtcNow().ToUnixTimeSeconds() - SecondsHere };
        var books = library.BooksOf(player).ToDictionary(static book => book.Id);
        foreach (var (number, chapter, progress, hoursAgo) in _readings)
        {
            if (books.GetValueOrDefault(number) is not { } book || book.Chapter(chapter) is null)
                continue;                        // other stories than the demo's are served, or this one is being written
            var reading = new Reading(player, book, library, clock);
            reading.JumpTo(chapter);
            reading.Arrive();
            reading.ChapterSave.Progress = progress;
            foreach (var read in reading.Save.Chapters.Values)
                read.ReadAt -= hoursAgo * 3600;
        }
        foreach (var story in _storiesRead.Where(books.ContainsKey))
        {
            player.FoundStories.Add(story);
            player.BoughtBooks.Add(story);
            player.Save(books[story]).Chapters[1] = Read();
        }
        var before = player.Books["100"] = new BookSave();
        for (var chapter = 1; chapter <= ChaptersBefore; chapter++)
            before.Chapters[chapter] = Read();
        player.Pictures.UnionWith(_found);
        EarnRewards(player, clock);
        return player;
    }

    /// <summary>Sets the end of the first event to about three hours from now.</summary>
    public static void HurryEvent(EventCalendar events, TimeProvider clock)
    {
        if (events.Events.FirstOrDefault() is { } first)
            events.SetEnd(first, clock.GetUtcNow().AddMinutes(MinutesToEnd));
    }

    /// <summary>Prepares rewards to claim: the fourth daily gift in a row, and the prize of a challenge.</summary>
    private static void EarnRewards(Player player, TimeProvider clock)
    {
        player.Gifts.Previous = 2;
        player.Gifts.Current = 3;
        player.Gifts.Day = Reading.Today(player, clock);
        player.GiftsTaken = 4;
        player.NextVideoAt = clock.GetUtcNow().ToUnixTimeSeconds() + SecondsToVideo;
        foreach (var (challenge, levels) in new[] { (1, 1), (2, 2), (3, 1), (4, 1) })
            player.ChallengeLevels[challenge] = levels;
    }

    private static ChapterSave Read() => new() { Progress = ChapterSave.Done };
}
