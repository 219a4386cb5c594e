namespace Corvelle.Server;

/// <summary>Where somebody goes on who reads on several devices: one of them may offer her what she has finished on another.</summary>
internal sealed class Bookmarks(Library library, TimeProvider clock)
{
    /// <summary>Where she is, maybe in a later season. But who comes from the season before, reading again, begins this one anew.</summary>
    /// <param name="number">The chapter that she opens.</param>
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
            .MaxBy(season => (reading.Player.Books[season.Key].FindLastStep(), season.Number))!;      // one second has room for both
        return last == reading.Book ? reading : new Reading(reading.Player, last, library, clock);
    }
}

/// <param name="BeginsAnew">What was read of the chapter counts no more.</param>
internal readonly record struct Bookmark(Reading Reading, int Chapter, bool BeginsAnew);
