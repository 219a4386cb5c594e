using Corvelle.Engine;

namespace Corvelle;

/// <summary>The place inside a chapter.</summary>
internal readonly record struct ProgressionValues(int sceneId, int phraseId, int phrase2Id);

/// <summary>The library, and where the reader is in it.</summary>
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

    /// <summary>None without a game, and for one without seasons.</summary>
    public Season[]? Seasons => CurrentGame?.Seasons is { Count: > 0 } seasons ? [.. seasons] : null;

    /// <summary>From 1.</summary>
    public int CurrentSeasonId => CurrentChapter?.Season.SeasonIndex ?? 1;

    public int CurrentChapterSeasonRelativeId => CurrentChapter?.RelativeSeasonId ?? 1;

    public int CurrentChapterAbsoluteId => CurrentChapter?.AbsoluteConfigId ?? 1;

    public int LastChapterId => _currentStory != 0 ? 1 : CurrentGame?.MaxChaptersPerSeasonList?.Sum() ?? 0;

    /// <summary>The last one that is out.</summary>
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

    /// <summary>The multi-story app shows what is new everywhere, the other one in its own game.</summary>
    public NotificationsHandler NotificationsHandler =>
        !ConfigSettings.Settings.aioBuild && CurrentGame is { } game ? game.NotificationsHandler : _notificationsHandler;

    /// <summary>0 is the main story, else the index of a side story.</summary>
    public static int GetCurrentStory() => Instance._currentStory;

    /// <param name="reload">The reading screen, if there is one, shows that story's line.</param>
    public static void SetCurrentStory(int story, bool reload)
    {
        Instance._currentStory = story;
        // In the app with one game nobody else goes back to the main book.
        if (story == 0 && !ConfigSettings.Settings.aioBuild && Instance.CurrentBook is SideStory sideStory)
            Instance.SetCurrentBook(sideStory.BookGame);
        if (reload)
            HistoireGoogleFU.GetInstance()?.Reload();
    }

    /// <summary>Opens a book, at no place yet.</summary>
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

    /// <summary>Nothing is being read.</summary>
    public void Reset()
    {
        CurrentBook = null;
        _currentChapter = null;
        _currentStory = 0;
        OnChapterChange?.Invoke();
    }

    /// <summary>Only the main story has chapters that are done one by one. The reader may have left it by now.</summary>
    public void SetChapterStatus(Chapter? chapter, Chapter.ProgressionType progressionType)
    {
        if (_currentStory != 0 || chapter == null)
            return;
        Log.Debug($"Changing chapter {chapter.AbsoluteConfigId} status", $"{progressionType}");
        chapter.ProgressionStatus = progressionType;
    }

    public Season? GetCurrentSeason() => CurrentChapter?.Season;

    /// <summary>The one after the current chapter, maybe in the next season. None at the end of the game.</summary>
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
