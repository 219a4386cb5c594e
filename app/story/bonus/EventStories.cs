/*
 * Groups stories from several games into one event, and works out whether it is open, what it
 * shows and whether it carries a "new" mark. Init parses the JSON, finds each story through
 * Progression, and then sets or clears the mark. The state properties are worked out from the
 * stories and three dates at each read, so they change with the clock without any call. Whether
 * the mark was seen is stored per save, which is why Init checks it again even when the JSON is
 * already parsed.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An event: several stories that are available for the same limited time.</summary>
internal sealed class EventStories(Json json)
{
    private const int DaysOpen = 40;
    private const int FirstYear = 2019;          // of the first event: earlier dates are invalid
    private const int Seen = 1;

    /// <summary>Name of the "new" mark that an event has until the reader has seen it.</summary>
    public const string New = "extraevent_new";

    private readonly List<EventStory> _eventStories = [];
    private string _displayName = "";
    private string _displayNameKey = "";
    private string? _thumbnailVerticalListPathFile;
    private string? _thumbnailHorizontalListPathFile;
    private string? _headerPathFile;
    /// <summary>
    /// Stays at the default, year 1, when the JSON has no start; IsSet tells the two cases apart.
    /// </summary>
    private DateTime _startDateFromJSON;
    private DateTime _expirationDateFromJSON;
    /// <summary>
    /// Despite its name it can also come from the JSON or be DateTime.MaxValue; ParseJson chooses.
    /// </summary>
    private DateTime _expirationDateFromXES;

    /// <summary>Raised when one of the stories was bought, found or read on.</summary>
    public event Action? OnStateChange;

    public string MachineName { get; private set; } = "";

    public NotificationsHandler NotificationsHandler { get; } = new();

    /// <summary>The universe of its first story, whose colours are used for the event.</summary>
    public Universe? Universe => _eventStories.FirstOrDefault()?.BookGame.Universe;

    public string DisplayName
    {
        get
        {
            // An empty translation, or one that contains "$", is not used; the plain name from the
            // JSON is shown instead.
            string text = _displayNameKey == "" ? "" : i18n.Translate(_displayNameKey.ToUpperInvariant());
            return text == "" || text.Contains('$') ? _displayName : text;
        }
    }

    /// <summary>Null before <see cref="Init"/>.</summary>
    public string? DisplayDescription => MachineName == "" ? null : i18n.Translate($"{MachineName.ToUpperInvariant()}_DESC");

    /// <summary>
    /// Without a start date the event counts as started, provided that at least one story was
    /// found.
    /// </summary>
    public bool IsStarted => _eventStories.Count > 0 && (!IsSet(_startDateFromJSON) || _startDateFromJSON <= Clock.UtcNow);

    /// <summary>
    /// Either date can end the event. The second is not checked with IsSet, so a first story whose
    /// expiration date is DateTime.MinValue makes the event expired.
    /// </summary>
    public bool IsExpired => _eventStories.Count == 0
        || IsSet(_expirationDateFromJSON) && _expirationDateFromJSON <= Clock.UtcNow
        || _expirationDateFromXES <= Clock.UtcNow;

    /// <summary>Readers who own one of its stories see an event also after its end.</summary>
    public bool IsDisplayable => IsStarted && (!IsExpired || StoriesPaidCount > 0);

    public int StoriesPaidCount => _eventStories.Count(story => story.IsPurchased);

    /// <summary>
    /// Counts stories that are both bought and found; a bought story that is still to be found is
    /// left out.
    /// </summary>
    public int UnlockedCount => _eventStories.Count(story => story is { IsUnlocked: true, IsPurchased: true });

    public int UnlockedMax => _eventStories.Count;

    public bool IsInProgress => _eventStories.Exists(story => story.ProgressionStatus == SideStory.ProgressionType.In_progress);

    public float PercentProgress => _eventStories.Count == 0 ? 0 : _eventStories.Average(story => story.ProgressionPercent);

    /// <summary>
    /// In .NET ticks of 100 nanoseconds, not in Unix seconds.
    /// </summary>
    public long UtcTimeStampExpiration => End.Ticks;

    public string DisplayExpireCountdown => DateParser.GetTextDisplayCountdown(End);

    /// <summary>
    /// The earlier of the two ends, ignoring an unset JSON date, whose Ticks are 0. A start on day
    /// 1 gives day 41; if the first story ends on day 30, day 30 counts.
    /// </summary>
    private DateTime End => _expirationDateFromJSON.Ticks > 0 && _expirationDateFromJSON < _expirationDateFromXES
        ? _expirationDateFromJSON
        : _expirationDateFromXES;

    private string NotificationKey => SavesManager.Instance.GetSaveId() + OldNotificationKey;

    /// <summary>Key of an earlier version, which stored one mark for all readers. It is only read.</summary>
    private string OldNotificationKey => VantorPrefs.EVENT_STORIES + MachineName;

    /// <summary>Looks up the stories. Call it when all games are loaded.</summary>
    public void Init()
    {
        // A filled MachineName marks the JSON as parsed, so a further Init neither adds the
        // stories again nor subscribes to them twice.
        if (MachineName == "")
            ParseJson();
        StartNotificationStatus();
    }

    public IReadOnlyList<EventStory> GetAllEventStories() => _eventStories;

    public void ClearNotifications()
    {
        NotificationsHandler.ClearNotifications(notifyListeners: true);
        // Stored under the current save, so that StartNotificationStatus does not bring the mark
        // back for this reader.
        MyPrefs.SetInt(NotificationKey, Seen);
    }

    public void GetAsyncVerticalListThumbnailSprite(Action<Sprite?> callback) => Artwork.Load(_thumbnailVerticalListPathFile, callback);

    public void GetAsyncHorizontalListThumbnailSprite(Action<Sprite?> callback) => Artwork.Load(_thumbnailHorizontalListPathFile, callback);

    public void GetAsyncHeaderSprite(Action<Sprite?> callback) => Artwork.Load(_headerPathFile, callback);

    private static bool IsSet(DateTime date) => date.Year >= FirstYear;

    /// <param name="name">The game's name, "_" and the index of the story.</param>
    private static EventStory? FindStoryInGame(string name)
    {
        // "abc_3" gives the game "abc" and the index 3. The text is cut at each underscore and
        // parts after the second are ignored, so the game's name must contain none.
        string[] parts = name.Split('_');
        if (parts.Length < 2 || parts[0] == "")
        {
            Log.Error("Error while parsing event stories", "The story id cannot be -1");
            return null;
        }
        // An index that is no number becomes -1 and goes through the same lookup.
        int index = int.TryParse(parts[1], CultureInfo.InvariantCulture, out int number) ? number : -1;
        // The cast also gives null for a side story that is not an EventStory.
        var story = Progression.Instance.GetGame(parts[0])?.GetExtraEventStory(index) as EventStory;
        if (story == null)
            Log.Warning($"The story id {index}has not been found on gameId", parts[0]);
        return story;
    }

    private void ParseJson()
    {
        // Comes first, as the default name and the default paths are built from it.
        MachineName = json["m_name"].Text ?? "no_name";
        _displayName = json["d_name"].Text ?? MachineName.Replace('_', ' ');
        _displayNameKey = json["d_name_key"].Text ?? "";
        _headerPathFile = json["header"].Text ?? PathOf("eventstories_header");
        _thumbnailVerticalListPathFile = json["thumbnail"].Text ?? PathOf("eventstories_librarythumbnail_v");
        _thumbnailHorizontalListPathFile = json["thumbnailH"].Text ?? PathOf("eventstories_librarythumbnail_h");

        // Stories that were not found are null, and OfType drops them; the others keep the order
        // of the JSON, which decides the "first" story.
        _eventStories.AddRange(json["stories"].Items.Select(name => FindStoryInGame(name.Text ?? "")).OfType<EventStory>());
        foreach (var story in _eventStories)
            story.OnStateChange += () => OnStateChange?.Invoke();
        // The first story's date wins, then "expired_date", then no end at all.
        _expirationDateFromXES = _eventStories is [var first, ..] ? first.ExpirationDate
            : json["expired_date"].Long is { } end ? DateParser.DateTimeFromUnixTimestamp(end)
            : DateTime.MaxValue;
        // A missing, zero or negative start leaves both JSON dates unset: the event is then open
        // at once and ends only by the other date.
        if (json["timestamp_start"].Long is not (> 0 and var start))
            return;
        _startDateFromJSON = DateParser.DateTimeFromUnixTimestamp(start);
        _expirationDateFromJSON = _startDateFromJSON.AddDays(DaysOpen);
    }

    private void StartNotificationStatus()
    {
        // The key of this save is read first, then the old shared key, then -1. A stored 0
        // therefore wins over an old 1. An expired event gets no mark, even if an owner still sees
        // it.
        if (MyPrefs.GetInt(NotificationKey, MyPrefs.GetInt(OldNotificationKey, -1)) == Seen || IsExpired || !IsDisplayable)
        {
            NotificationsHandler.ClearNotifications(notifyListeners: true);      // there may be a mark from another reader
            return;
        }
        // Keeps a repeated Init from adding a second mark.
        if (NotificationsHandler.GetNotification(New) == null)
            NotificationsHandler.AddNotification(new(New));
        // Gives this save its own value, after which the old key no longer counts for it.
        MyPrefs.SetInt(NotificationKey, 0);
    }

    private string? PathOf(string key) => AssetsFilesService.Instance.GetAssetFilePathFormat(key, MachineName);
}
