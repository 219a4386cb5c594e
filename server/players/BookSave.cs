namespace Corvelle.Server;

/// <summary>A player's state in one book.</summary>
internal sealed class BookSave
{
    public int Energy { get; set; }

    public int BonusEnergy { get; set; }

    /// <summary>The player's day on which the energy was last filled up.</summary>
    public DateOnly FilledOn { get; set; }

    /// <summary>Day, in the player's calendar, on which the daily video was last rewarded.</summary>
    public DateOnly VideoSeenOn { get; set; }

    /// <summary>Names that the reader typed, by their placeholder without "$".</summary>
    public Dictionary<string, string> Names { get; init; } = [];

    /// <summary>The chapter being read.</summary>
    public int Chapter { get; set; } = 1;

    /// <summary>True after the previous chapter has ended, until this one is opened.</summary>
    public bool HasJustEnded { get; set; }

    public Dictionary<int, ChapterSave> Chapters { get; init; } = [];

    /// <summary>Unix time of the last step; 0 when there was none.</summary>
    public long FindLastStep() => Chapters.Values.Select(static chapter => chapter.ReadAt).DefaultIfEmpty().Max();

    public void TakeNames(BookSave other)
    {
        foreach (var (name, value) in other.Names)
            Names[name] = value;
    }

    /// <summary>Replaces the progress by that of another save. Purchases and rewards of both saves are kept.</summary>
    public void TakeChapters(IEnumerable<KeyValuePair<int, ChapterSave>> read)
    {
        var before = Chapters.ToList();
        Chapters.Clear();
        foreach (var (number, chapter) in read)
            Chapters[number] = chapter;
        foreach (var (number, chapter) in before.Where(static chapter => chapter.Value.Bought.Count + chapter.Value.Rewarded.Count > 0))
        {
            if (!Chapters.TryGetValue(number, out var save))
                Chapters[number] = save = new ChapterSave { Progress = ChapterSave.Locked };
            save.Bought.UnionWith(chapter.Bought);
            save.Rewarded.UnionWith(chapter.Rewarded);
        }
    }
}

/// <summary>A player's state in one chapter. A chapter that was never open has no entry.</summary>
internal sealed class ChapterSave
{
    public const int Done = 100;

    /// <summary>Progress of a chapter that isn't open, but has an entry because of purchases or rewards from an earlier reading.</summary>
    public const int Locked = -1;

    public int Scene { get; set; } = 1;

    public int Phrase { get; set; } = 1;

    /// <summary>Phrase of the second answer if the screen shows a choice; otherwise 0.</summary>
    public int Phrase2 { get; set; }

    /// <summary>-1 locked, 0 open, 1 to 99 being read, 100 done, 101 being read again.</summary>
    public int Progress { get; set; }

    /// <summary>Sum of the influence of all answers chosen so far.</summary>
    public int Score { get; set; }

    /// <summary>Unix time of the last step.</summary>
    public long ReadAt { get; set; }

    /// <summary>Lines whose reward was granted, as scene.phrase.</summary>
    public SortedSet<string> Rewarded { get; init; } = [];

    /// <summary>Lines whose secret scene was bought, as scene.phrase.</summary>
    public SortedSet<string> Bought { get; init; } = [];

    public bool IsDone => Progress >= Done;

    /// <summary>Returns to the first line. Rewards and purchases are kept.</summary>
    public void Restart()
    {
        (Scene, Phrase, Phrase2, Score) = (1, 1, 0, 0);
        Progress = IsDone ? Done + 1 : 1;
    }
}
