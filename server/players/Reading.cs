namespace Corvelle.Server;

/// <summary>One player in one book: her position, the open chapters, and what each step costs and earns.</summary>
internal sealed class Reading
{
    public const int FullEnergy = 100;

    /// <summary>What the video of the day brings in the single-story app.</summary>
    public const int VideoEnergy = 20;

    private const int SequenceEnergy = 5;
    private const int ChapterDiamonds = 1;

    private readonly Library _library;
    private readonly TimeProvider _clock;

    public Reading(Player player, Book book, Library library, TimeProvider clock)
    {
        (Player, Book, _library, _clock) = (player, book, library, clock);
        Save = Purse = player.Save(book);
        var today = Today(player, clock);
        if (Save.FilledOn != today)
        {
            var filled = Math.Max(Save.Energy, MaxEnergy);
            if (Save.FilledOn != default)
                EnergyOfTheDay = filled - Save.Energy;
            (Save.Energy, Save.FilledOn) = (filled, today);
        }
    }

    public Player Player { get; }

    public Book Book { get; }

    public BookSave Save { get; }

    /// <summary>Save whose energy is shown here: for the bonus stories of a game that is read as one book, the save of that game.</summary>
    public BookSave Purse { get; internal set; }

    /// <summary>Energy added because this is the first request of a new day; otherwise 0.</summary>
    public int EnergyOfTheDay { get; }

    /// <summary>True until the reward for today's video has been given.</summary>
    public bool IsVideoOpen => Save.VideoSeenOn != Today(Player, _clock);

    /// <summary>The single-story app offers its daily video at 100 or less, so it starts with more.</summary>
    public int MaxEnergy => Book.Kind == BookKind.Classic ? 150 : FullEnergy;

    public Chapter Chapter => IsOpen(Save.Chapter) ? Book.Chapter(Save.Chapter)! : throw new RequestRefusedException("this chapter isn't open");

    public ChapterSave ChapterSave => Open(Save.Chapter);

    public StoryRow Row => Chapter.Find(new Place(ChapterSave.Scene, ChapterSave.Phrase)) ?? Rewind();

    public StoryRow? SecondAnswer => Chapter.Find(new Place(ChapterSave.Scene, ChapterSave.Phrase2));

    /// <summary>
    /// True if steps cost no energy: in the first chapter of a game, in bonus stories,
    /// in bought books, and in mini-series that aren't for sale.
    /// </summary>
    public bool IsFree => Book.IsSideStory || Player.BoughtBooks.Contains(Book.Id)
        || (Book.Kind == BookKind.MiniSeries ? Book.SoldAs is null : Book.Number == 1 && Save.Chapter == 1);

    /// <summary>Entrances to the secret scenes of all open chapters, latest first.</summary>
    private IEnumerable<SecretDoor> Doors =>
        from chapter in Save.Chapters.OrderByDescending(static chapter => chapter.Value.ReadAt)
        from row in Book.Chapter(chapter.Key)?.Rows.Reverse() ?? []
        where row.SecretNext is not null
        select new SecretDoor(chapter.Key, row.Place, chapter.Value);

    /// <summary>Every season can be begun, also in a game that is read as one book.</summary>
    public bool IsOpen(int number)
    {
        if (Book.Chapter(number) is not { } chapter)
            return false;
        if (Book.IsSideStory)
            return IsFound(Book) && IsPaid(Book);
        if (chapter.Number == 1 || Save.Chapters.GetValueOrDefault(number) is { Progress: not ChapterSave.Locked })
            return true;
        var before = number - 1;
        while (before > 0 && Book.Chapter(before) is null)
            before--;
        return before == 0 || Save.Chapters.GetValueOrDefault(before) is { IsDone: true };
    }

    /// <summary>A bonus story is found once the reader has reached the scene that opens it; one without such a scene is found from the start.</summary>
    public bool IsFound(Book story) => story.Opens is not { Chapter: > 0 } || Player.FoundStories.Contains(story.Id);

    public bool IsPaid(Book book) => book.SoldAs is null || Player.BoughtBooks.Contains(book.Id);

    /// <summary>The player's own date.</summary>
    public static DateOnly Today(Player player, TimeProvider clock) =>
        DateOnly.FromDateTime(clock.GetLocalNow().DateTime).AddDays(player.DaysAhead);

    public void OpenChapter(int number, bool beginsAnew)
    {
        Save.Chapter = number;
        if (beginsAnew)
            ChapterSave.Restart();
        RepeatQuestion();
        Arrive();
    }

    /// <summary>
    /// If the reader left at a choice, moves her back to its question, which her screen
    /// no longer shows, and returns the energy for that step.
    /// </summary>
    public void RepeatQuestion()
    {
        if (SecondAnswer is not { } second)
            return;
        StoryRow[] answers = [Row, second];
        if (Chapter.Rows.Where(row => Chapter.Follow(row, row.Next).SequenceEqual(answers)).ToArray() is not [{ Types: [], WonPicture: null } question])
            return;
        (ChapterSave.Phrase, ChapterSave.Phrase2) = (question.Place.Phrase, 0);
        if (!IsFree && Save.Energy < MaxEnergy)
            Save.Energy++;
    }

    public void GoTo(IReadOnlyList<StoryRow> rows)
    {
        var save = ChapterSave;
        (save.Scene, save.Phrase) = rows[0].Place;
        save.Phrase2 = rows.Count > 1 ? rows[1].Place.Phrase : 0;
        Arrive();
    }

    /// <summary>Stores what the current line causes: progress, time of reading, a won picture, found bonus stories.</summary>
    public void Arrive()
    {
        var save = ChapterSave;
        save.Progress = Math.Max(save.Progress, 1);
        save.ReadAt = _clock.GetUtcNow().ToUnixTimeSeconds();
        foreach (var other in Player.Books.Values.SelectMany(static book => book.Chapters.Values).Where(other => other != save && other.ReadAt >= save.ReadAt))
            other.ReadAt = save.ReadAt - 1;      // so that this chapter stays the latest, even if the clock was ahead before
        Save.HasJustEnded = false;
        if (Row.WonPicture is { } picture)
            Player.Pictures.Add(picture);
        foreach (var story in StoriesHidden(Chapter).Where(story => story.Opens!.Value.Scene <= save.Scene))
            Player.FoundStories.Add(story.Id);
    }

    /// <summary>Puts the player on the first line of a chapter, with all before it read, found and won, and nothing after it.</summary>
    public void JumpTo(int number)
    {
        Save.Chapters.Clear();
        (Save.Chapter, Save.HasJustEnded) = (1, false);
        for (var at = 1; at <= Book.Chapters.Count; at++)
        {
            if (Book.Chapter(at) is not { } chapter)
                continue;
            if (at <= number)
                Save.Chapter = at;
            if (at < number)
            {
                var read = Open(at);
                (read.Progress, read.ReadAt) = (ChapterSave.Done, _clock.GetUtcNow().ToUnixTimeSeconds());
                AddNames(chapter);
            }
            Set(Player.FoundStories, StoriesHidden(chapter).Select(static story => story.Id), isOwned: at < number);
            Set(Player.Pictures, chapter.Rows.Select(static row => row.WonPicture).OfType<string>(), isOwned: at < number);
        }
    }

    /// <summary>Adds an example for each name that the reader would have typed in a skipped chapter, because later texts contain it.</summary>
    private void AddNames(Chapter skipped)
    {
        var names = Player.Save(_library.BookOfNames(Book)).Names;
        names.TryAdd("firstname", "Nora");
        foreach (var asked in skipped.Rows.Select(static row => row.Cells.GetValueOrDefault("var", "").TrimStart('$')).Where(static name => name != ""))
            names.TryAdd(asked, $"{char.ToUpperInvariant(asked[0])}{asked[1..]}");
    }

    /// <summary>Takes one energy from the first balance that has any. Returns false if all are empty.</summary>
    public bool PayStep()
    {
        if (IsFree)
            return true;
        if (Save.Energy > 0)
            Save.Energy--;
        else if (Save.BonusEnergy > 0)
            Save.BonusEnergy--;
        else if (Player.Energy > 0)
            Player.Energy--;
        else
            return false;
        return true;
    }

    public void PayVideo()
    {
        Save.VideoSeenOn = Today(Player, _clock);
        Save.Energy += VideoEnergy;
    }

    public bool IsRewarded(StoryRow row) =>
        !Book.IsSideStory && (row.EndsSequence || row.EndsChapter) && !ChapterSave.Rewarded.Contains(row.Place.Name);

    public void GrantReward(StoryRow row, bool isDoubled)
    {
        if (!IsRewarded(row))
            return;
        ChapterSave.Rewarded.Add(row.Place.Name);
        var reward = RewardAt(row);
        if (isDoubled)
            reward = reward with { Number = 2 * reward.Number };
        if (reward.Kind == GoodsKind.Energy && Book.Kind == BookKind.Classic)
            Save.Energy += reward.Number;
        else
            reward.PayTo(Player);
    }

    public static Goods RewardAt(StoryRow row) =>
        row.EndsChapter ? new(GoodsKind.Diamonds, ChapterDiamonds) : new(GoodsKind.Energy, SequenceEnergy);

    /// <summary>True if her score opens the secret scene offered at this line, or if she has won its picture in an earlier reading.</summary>
    public bool HasEarned(StoryRow row) =>
        ChapterSave.Score >= row.SecretScore || Chapter.PictureBehind(row) is { } picture && Player.Pictures.Contains(picture);

    public bool HasBought(StoryRow row) => ChapterSave.Bought.Contains(row.Place.Name);

    /// <summary>The secret scene offered at this line, even if the reader has moved on since.</summary>
    public SecretDoor? FindDoor(int chapter, Place place) => Doors.FirstOrDefault(door => door.Chapter == chapter && door.Place == place);

    /// <summary>The last secret scene that she has reached and not bought, for requests that don't name its line.</summary>
    public SecretDoor? FindDoor() => Doors.FirstOrDefault(static door => door is { IsBought: false, IsMet: true });

    /// <summary>Marks the chapter as done and goes to the next one, if it is released, at the line where she left it.</summary>
    public void EndChapter()
    {
        ChapterSave.Progress = ChapterSave.Done;
        ChapterSave.ReadAt = _clock.GetUtcNow().ToUnixTimeSeconds();
        if (Book.Chapter(Save.Chapter + 1) is null)
            return;
        Save.Chapter++;
        Save.HasJustEnded = true;
        Open(Save.Chapter);
    }

    private static void Set<T>(SortedSet<T> owned, IEnumerable<T> items, bool isOwned)
    {
        if (isOwned)
            owned.UnionWith(items);
        else
            owned.ExceptWith(items);
    }

    /// <summary>The bonus stories that a scene of this chapter opens.</summary>
    private IEnumerable<Book> StoriesHidden(Chapter chapter) => _library.SideStories(Book.GameId)
        .Where(story => story.Opens is { } opens && opens.Book == chapter.Book && opens.Chapter == chapter.Number);

    private ChapterSave Open(int number)
    {
        if (!Save.Chapters.TryGetValue(number, out var save))
            Save.Chapters[number] = save = new ChapterSave();
        save.Progress = Math.Max(save.Progress, 0);
        return save;
    }

    /// <summary>Returns to the first line, because the saved one was removed from the chapter.</summary>
    private StoryRow Rewind()
    {
        (ChapterSave.Scene, ChapterSave.Phrase, ChapterSave.Phrase2) = (1, 1, 0);
        return Chapter.Find(Place.First)!;
    }
}
