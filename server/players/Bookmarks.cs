namespace Corvelle.Server;

/// <summary>
/// Finds the position at which a reader continues. If she uses several devices, one of
/// them may offer a chapter that she has finished on another.
/// </summary>
internal sealed class Bookmarks(Library library, TimeProvider clock)
{
    /// <summary>
    /// Returns the chapter that she opens, or her latest position if she has finished that chapter. This may be in a later
    /// season. But if she has just finished the previous season, because she reads the game again, this season starts anew.
    /// </summary>
    /// <param name="number">Number of the chapter that she opens.</param>
    public Bookmark Find(Reading reading, int number)
    {
        var isDone = reading.Save.Chapters.GetValueOrDefault(number) is { Progress: ChapterSave.Done };
        var opened = new Bookmark(reading, number, BeginsAnew: isDone);
        if (!isDone || reading.Book.IsSideStory)
            return opened;
        var last = FindSeasonReadLast(reading);
        var comesFromSeasonBefore = number == 1 && last.Book.Number < reading.Book.Number && last.ChapterSave.Progress == ChapterSave.Done;
        if (comesFromSeasonBefore)
            return opened;
        var present = last.Book.Number > reading.Book.Number ? last : reading;
        return new(present, present.Save.Chapter, BeginsAnew: present.Save.HasJustEnded && present.ChapterSave.Progress == ChapterSave.Done);
    }

    private Reading FindSeasonReadLast(Reading reading)
    {
        if (reading.Book.Kind == BookKind.Classic)
            return reading;
        var last = library.SeasonsOf(reading.Book.GameId).Where(reading.Player.HasBegun)
            // ReadAt counts whole seconds: in a tie the later season wins.
            .MaxBy(season => (reading.Player.Books[season.Key].FindLastStep(), season.Number))!;
        return last == reading.Book ? reading : new Reading(reading.Player, last, library, clock);
    }
}

/// <param name="BeginsAnew">The chapter starts again at its first line.</param>
internal readonly record struct Bookmark(Reading Reading, int Chapter, bool BeginsAnew);
