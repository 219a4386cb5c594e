using Corvelle.Engine;

namespace Corvelle;

/// <summary>A story with its seasons, side stories and secret scenes. On some servers a game is a single book.</summary>
internal sealed partial class Game : AbstractBook
{
    private readonly List<Season> _seasonsList = [];
    private readonly List<SideStory> _velamyStories = [];
    private readonly List<SideStory> _extraEventStories = [];
    private readonly string? _backgroundHeaderFilePath;
    private readonly string? _gameIconFilePath;
    private List<Season>? _releasedSeasonsCache;

    public Game(Json json, Universe universe)
    {
        Require(json, "JSONNode is null. Cannot create Game object properly");
        Universe = universe;
        ID = json["id"].Int ?? 0;
        _machineName = json["m_name"].Text ?? "no_name";
        _displayName = json["d_name"].Text ?? "Game Name Error";
        var paths = AssetsFilesService.Instance;
        _backgroundHeaderFilePath = json["header"].Text
            ?? paths.GetAssetFilePathFormat("book_header", universe.MachineName, _machineName, Progression.Instance.CurrentSeasonId);
        _gameIconFilePath = json["gameIcon"].Text ?? paths.GetAssetFilePathFormat("game_icon", _machineName);
        NotificationsHandler.Name = _machineName;
        SetStaticGraphJson(json);
        RegisterEvents();
    }

    public Universe Universe { get; }

    public IReadOnlyList<Season> Seasons => _seasonsList;

    /// <summary>The permanent bonus stories.</summary>
    public IReadOnlyList<SideStory> VelamyStories => _velamyStories;

    /// <summary>The bonus stories of events, which are available for a limited time.</summary>
    public IReadOnlyList<SideStory> ExtraEventStories => _extraEventStories;

    public List<Season> ReleasedSeasons => _releasedSeasonsCache ??= _seasonsList.FindAll(season => season.IsReleased);

    public List<Chapter> AllChapters => [.. _seasonsList.SelectMany(season => season.Chapters)];

    /// <summary>Number of released and announced chapters of each season; null for a game without seasons.</summary>
    public List<int>? MaxChaptersPerSeasonList =>
        _seasonsList.Count == 0 ? null : _seasonsList.ConvertAll(season => Math.Max(season.MaxChaptersCountJSON, season.MaxChaptersCountServer));

    public override Game BookGame => this;

    public override bool IsReleased => _seasonsList is [var first, ..] && first.IsReleased;

    public override float ProgressionPercent =>
        _seasonsList.Count == 0 ? 0 : _seasonsList.Average(season => season.ProgressionPercent).DecimalCeilTruncate();

    /// <summary>Null if there is no text for it.</summary>
    public string? DisplaySubtitle =>
        i18n.GetInstance().TryGetTranslation($"{MachineName.ToUpperInvariant()}_CATCHLINE", out string? text) ? text : null;

    public Chapter? GetChapter(int absoluteId) =>
        _seasonsList.Select(season => season.GetChapterFromAbsoluteId(absoluteId)).FirstOrDefault(chapter => chapter != null);

    /// <param name="seasonId">Index in the list, from 0.</param>
    public Chapter? GetChapter(int seasonId, int relativeChapterId) =>
        _seasonsList.ElementAtOrDefault(seasonId)?.GetChapterFromRelativeId(relativeChapterId);

    /// <param name="chapterIndex">The server's number: within the season if the season is a host book, otherwise within the game.</param>
    public Chapter? GetChapterByChapterIndex(int seasonIndex, int chapterIndex) => GetSeasonBySeasonIndex(seasonIndex) switch
    {
        null => null,
        { IsHostBook: true } season => season.GetChapterFromRelativeId(season.HasChapterZero ? chapterIndex - 1 : chapterIndex),
        _ => GetChapter(chapterIndex),
    };

    public Season? GetSeasonBySeasonIndex(int seasonIndex) => _seasonsList.Find(season => season.SeasonIndex == seasonIndex);

    /// <summary>The season after the current one.</summary>
    public Season? GetNextSeason() => Progression.Instance.GetCurrentSeason() is { } current && current.Game == this
        ? GetSeasonBySeasonIndex(current.SeasonIndex + 1)
        : null;

    public AbstractBook? GetBook(int bookId) =>
        _seasonsList.Concat<AbstractBook>(_velamyStories).Concat(_extraEventStories).FirstOrDefault(book => book.ID == bookId);

    public SideStory? GetSideStory(int index) => _velamyStories.Find(story => story.Index == index) ?? GetExtraEventStory(index);

    public SideStory? GetExtraEventStory(int index) => _extraEventStories.Find(story => story.Index == index);

    /// <summary>The host books: the game itself, or its seasons.</summary>
    public List<AbstractBook> GetAllBooks() => IsHostBook ? [this] : [.. _seasonsList.Where(season => season.IsHostBook)];

    public List<SecretScene> GetAllSecretScenes() => [.. _seasonsList.SelectMany(season => season.GetAllSecretScenes())];

    public int CountUnlockedSecretScenes() => GetAllSecretScenes().Count(scene => scene.Unlocked);

    public static int CountCompletedSide(IEnumerable<SideStory> list) => list.Count(story => story.IsCompleted);

    public Season? GetLastPlayedSeason() => _seasonsList.MaxBy(season => season.LastChapterPlayedTimeStamp);

    /// <summary>Marks all bonus stories as bought, except those of events.</summary>
    public void PaySideStoriesPack()
    {
        foreach (var story in _velamyStories)
            story.SetAsPaid(isPack: true);
    }

    public void GetAsyncBackgroundHeaderSprite(Action<Sprite?> callback) => Artwork.Load(_backgroundHeaderFilePath, callback);

    public void GetAsyncGameIconSprite(Action<Sprite?> callback) => Artwork.Load(_gameIconFilePath, callback);

    public override int GetAssetsInMemoryCount(bool includeChildren) => includeChildren
        ? _seasonsList.Concat<AbstractBook>(_extraEventStories).Concat(_velamyStories).Sum(book => book.GetAssetsInMemoryCount(true))
        : 0;

    /// <summary>Uses the manifest of the first season if the game has none of its own.</summary>
    public override Coroutine<bool> UpdateCDNWithHash()
    {
        if (!IsCDNHashSet && CDNHash == null && _seasonsList is [{ CDNHash: not null } first, ..])
            (CDNHash, IsCDNHashSet) = (first.CDNHash, first.IsCDNHashSet);
        return base.UpdateCDNWithHash();
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var season in _seasonsList)
            season.Reset();
        _releasedSeasonsCache = null;
        foreach (var story in _velamyStories.Concat(_extraEventStories))
            story.Reset();
    }
}
