using Corvelle.Engine;

namespace Corvelle;

/// <summary>A season of a game: its chapters, and where the reader goes on.</summary>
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

    /// <summary>A season that only the server knows.</summary>
    /// <param name="chapters">How far each chapter was read; none when that isn't known yet.</param>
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

    /// <summary>In the order of reading. The first may be a chapter zero.</summary>
    public IReadOnlyList<Chapter> Chapters => _chapters;

    /// <summary>As announced by the app.</summary>
    public int MaxChaptersCountJSON { get; private set; }

    /// <summary>As announced by the server.</summary>
    public int MaxChaptersCountServer { get; private set; }

    /// <summary>Chapter zero shows how to read.</summary>
    public bool HasTutorial { get; private set; }

    /// <summary>Chapter zero tells what happened before.</summary>
    public bool HasPreviously { get; private set; }

    public bool HasChapterZero => HasPreviously || HasTutorial;

    /// <summary>The first chapter's number within the season: 0 or 1.</summary>
    public int StartIndex => _chapters is [var first, ..] ? first.RelativeSeasonId : 0;

    /// <summary>Unix seconds. When it was last read, or the season before it was finished.</summary>
    public long LastChapterPlayedTimeStamp { get; private set; } = NeverPlayed;

    /// <summary>Where the reader goes on. None in a season without chapters.</summary>
    public Chapter? LastChapterPlayed => _lastChapterPlayed
        ?? (IsInProgress ? PlayableChapters.LastOrDefault(chapter => chapter.HasAlreadyBeenPlayed) : null)
        ?? FirstPlayableChapter;

    /// <summary>What the library lists: the multi-story app has other ways to show how to read.</summary>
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

    /// <summary>There is a pass to buy, or she has it: she reads a mini-series without energy then. It isn't for sale where it would save none: a day's energy is enough for one chapter.</summary>
    public bool ShowsPass => Type == BookType.MiniSeries
        && (IsPurchased || PlayableChapters.Count(static chapter => chapter.IsReleased) > 1 && PlayableChapters.Any(static chapter => chapter is { IsReleased: true, HasBeenCompleted: false }));

    /// <summary>Some seasons are shown before they can be read.</summary>
    public bool IsDisplayableInUI => _forceDisplay || IsReleased;

    public bool IsInProgress => _chapters.Exists(chapter => chapter.HasAlreadyBeenPlayed);

    public override float ProgressionPercent => PlayableChapters.Count == 0
        ? 0
        : PlayableChapters.Average(chapter => Math.Max(0, chapter.ProgressionPercent)).DecimalCeilTruncate();

    public int SecretScenesToUnlockCount => _chapters.Sum(chapter => chapter.SecretScenesToUnlockCount);

    public int SecretScenesUnlockedCount => _chapters.Sum(chapter => chapter.SecretScenesUnlockedCount);

    public bool SecretScenesCompleted => _chapters.TrueForAll(chapter => chapter.SecretScenesCompleted);

    /// <summary>The bonus stories that are found while this season is read.</summary>
    public IReadOnlyList<SideStory> ListVelamyStories =>
        _listVelamyStoriesCache ??= [.. Game.VelamyStories.Where(story => story.IsInSeason(this) && story.IsReleased)];

    /// <summary>In the first line of the first real chapter.</summary>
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

    /// <summary>The season's own, else the game's; none when nobody wrote one.</summary>
    public string? DisplaySubtitle => OwnSubtitle ?? Game.DisplaySubtitle;

    /// <summary>What stands on its cover, below the name of the game.</summary>
    public string DisplayTitle => Type == BookType.MiniSeries ? DisplayName : OwnSubtitle ?? DisplayName;

    private string? OwnSubtitle => i18n.GetInstance().TryGetTranslation($"{Game.MachineName.ToUpperInvariant()}_{SeasonIndex}_CATCHLINE", out string? text) ? text : null;

    public string DisplaySubtitleWithSeasonIndex => DisplaySubtitle + (SeasonIndex > 1 ? $" #{SeasonIndex}" : "");

    public Chapter? GetChapterFromAbsoluteId(int id) => _chapters.Find(chapter => chapter.AbsoluteConfigId == id);

    public Chapter? GetChapterFromRelativeId(int id) => _chapters.Find(chapter => chapter.RelativeSeasonId == id);

    public IReadOnlyList<SecretScene> GetAllSecretScenes() =>
        _allSecretScenesCache ??= [.. _chapters.SelectMany(chapter => chapter.SecretScenes)];

    /// <summary>Tells the season what is new in a bonus story that hangs under it.</summary>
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

    /// <summary>The reader goes on here, or in the next chapter when this one is done. What is older than the last news counts for nothing.</summary>
    public void SetLastChapterPlayed(Chapter chapter, long timestamp)
    {
        if (timestamp == _readAt)
            return;                              // another line in the same second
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
        // Not from the list of released seasons, which is kept: the later ones may not have heard yet that they are out.
        if (Game.GetSeasonBySeasonIndex(SeasonIndex + 1) is not { IsReleased: true } season)
            return FirstPlayableChapter ?? done;
        season.GoOnHere(timestamp + 1);
        return done;
    }

    /// <summary>The season before is done, maybe not for the first time: who has begun this one keeps her place, who has finished it goes further.</summary>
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
