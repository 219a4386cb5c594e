using Corvelle.Engine;

namespace Corvelle;

/// <summary>A chapter of a season, and how far the reader is with it.</summary>
internal sealed partial class Chapter : AbstractGraphItem
{
    private readonly List<SecretScene> _secretScenesList = [];
    private ProgressionType _progressionType = ProgressionType.LOCKED;
    private Artwork? _thumbnail;

    public Chapter(Season season)
    {
        Season = season;
        NotificationsHandler.Name = "Chapter";
        RegisterEvents();
    }

    public enum ProgressionType { NOT_RELEASED, LOCKED, AVAILABLE, IN_PROGRESS, COMPLETED, COMPLETED_WITH_COLLECTABLES, REPLAY_IN_PROGRESS }

    public enum ChapterTypeEnum { TUTORIAL, PREVIOUSLY, DEFAULT, NONE }

    /// <summary>A secret scene or bonus story of the chapter was found.</summary>
    public event Action<Chapter>? OnChapterChangeEvent;

    public Season Season { get; }

    public ChapterTypeEnum ChapterType { get; private set; } = ChapterTypeEnum.NONE;

    /// <summary>Within the season: from 1, or from 0 when there is a chapter zero.</summary>
    public int RelativeSeasonId { get; private set; }

    /// <summary>Across the game, from 1; within the season when the server keeps a place for each season.</summary>
    public int AbsoluteConfigId { get; private set; }

    /// <summary>Across the game, from 1, however the server counts.</summary>
    public int NumberInGame => Season.Game.AllChapters.IndexOf(this) + 1;

    /// <summary>Reading a chapter that is done makes it one that is read again.</summary>
    public ProgressionType ProgressionStatus
    {
        get => _progressionType;
        set => _progressionType = (_progressionType, value) is (ProgressionType.COMPLETED, ProgressionType.IN_PROGRESS)
            ? ProgressionType.REPLAY_IN_PROGRESS
            : value;
    }

    public override bool IsReleased => _progressionType != ProgressionType.NOT_RELEASED;

    public bool IsUnlocked => _progressionType > ProgressionType.LOCKED;

    public bool HasAlreadyBeenPlayed => _progressionType >= ProgressionType.IN_PROGRESS;

    public bool HasBeenCompleted => _progressionType >= ProgressionType.COMPLETED;

    public bool IsCompleted => _progressionType is ProgressionType.COMPLETED or ProgressionType.COMPLETED_WITH_COLLECTABLES;

    /// <summary>Below 0 for a chapter that isn't out: made back into a number for <see cref="Init"/>, it must stay shut.</summary>
    public override float ProgressionPercent => _progressionType switch
    {
        ProgressionType.NOT_RELEASED => -2,
        ProgressionType.IN_PROGRESS => 0.5f,
        >= ProgressionType.COMPLETED => 1,
        _ => 0,
    };

    public IReadOnlyList<SecretScene> SecretScenes => _secretScenesList;

    public List<SecretScene> SecretScenesDisplayable => _secretScenesList.FindAll(scene => scene.DisplayableInCollection);

    public int SecretScenesToUnlockCount => _secretScenesList.Count;

    public int SecretScenesUnlockedCount => _secretScenesList.Count(scene => scene.Unlocked);

    public bool SecretScenesCompleted => SecretScenesUnlockedCount == SecretScenesToUnlockCount;

    public int VelamyUnlockedCount => GetSideStories(includeNonReleased: false).Count(story => story.IsUnlocked);

    /// <summary>Numbers the chapter and finds out how far it was read.</summary>
    /// <param name="allChaptersProgress">One number for each chapter of the season; <see cref="Season.SetChapters"/> has their meaning.</param>
    public void Init(int absoluteConfigId, int relativeSeasonId, int chapterIndex, IReadOnlyList<int> allChaptersProgress,
        bool seasonHasTutorial, bool seasonHasPreviously)
    {
        (RelativeSeasonId, AbsoluteConfigId) = (relativeSeasonId, absoluteConfigId);
        ChapterType = chapterIndex > 0 ? ChapterTypeEnum.DEFAULT
            : seasonHasTutorial ? ChapterTypeEnum.TUTORIAL
            : seasonHasPreviously ? ChapterTypeEnum.PREVIOUSLY
            : ChapterTypeEnum.DEFAULT;
        bool isNext = chapterIndex == 0 || chapterIndex == 1 && seasonHasTutorial || allChaptersProgress[chapterIndex - 1] >= 100;
        _progressionType = allChaptersProgress[chapterIndex] switch
        {
            < -1 => ProgressionType.NOT_RELEASED,
            -1 => isNext ? ProgressionType.AVAILABLE : ProgressionType.LOCKED,
            0 => ProgressionType.AVAILABLE,
            < 100 => ProgressionType.IN_PROGRESS,
            100 => ProgressionType.COMPLETED,
            _ => ProgressionType.REPLAY_IN_PROGRESS,
        };
        _machineName = $"{Season.MachineName} {relativeSeasonId} ({absoluteConfigId})";
    }

    /// <summary>The scene of this name; a new one when there is none yet.</summary>
    public SecretScene AddSecretScene(string secretSceneName)
    {
        if (GetSecretScene(secretSceneName) is { } known)
            return known;
        var scene = new SecretScene(secretSceneName, unlocked: false, this, notify: false);
        scene.OnStateChange += OnSecretSceneStateChangeEventHandler;
        NotificationsHandler.AddHandler(scene.NotificationsHandler);
        _secretScenesList.Add(scene);
        return scene;
    }

    public SecretScene? GetSecretScene(string name) => _secretScenesList.Find(scene => scene.Name == name);

    /// <param name="notify">The reader has just won it.</param>
    public void SetSecretSceneStatus(string secretSceneName, bool unlocked, bool notify)
    {
        if (GetSecretScene(secretSceneName) is { } scene)
            scene.SetUnlockState(unlocked, notify);
        else
            _secretScenesList.Add(new(secretSceneName, unlocked, this, notify));
    }

    public void OnSecretSceneStateChangeEventHandler(SecretScene secretScene) => TriggerOnChangeEvent();

    public void TriggerOnChangeEvent() => OnChapterChangeEvent?.Invoke(this);

    /// <summary>The bonus stories found in this chapter; those that are open from the start belong to the game's first.</summary>
    public List<SideStory> GetSideStories(bool includeNonReleased) =>
    [
        .. Season.Game.VelamyStories.Where(story => (includeNonReleased || story.IsReleased) && story.IsInSeason(Season)
            && (story.AbsoluteChapterIdToUnlock == AbsoluteConfigId || story.AbsoluteChapterIdToUnlock == 0 && AbsoluteConfigId == 1)),
    ];

    /// <summary>None for a chapter that goes by its number.</summary>
    public string? GetLocalizationKeyForDisplayName()
    {
        if (RelativeSeasonId == 0 && Season.HasChapterZero)
            return Season.HasTutorial ? "TUTORIAL" : "PREVIOUSLY";
        // The only one so far is nobody's last.
        return Season.Chapters is [.., { RelativeSeasonId: > 1 } last] && last.RelativeSeasonId == RelativeSeasonId ? "FINAL_CHAPTER" : null;
    }

    public override void ReloadLocalization() => _displayName = GetLocalizationKeyForDisplayName() is { } key
        ? i18n.Translate(key)
        : $"{i18n.Translate("CHAPTER")} {RelativeSeasonId}";

    public void GetAsyncThumbnailSprite(Action<Sprite?> callback)
    {
        var (paths, game) = (AssetsFilesService.Instance, Season.Game);
        _thumbnail ??= new(
            paths.GetAssetFilePathFormat("chapter_background", game.Universe.MachineName, game.MachineName, Season.SeasonIndex, RelativeSeasonId),
            () => paths.GetAssetFilePathFormat("chapter_background_fallback", game.Universe.MachineName));
        _thumbnail.Get(callback);
    }

    /// <summary>The picture of a template that is built in.</summary>
    public static Sprite? GetSpriteFromResources(string texturePath)
    {
        if (texturePath == "" || Resources.Instance.Record<Template>(texturePath)?.Make() is not { } made)
            return null;
        return (texturePath.Contains("BG") ? made : made.Children.FirstOrDefault())?.Get<StageSprite>()?.Sprite;
    }

    public override int GetAssetsInMemoryCount(bool includeChildren) =>
        (_thumbnail is { IsLoaded: true } ? 1 : 0) + (includeChildren ? _secretScenesList.Sum(scene => scene.GetAssetsInMemoryCount(true)) : 0);

    public override void UnloadAssets()
    {
        base.UnloadAssets();
        _thumbnail = null;
    }

    public override void Reset()
    {
        int count = Season.MaxChaptersCountServer;
        bool isOut = Season.HasChapterZero ? RelativeSeasonId < count : RelativeSeasonId <= count;
        _progressionType = count < 1 ? ProgressionType.NOT_RELEASED
            : Season.FirstPlayableChapter == this ? ProgressionType.AVAILABLE
            : isOut ? ProgressionType.LOCKED
            : ProgressionType.NOT_RELEASED;
        foreach (var scene in _secretScenesList)
            scene.Reset();
    }

    public override string ToString() =>
        $"Season {Season.SeasonIndex} Chapter {RelativeSeasonId}/{AbsoluteConfigId} Progression: {_progressionType} "
        + $"Secret Count: {SecretScenesToUnlockCount} Secret Unlocked: {SecretScenesUnlockedCount} Secret Completed: {SecretScenesCompleted}";
}
