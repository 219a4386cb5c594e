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

    /// <summary>Number within the season. It starts at 1, or at 0 if there is a chapter zero.</summary>
    public int RelativeSeasonId { get; private set; }

    /// <summary>The number that the server uses, from 1: within the season if the season is a host book, otherwise within the game.</summary>
    public int AbsoluteConfigId { get; private set; }

    /// <summary>Number within the game, from 1.</summary>
    public int NumberInGame => Season.Game.AllChapters.IndexOf(this) + 1;

    /// <summary>Setting "in progress" for a completed chapter makes it a replay.</summary>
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

    /// <summary>Negative for a chapter that isn't released. <see cref="Init"/> may get this value again, and must not open the chapter then.</summary>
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

    /// <summary>Sets the chapter's numbers and progress.</summary>
    /// <param name="allChaptersProgress">One number for each chapter of the season. Season.Graph.cs explains them.</param>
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

    /// <summary>Returns the scene of this name, and creates it if necessary.</summary>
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

    /// <param name="notify">Whether to mark it as new.</param>
    public void SetSecretSceneStatus(string secretSceneName, bool unlocked, bool notify)
    {
        if (GetSecretScene(secretSceneName) is { } scene)
            scene.SetUnlockState(unlocked, notify);
        else
            _secretScenesList.Add(new(secretSceneName, unlocked, this, notify));
    }

    public void OnSecretSceneStateChangeEventHandler(SecretScene secretScene) => TriggerOnChangeEvent();

    public void TriggerOnChangeEvent() => OnChapterChangeEvent?.Invoke(this);

    /// <summary>The bonus stories that are found in this chapter. Those without a chapter count as found in the first one of the game.</summary>
    public List<SideStory> GetSideStories(bool includeNonReleased) =>
    [
        .. Season.Game.VelamyStories.Where(story => (includeNonReleased || story.IsReleased) && story.IsInSeason(Season)
            && (story.AbsoluteChapterIdToUnlock == AbsoluteConfigId || story.AbsoluteChapterIdToUnlock == 0 && AbsoluteConfigId == 1)),
    ];

    /// <summary>Null for a chapter that is named by its number.</summary>
    public string? GetLocalizationKeyForDisplayName()
    {
        if (RelativeSeasonId == 0 && Season.HasChapterZero)
            return Season.HasTutorial ? "TUTORIAL" : "PREVIOUSLY";
        // A season with only one chapter has just begun: that one isn't called the final chapter.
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

    /// <summary>The picture of a template that ships with the app.</summary>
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
