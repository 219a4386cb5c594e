using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A short story that belongs to a game, and is found in one of its scenes. It may have to be bought.</summary>
internal partial class SideStory : AbstractBook
{
    protected int _progress;
    protected bool _toUnlock = true;
    protected PaymentType _paymentType = PaymentType.Payable;
    protected ProgressionType _progressionType;
    private readonly AbstractBook _bookParent;
    private readonly NotificationsPrefsKeyBuilder _playerPrefsKeyBuilder = new();
    private int _unlockChapter;
    private bool _isReleased;

    protected SideStory(AbstractBook bookParent, int bookId, int index)
    {
        _bookParent = bookParent;
        (Type, ID, Index) = (BookType.Velamy, bookId, index);
        Shared.Instance.Add(bookParent, this);
        NotificationsHandler.Name = $"{BookGame.MachineName}_sidestory_{index}";
        _machineName = $"{BookGame.MachineName} sidestory index: {index}";
        _playerPrefsKeyBuilder.Append(VantorPrefs.SIDE_STORY).Append(index);
        RegisterEvents();
        RegisterToProgression();
        if (Shared.Instance.UnitBehaviour == SideStoryBehaviour.UNKNOWN)
            UpdateUnlockBehaviours();
    }

    public enum ProgressionType { Locked, Locked_paid, Available_not_paid, Available_paid, In_progress, Completed }

    public enum PaymentType { Free, Payable, Paid }

    public enum NotificationType { None, Unlocked, Paid, Completed }

    /// <summary>The effect of a purchase: only payment (UNLOCK), or also discovery of a story that wasn't found yet (UNLOCK_REVEAL).</summary>
    public enum SideStoryBehaviour { UNLOCK, UNLOCK_REVEAL, UNKNOWN }

    /// <summary>Number within its game, from 1.</summary>
    public int Index { get; }

    /// <summary>The chapter in which it is found; null if it is available from the start.</summary>
    public Chapter? Chapter { get; private set; }

    public int SceneIdToUnlock { get; private set; }

    /// <summary>In UTC; <see cref="DateTime.MinValue"/> for permanent stories.</summary>
    public DateTime ExpirationDate { get; private set; }

    /// <summary>0 if it is available from the start.</summary>
    public int AbsoluteChapterIdToUnlock => Chapter?.AbsoluteConfigId ?? 0;

    public override Game BookGame => _bookParent.BookGame;

    public override AbstractBook HostBook => IsHostBook ? this : _bookParent.HostBook;

    public override string? BaseURL
    {
        get => IsHostBook ? base.BaseURL : HostBook.BaseURL;
        set => base.BaseURL = value;
    }

    /// <summary>Whether the server's data contains the story.</summary>
    public override bool IsReleased => _isReleased;

    public override bool IsPurchased => _paymentType != PaymentType.Payable;

    public override bool IsPurchasable => _progressionType is ProgressionType.Locked or ProgressionType.Available_not_paid;

    /// <summary>Tells the reader, when the story is found, that she can read or buy it at any time.</summary>
    public string FoundNotes => i18n.Translate(IsPurchased ? "VELAMY_UNLOCK_NOTES" : "VELAMY_UNLOCK_NOTES_PRICE");

    public bool IsUnlocked => _progressionType > ProgressionType.Locked_paid;

    public bool IsCompleted => _progressionType == ProgressionType.Completed;

    public bool IsEventStory => this is EventStory;

    public override float ProgressionPercent => _progressionType switch
    {
        ProgressionType.In_progress => 0.5f,
        ProgressionType.Completed => 1,
        _ => 0,
    };

    /// <summary>After it is set, the status is derived again from payment, discovery and progress, and may differ from the value.</summary>
    public ProgressionType ProgressionStatus
    {
        get => _progressionType;
        set
        {
            if (_progressionType == value)
                return;
            _progressionType = value;
            switch (value)
            {
                case ProgressionType.Available_paid:
                    DoNeedInputTokenFromPlayer = true;
                    break;
                case ProgressionType.In_progress:
                    _progress = 1;
                    break;
                case ProgressionType.Completed:
                    _progress = Done;
                    Notify(NotificationType.Completed);
                    break;
            }
            UpdateData();
        }
    }

    public static SideStory Create(AbstractBook bookParent, int bookId, int index, bool eventStory) =>
        eventStory ? new EventStory(bookParent, bookId, index) : new SideStory(bookParent, bookId, index);

    /// <summary>The pack is sold only as long as none of its stories is free or bought.</summary>
    public static bool IsPackAvailable(AbstractBook book) => IsPackAvailable(Shared.Instance.Of(book));

    public static bool IsPackAvailable(IReadOnlyCollection<SideStory> list) =>
        list.Count > 0 && list.All(story => story.IsEventStory || !story.IsPurchased);

    /// <summary>Call when the reader reaches the scene in which the story is found.</summary>
    public void Unlock(bool updateUIAndNotification)
    {
        if (!_toUnlock)
            return;
        _toUnlock = false;
        ProgressionStatus = _progressionType switch
        {
            ProgressionType.Locked_paid => ProgressionType.Available_paid,
            ProgressionType.Locked => ProgressionType.Available_not_paid,
            var other => other,
        };
        Chapter?.TriggerOnChangeEvent();
        if (!updateUIAndNotification)
            return;
        Notify(NotificationType.Unlocked);
        DisplayUnlockedSideStory();
    }

    public void SetAsPaid(bool isPack)
    {
        _paymentType = PaymentType.Paid;
        Notify(NotificationType.Paid);
        if ((isPack ? Shared.Instance.PackBehaviour : Shared.Instance.UnitBehaviour) == SideStoryBehaviour.UNLOCK_REVEAL)
        {
            _toUnlock = false;
            ProgressionStatus = ProgressionType.Available_paid;
        }
        else
            ProgressionStatus = _progressionType == ProgressionType.Locked ? ProgressionType.Locked_paid : ProgressionType.Available_paid;
        Log.Debug($"SideStory paid : {DisplayName}", $"{_progressionType}");
        SetAsPaid();
        if (!ConfigSettings.Settings.aioBuild && _progressionType == ProgressionType.Available_paid && !isPack)
            LaunchSideStory();
    }

    /// <summary>Marks the story as new until the reader has looked at it.</summary>
    public void StartNotificationStatus()
    {
        string? key = _playerPrefsKeyBuilder.GetNotificationPrefsKey;
        if (key == null || MyPrefs.GetInt(key, -1) == Seen || !IsUnlocked)
            return;
        Notify(NotificationType.Unlocked);
        MyPrefs.SetInt(key, 0);
    }

    public void ClearNotifications()
    {
        NotificationsHandler.ClearNotifications(notifyListeners: true);
        if (_playerPrefsKeyBuilder.GetNotificationPrefsKey is { } key)
            MyPrefs.SetInt(key, Seen);
    }

    /// <summary>Whether the story is found in this season. Stories that are available from the start belong to the first one.</summary>
    public bool IsInSeason(Season season) => Chapter is { AbsoluteConfigId: not 0 }
        ? Chapter.Season == season
        : !IsEventStory && season.Game == BookGame && season.SeasonIndex == 1;

    /// <summary>Calls back only if there is a picture.</summary>
    public void GetAsyncThumbnail(Action<Sprite> callback) =>
        Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("sidestory_thumbnail", ID), sprite =>
        {
            if (sprite != null)
                callback(sprite);
        });

    /// <summary>Uses the game's manifest, which contains the pictures of side stories, too.</summary>
    public override async Coroutine<bool> UpdateCDNWithHash()
    {
        if (!IsCDNHashSet)
        {
            await BookGame.UpdateCDNWithHash();
            (CDNHash, IsCDNHashSet) = (BookGame.CDNHash, BookGame.IsCDNHashSet);
        }
        return IsCDNHashSet;
    }

    public override void ReloadLocalization()
    {
        string key = $"SS_BOOK_{ID.ToString(CultureInfo.InvariantCulture)}";
        var parts = i18n.Translate(key).CorvelleSplit();
        string missing = ConfigSettings.Settings.testBuild ? $"(test build) {key}" : "";
        _displayName = parts == null ? missing : parts[0];
        _displayDescription = parts == null ? missing : parts.ElementAtOrDefault(1) ?? "";
    }

    public override void Reset()
    {
        _progress = 0;
        _progressionType = ProgressionType.Locked;
        _paymentType = PaymentType.Payable;
        DoNeedInputTokenFromPlayer = false;
        NotificationsHandler.ClearNotifications(notifyListeners: false);
        _toUnlock = true;
    }

    public override void RegisterEvents()
    {
        base.RegisterEvents();
        HistoireGoogleFU.GetInstance()?.OnNewSceneEvent += OnNewSceneEventHandler;
    }

    public override void UnregisterEvents()
    {
        base.UnregisterEvents();
        HistoireGoogleFU.GetInstance()?.OnNewSceneEvent -= OnNewSceneEventHandler;
    }

    /// <summary>Subscribes to the story player of the new scene.</summary>
    public override void OnActiveSceneChanged()
    {
        base.OnActiveSceneChanged();
        HistoireGoogleFU.GetInstance()?.OnNewSceneEvent -= OnNewSceneEventHandler;
        HistoireGoogleFU.GetInstance()?.OnNewSceneEvent += OnNewSceneEventHandler;
    }

    public override string ToString() =>
        $"Game : {_bookParent.MachineName} Index : {Index} Display Title : {DisplayName} Progression Status : {_progressionType} "
        + $"Paid : {IsPurchased} has Expiration Date : {IsEventStory} Date : {ExpirationDate.ToString("d", CultureInfo.InvariantCulture)} \n";

    private void Notify(NotificationType type)
    {
        string name = $"sidestory_{type}";
        if (NotificationsHandler.GetNotification(name) == null)
            NotificationsHandler.AddNotification(new(name));
    }

    private void OnNewSceneEventHandler()
    {
        var progression = Progression.Instance;
        if (!IsUnlocked && Progression.GetCurrentStory() == 0 && progression.CurrentGame == BookGame
            && Chapter != null && Chapter == progression.CurrentChapter && SceneIdToUnlock == progression.ProgressionValues.sceneId)
        {
            Unlock(updateUIAndNotification: true);
        }
    }

    private void DisplayUnlockedSideStory()
    {
        if (UI_UnlockedSideStory.Instance is { } popup)
        {
            popup.SideStoryUnlocked = this;
            popup.Show();
        }
        else
            AIOUnlockVelamy.Instance?.ShowVelamy(this);
    }

    /// <summary>State that is shared by all side stories.</summary>
    private sealed class Shared
    {
        private readonly OrderedDictionary<AbstractBook, List<SideStory>> _all = [];

        public static Shared Instance => Services.Get<Shared>();

        public SideStoryBehaviour UnitBehaviour { get; set; } = SideStoryBehaviour.UNKNOWN;

        public SideStoryBehaviour PackBehaviour { get; set; } = SideStoryBehaviour.UNKNOWN;

        public void Add(AbstractBook parent, SideStory story)
        {
            if (!_all.TryGetValue(parent, out var group))
                _all.Add(parent, group = []);
            group.Add(story);
        }

        public IReadOnlyList<SideStory> Of(AbstractBook parent) => _all.FirstOrDefault(group => group.Key.ID == parent.ID).Value ?? [];
    }
}
