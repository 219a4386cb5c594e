using Corvelle.Engine;

namespace Corvelle;

/// <summary>A position within a chapter.</summary>
internal readonly record struct ProgressionValues(int sceneId, int phraseId, int phrase2Id);

/// <summary>The library, and the reader's position in it.</summary>
internal sealed partial class Progression : IStartable
{
    private Chapter? _currentChapter;
    private MainCharacter? _currentMainCharacter;
    private int _currentStory;

    public event Action? OnChapterChange;

    public event Action? OnMainCharacterChange;

    public event Action? OnBookChangedEvent;

    public static Progression Instance => Services.Get<Progression>();

    /// <summary>A game, a season or a side story.</summary>
    public AbstractBook? CurrentBook { get; private set; }

    public Chapter? CurrentChapter
    {
        get => _currentChapter;
        set
        {
            if (_currentChapter == value)
                return;
            _currentChapter = value;
            OnChapterChange?.Invoke();
        }
    }

    public ProgressionValues ProgressionValues { get; private set; }

    /// <summary>The heroine of the current book.</summary>
    public MainCharacter? MainCharacter
    {
        get => _currentMainCharacter;
        set
        {
            if (_currentMainCharacter == value)
                return;
            _currentMainCharacter = value;
            OnMainCharacterChange?.Invoke();
        }
    }

    public Game? CurrentGame => CurrentBook?.BookGame;

    public Universe? CurrentUniverse => CurrentGame?.Universe;

    public IReadOnlyList<SideStory>? SideStories => CurrentGame?.VelamyStories;

    public IReadOnlyList<SideStory>? EventStories => CurrentGame?.ExtraEventStories;

    /// <summary>Null if there is no current game, or if it has no seasons.</summary>
    public Season[]? Seasons => CurrentGame?.Seasons is { Count: > 0 } seasons ? [.. seasons] : null;

    /// <summary>From 1.</summary>
    public int CurrentSeasonId => CurrentChapter?.Season.SeasonIndex ?? 1;

    public int CurrentChapterSeasonRelativeId => CurrentChapter?.RelativeSeasonId ?? 1;

    public int CurrentChapterAbsoluteId => CurrentChapter?.AbsoluteConfigId ?? 1;

    public int LastChapterId => _currentStory != 0 ? 1 : CurrentGame?.MaxChaptersPerSeasonList?.Sum() ?? 0;

    /// <summary>The last released chapter.</summary>
    public int LastPlayableChapterID
    {
        get
        {
            int id = LastChapterId;
            while (_currentStory == 0 && CurrentGame?.GetChapter(id) is { IsReleased: false })
                id--;
            return id;
        }
    }

    /// <summary>The "new" marks of the whole library; in the single-story app, those of that game.</summary>
    public NotificationsHandler NotificationsHandler =>
        !ConfigSettings.Settings.aioBuild && CurrentGame is { } game ? game.NotificationsHandler : _notificationsHandler;

    /// <summary>Index of the current side story, or 0 for the main story.</summary>
    public static int GetCurrentStory() => Instance._currentStory;

    /// <param name="reload">Whether the story player, if there is one, requests the line of that story.</param>
    public static void SetCurrentStory(int story, bool reload)
    {
        Instance._currentStory = story;
        // The multi-story app sets the current book when it opens the next one.
        if (story == 0 && !ConfigSettings.Settings.aioBuild && Instance.CurrentBook is SideStory sideStory)
            Instance.SetCurrentBook(sideStory.BookGame);
        if (reload)
            HistoireGoogleFU.GetInstance()?.Reload();
    }

    /// <summary>Makes a book the current one. Its position isn't known yet.</summary>
    public void SetCurrentBook(AbstractBook? book)
    {
        if (book != CurrentBook)
        {
            CurrentBook = book;
            MainCharacter = book?.MainCharacter;
            if (book != null)
                OnBookChangedEvent?.Invoke();
        }
        ProgressionValues = default;
    }

    public void SetCurrentGame(string? machineName)
    {
        if (machineName == null)
            CurrentBook = null;
        else
            SetCurrentBook(GetGame(machineName));
    }

    public void SetCurrentProgressionValues(ProgressionValues progressionValues) => ProgressionValues = progressionValues;

    /// <summary>Clears the current book, chapter and side story.</summary>
    public void Reset()
    {
        CurrentBook = null;
        _currentChapter = null;
        _currentStory = 0;
        OnChapterChange?.Invoke();
    }

    /// <summary>Ignored in a side story, which has no chapters of its own.</summary>
    public void SetChapterStatus(Chapter? chapter, Chapter.ProgressionType progressionType)
    {
        if (_currentStory != 0 || chapter == null)
            return;
        Log.Debug($"Changing chapter {chapter.AbsoluteConfigId} status", $"{progressionType}");
        chapter.ProgressionStatus = progressionType;
    }

    public Season? GetCurrentSeason() => CurrentChapter?.Season;

    /// <summary>The chapter after the current one, possibly in the next season; null at the end of the game.</summary>
    public Chapter? GetNextChapter()
    {
        if (CurrentBook == null || CurrentChapter == null)
            return null;
        return CurrentChapter.Season.GetChapterFromRelativeId(CurrentChapter.RelativeSeasonId + 1)
            ?? (CurrentGame?.GetNextSeason() is { } next ? next.GetChapterFromRelativeId(0) ?? next.GetChapterFromRelativeId(1) : null);
    }

    public SideStory? GetStory(int id) => CurrentGame?.GetSideStory(id);

    public List<SecretScene>? GetAllSecretScenes() => CurrentGame?.GetAllSecretScenes();

    public override string ToString()
    {
        string position = $"""
            current chapter absolute Id : {CurrentChapterAbsoluteId}
            current scene Id : {ProgressionValues.sceneId}
            current phrase Id : {ProgressionValues.phraseId}
            current phrase 2 Id : {ProgressionValues.phrase2Id}

            """;
        if (CurrentGame is not { } game)
            return $"{position}\n There is no current game set...";
        string books = string.Concat(game.Seasons.Concat<AbstractBook>(game.VelamyStories).Select(book => $"{book} \n"));
        return $"{position}current Game : {game.DisplayName}\n"
            + (game.Seasons.Count > 0 ? books : "\n Progression has not been init. Call GetProgressionStatus to generate the graph");
    }
}
