using Corvelle.Engine;

namespace Corvelle;

/// <summary>A season of a game with its chapters, and the chapter where the reader continues.</summary>
internal sealed partial class Season : AbstractBook
{
    private const long NeverPlayed = -1;

    private readonly List<Chapter> _chapters = [];
    private readonly List<SideStory> _velamyStories = [];
    private bool _forceDisplay;
    private Chapter? _lastChapterPlayed;
    private long _readAt = NeverPlayed;
    private List<Chapter> _playableChaptersCache = [];
    private List<SideStory>? _listVelamyStoriesCache;
    private List<SecretScene>? _allSecretScenesCache;

    public Season(Json json, Game game) : this(game)
    {
        SetStaticGraphJson(json);
        NotificationsHandler.Name = MachineName;
        RegisterEvents();
    }

    /// <summary>Creates a season that exists on the server but not in the app's own data.</summary>
    /// <param name="chapters">Progress of each chapter; null if it isn't known yet.</param>
    public Season(int seasonId, List<int>? chapters, int chapterCount, Game game, int bookId) : this(game)
    {
        (SeasonIndex, ID) = (seasonId, bookId);
        (HasTutorial, HasPreviously) = (seasonId == 1, seasonId > 1);
        SetArtwork(new Json());
        NotificationsHandler.Name = MachineName;
        SetProgression(chapters, chapterCount);
        RegisterEvents();
        RegisterToProgression();
    }

    private Season(Game game) => Game = game;

    public Game Game { get; }

    /// <summary>From 1.</summary>
    public int SeasonIndex { get; private set; }

    /// <summary>In reading order. The first may be a chapter zero.</summary>
    public IReadOnlyList<Chapter> Chapters => _chapters;

    /// <summary>Number of chapters in the app's own data.</summary>
    public int MaxChaptersCountJSON { get; private set; }

    /// <summary>Number of chapters according to the server.</summary>
    public int MaxChaptersCountServer { get; private set; }

    /// <summary>Whether chapter zero is a tutorial.</summary>
    public bool HasTutorial { get; private set; }

    /// <summary>Whether chapter zero is a summary of earlier seasons.</summary>
    public bool HasPreviously { get; private set; }

    public bool HasChapterZero => HasPreviously || HasTutorial;

    /// <summary>Number of the first chapter: 0 or 1.</summary>
    public int StartIndex => _chapters is [var first, ..] ? first.RelativeSeasonId : 0;

    /// <summary>Unix seconds: when the season was last read, or when the previous season was finished.</summary>
    public long LastChapterPlayedTimeStamp { get; private set; } = NeverPlayed;

    /// <summary>The chapter where the reader continues; null in a season without chapters.</summary>
    public Chapter? LastChapterPlayed => _lastChapterPlayed
        ?? (IsInProgress ? PlayableChapters.LastOrDefault(chapter => chapter.HasAlreadyBeenPlayed) : null)
        ?? FirstPlayableChapter;

    /// <summary>The chapters that are listed. The multi-story app leaves out the tutorial.</summary>
    public IReadOnlyList<Chapter> PlayableChapters
    {
        get
        {
            if (!ConfigSettings.Settings.aioBuild)
                return _chapters;
            if (_playableChaptersCache.Count == 0)
                _playableChaptersCache = _chapters.FindAll(chapter => chapter.ChapterType != Chapter.ChapterTypeEnum.TUTORIAL);
            return _playableChaptersCache;
        }
    }

    public Chapter? FirstPlayableChapter => PlayableChapters.FirstOrDefault();

    public override string MachineName => $"{Game.MachineName} seasonID: {SeasonIndex}";

    public override string RootMachineName => Game.MachineName;

    public override Game BookGame => Game;

    public override AbstractBook HostBook => IsHostBook ? this : Game;

    public override bool IsReleased => _chapters is [var first, ..] && first.IsReleased;

    /// <summary>
    /// Whether to show the pass to read a mini-series without energy. Until it is bought, it is shown only while a released chapter is unread,
    /// and not for a single chapter, for which the daily energy is enough.
    /// </summary>
    public bool ShowsPass => Type == BookType.MiniSeries
        && (IsPurchased
            || PlayableChapters.Count(static chapter => chapter.IsReleased) > 1
                && PlayableChapters.Any(static chapter => chapter is { IsReleased: true, HasBeenCompleted: false }));

    /// <summary>Some seasons are listed before their release.</summary>
    public bool IsDisplayableInUI => _forceDisplay || IsReleased;

    public bool IsInProgress => _chapters.Exists(chapter => chapter.HasAlreadyBeenPlayed);

    public override float ProgressionPercent => PlayableChapters.Count == 0
        ? 0
        : PlayableChapters.Average(chapter => Math.Max(0, chapter.ProgressionPercent)).DecimalCeilTruncate();

    public int SecretScenesToUnlockCount => _chapters.Sum(chapter => chapter.SecretScenesToUnlockCount);

    public int SecretScenesUnlockedCount => _chapters.Sum(chapter => chapter.SecretScenesUnlockedCount);

    public bool SecretScenesCompleted => _chapters.TrueForAll(chapter => chapter.SecretScenesCompleted);

    /// <summary>The bonus stories that can be found in this season.</summary>
    public IReadOnlyList<SideStory> ListVelamyStories =>
        _listVelamyStoriesCache ??= [.. Game.VelamyStories.Where(story => story.IsInSeason(this) && story.IsReleased)];

    /// <summary>True at the first line of chapter 1 if the heroine is to be named. In the single-story app, not in a first season with a tutorial.</summary>
    public override bool DoNeedInputTokenFromPlayer
    {
        get => MainCharacter.IsToBeNamed
            && Progression.Instance is { ProgressionValues: { sceneId: 1, phraseId: 1 }, CurrentChapterSeasonRelativeId: 1 }
            && (SeasonIndex > 1 || !HasTutorial || ConfigSettings.Settings.aioBuild);
        set => base.DoNeedInputTokenFromPlayer = value;
    }

    public override string DisplayName
    {
        get
        {
            string number = Game.Seasons.Count > 1 ? $" {SeasonIndex}" : "";
            return Type switch
            {
                BookType.LongRunner => i18n.Translate("SEASON_LONGRUNNER") + number,
                BookType.MiniSeries => i18n.Translate("SEASON_MINISERIES") + number,
                _ => $"{i18n.Translate("SAISON")} {SeasonIndex}",
            };
        }
    }

    public override string DisplayDescription => i18n.Translate($"{Game.MachineName}_{SeasonIndex}_DESC".ToUpperInvariant());

    /// <summary>The season's subtitle or, if it has none, the game's; null if there is neither.</summary>
    public string? DisplaySubtitle => OwnSubtitle ?? Game.DisplaySubtitle;

    /// <summary>The title on its cover, below the name of the game.</summary>
    public string DisplayTitle => Type == BookType.MiniSeries ? DisplayName : OwnSubtitle ?? DisplayName;

    private string? OwnSubtitle =>
        i18n.GetInstance().TryGetTranslation($"{Game.MachineName.ToUpperInvariant()}_{SeasonIndex}_CATCHLINE", out string? text) ? text : null;

    public string DisplaySubtitleWithSeasonIndex => DisplaySubtitle + (SeasonIndex > 1 ? $" #{SeasonIndex}" : "");

    public Chapter? GetChapterFromAbsoluteId(int id) => _chapters.Find(chapter => chapter.AbsoluteConfigId == id);

    public Chapter? GetChapterFromRelativeId(int id) => _chapters.Find(chapter => chapter.RelativeSeasonId == id);

    public IReadOnlyList<SecretScene> GetAllSecretScenes() =>
        _allSecretScenesCache ??= [.. _chapters.SelectMany(chapter => chapter.SecretScenes)];

    /// <summary>Adds a bonus story, whose "new" marks then count for the season, too.</summary>
    public void AddSideStory(SideStory? sideStory)
    {
        if (sideStory is null or { IsEventStory: true } || _velamyStories.Exists(known => known.Index == sideStory.Index))
            return;
        NotificationsHandler.AddHandler(sideStory.NotificationsHandler);
        _velamyStories.Add(sideStory);
    }

    /// <param name="timestamp">Unix seconds.</param>
    public void SetLastChapterPlayed(int relativeChapterId, long timestamp)
    {
        if (relativeChapterId == 0 && HasTutorial && ConfigSettings.Settings.aioBuild)
            relativeChapterId = 1;
        if (FindForMarker(relativeChapterId) is { } chapter)
            SetLastChapterPlayed(chapter, timestamp);
    }

    /// <summary>Makes this the chapter where the reader continues or, if it is completed, the next one. Ignored unless the timestamp is newer.</summary>
    public void SetLastChapterPlayed(Chapter chapter, long timestamp)
    {
        if (timestamp == _readAt)
            return;                              // already noted for a line read in the same second
        if (timestamp < _readAt)
        {
            Log.Warning(nameof(SetLastChapterPlayed), $"Could not set last chapter played ({chapter.RelativeSeasonId}) in Season {MachineName} "
                + "because timestamp is equal or less than _lastChapterPlayedTimeStamp");
            return;
        }
        _readAt = timestamp;
        LastChapterPlayedTimeStamp = Math.Max(LastChapterPlayedTimeStamp, timestamp);
        _lastChapterPlayed = chapter.IsCompleted ? After(chapter, LastChapterPlayedTimeStamp) : chapter;
    }

    public override string ToString() => MachineName;

    private Chapter After(Chapter done, long timestamp)
    {
        int next = done.RelativeSeasonId + 1;
        if (next - StartIndex < _chapters.Count)
            return FindForMarker(next) ?? done;
        // ReleasedSeasons isn't used here, as it would cache a list without later seasons whose server data hasn't been read yet.
        if (Game.GetSeasonBySeasonIndex(SeasonIndex + 1) is not { IsReleased: true } season)
            return FirstPlayableChapter ?? done;
        season.GoOnHere(timestamp + 1);
        return done;
    }

    /// <summary>Call when the previous season was completed. A position in this season is kept. If it is completed, the reader continues after it.</summary>
    private void GoOnHere(long timestamp)
    {
        if (timestamp <= LastChapterPlayedTimeStamp)
            return;
        LastChapterPlayedTimeStamp = timestamp;
        if (_chapters.TrueForAll(chapter => chapter.HasBeenCompleted))
            _lastChapterPlayed = After(_chapters[^1], timestamp);
    }

    private Chapter? FindForMarker(int relativeChapterId)
    {
        var chapter = GetChapterFromRelativeId(relativeChapterId);
        if (chapter == null)
            Log.Error(nameof(SetLastChapterPlayed), $"No chapter found with relativeChapterId {relativeChapterId} in Season {MachineName}");
        return chapter;
    }
}
