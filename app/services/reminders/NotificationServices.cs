using System.Globalization;
using System.IO.Hashing;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Notifications for the time when the app is in the background. While it is in the foreground they are kept in a queue,
/// which is handed to the system when the app goes to the background, and taken back when it returns.
/// </summary>
internal sealed class NotificationServices : VantorComponent
{
    public const string DefaultFilename = "notifications.bin";

    private const double SecondsBetweenChecks = 15;

    /// <summary>Notifications that are due sooner than this are dropped.</summary>
    public static readonly TimeSpan MinimumNotificationTime = TimeSpan.FromSeconds(2);

    internal OperatingMode mode = OperatingMode.QueueClearAndReschedule;

    /// <summary>Whether the app's icon shows the number of notifications.</summary>
    internal bool autoBadging = true;

    private Routine? _loopRoutine;
    private bool _inForeground = true;

    public enum Channel { APP, CONTENT, SPECIAL_OFFERS, COUNT }

    [Flags]
    public enum OperatingMode
    {
        NoQueue = 0,
        Queue = 1,
        ClearOnForegrounding = 2,
        RescheduleAfterClearing = 4,
        QueueAndClear = Queue | ClearOnForegrounding,
        QueueClearAndReschedule = QueueAndClear | RescheduleAfterClearing,
    }

    /// <summary>Raised when the system delivers a notification while the app is in the foreground.</summary>
    public event Action<PendingNotification>? LocalNotificationDelivered;

    /// <summary>Raised when a notification becomes due while the app is in the foreground.</summary>
    public event Action<PendingNotification>? LocalNotificationExpired;

    public static NotificationServices? Instance => Services.Find<NotificationServices>();

    public NotificationCenter Platform { get; private set; } = null!;

    /// <summary>In the order in which they were scheduled.</summary>
    public List<PendingNotification> PendingNotifications { get; private set; } = [];

    public PendingNotificationStore Serializer { get; private set; } = null!;

    public bool Initialized { get; private set; }

    /// <param name="days">Days from today.</param>
    /// <param name="notBeforeHourOfTheDay">Local time.</param>
    public static double GetSecondsUntilNotification(int days, int notBeforeHourOfTheDay)
    {
        var now = Clock.LocalNow;
        return (now.Date.AddDays(days).AddHours(notBeforeHourOfTheDay) - now).TotalSeconds;
    }

    public static string getChannelString(Channel channel) => channel switch
    {
        Channel.APP => "Application",
        Channel.CONTENT => "Content",
        Channel.SPECIAL_OFFERS => "Special offers",
        _ => "Default",
    };

    /// <param name="channels">The first one is the default.</param>
    public void Initialize(params Channel[] channels)
    {
        if (Initialized)
            throw new InvalidOperationException("NotificationsManager already initialized.");
        Initialized = true;
        Platform = NotificationCenter.Instance;
        foreach (var channel in channels)
            Platform.RegisterChannel($"{channel}", getChannelString(channel));
        Platform.Received += OnNotificationReceived;
        WhenDestroyed(() => Platform.Received -= OnNotificationReceived);
        Serializer = new(DataFolder.Instance.PathOf(DefaultFilename));
        ClearPlatform();
        foreach (var notification in Serializer.Read().Where(static notification => notification.DeliveryTime > Clock.LocalNow))
            ScheduleNotification(notification).Reschedule = mode.HasFlag(OperatingMode.ClearOnForegrounding | OperatingMode.RescheduleAfterClearing);
    }

    public LocalNotification CreateNotification()
    {
        CheckInitialized();
        return new();
    }

    public PendingNotification ScheduleNotification(LocalNotification notification)
    {
        CheckInitialized();
        if (mode.HasFlag(OperatingMode.Queue) && notification.DeliveryTime != null)
            notification.Id ??= MakeId();
        else
            Platform.Schedule(notification);
        var pending = new PendingNotification(notification);
        PendingNotifications.Add(pending);
        return pending;
    }

    public void CancelNotification(int notificationId)
    {
        CheckInitialized();
        Platform.Cancel(notificationId);
        if (PendingNotifications.Find(pending => pending.Notification.Id == notificationId) is { } found)
            PendingNotifications.Remove(found);
    }

    public void CancelAllNotifications()
    {
        CheckInitialized();
        Platform.CancelAll();
        PendingNotifications.Clear();
    }

    /// <summary>Removes a notification that was delivered.</summary>
    public void DismissNotification(int notificationId)
    {
        CheckInitialized();
        NotificationStrips.Dismiss(notification => notification.Id == notificationId);
    }

    public void DismissAllNotifications()
    {
        CheckInitialized();
        NotificationStrips.Dismiss(static _ => true);
    }

    public LocalNotification? GetLastNotification()
    {
        CheckInitialized();
        return Platform.Last;
    }

    protected override void OnCreate()
    {
        if (!KeepOnlyFirst(this))
            return;
        Initialize(Channel.APP, Channel.CONTENT, Channel.SPECIAL_OFFERS);
        _loopRoutine = VantorRoutineHost.Start(CheckNotificationsLoop());
    }

    protected override void OnPause(bool paused)
    {
        _inForeground = !paused;
        if (paused)
        {
            StoryReminders.Reschedule();         // their days count from the last time of reading, which is now
            HandOver();
        }
        else
            TakeBack();
    }

    protected override void OnDestroy() => VantorRoutineHost.Stop(_loopRoutine);

    private void CheckInitialized()
    {
        if (!Initialized)
            throw new InvalidOperationException("Must call Initialize() first.");
    }

    /// <summary>Called when the app returns to the foreground: takes undelivered notifications back from the system into the queue.</summary>
    private void TakeBack()
    {
        foreach (var notification in Platform.TakeUntold())
            NotificationStrips.Tell(notification);
        PendingNotifications.RemoveAll(static pending => pending.Notification.DeliveryTime is not { } time || time <= Clock.LocalNow);
        ClearPlatform();
    }

    private void ClearPlatform()
    {
        if (!mode.HasFlag(OperatingMode.ClearOnForegrounding))
            return;
        Platform.CancelAll();
        foreach (var pending in PendingNotifications)
            pending.Notification.Scheduled = false;
    }

    /// <summary>Called when the app goes to the background: hands the queue to the system.</summary>
    private void HandOver()
    {
        if (mode.HasFlag(OperatingMode.Queue))
        {
            var soon = Clock.LocalNow + MinimumNotificationTime;
            PendingNotifications.RemoveAll(pending => pending.Notification is { Scheduled: false, DeliveryTime: { } time } && time < soon);
            bool isNumbered = autoBadging && PendingNotifications.TrueForAll(static pending => pending.Notification.BadgeNumber == null);
            if (isNumbered)
                NumberBadges();
            foreach (var pending in PendingNotifications.Where(static pending => !pending.Notification.Scheduled).Reverse())
                Platform.Schedule(pending.Notification);
            if (isNumbered)
                PendingNotifications.ForEach(static pending => pending.Notification.BadgeNumber = null);
        }
        bool keepsAll = !mode.HasFlag(OperatingMode.ClearOnForegrounding);
        Serializer.Write(PendingNotifications
            .Where(pending => pending.Notification.Scheduled && (keepsAll || (pending.Reschedule && mode.HasFlag(OperatingMode.RescheduleAfterClearing))))
            .Select(static pending => pending.Notification));
    }

    private void NumberBadges()
    {
        PendingNotifications = [.. PendingNotifications.OrderBy(static pending => pending.Notification.DeliveryTime ?? DateTime.MaxValue)];
        int number = 0;
        foreach (var pending in PendingNotifications.Where(static pending => pending.Notification is { Scheduled: false, DeliveryTime: not null }))
            pending.Notification.BadgeNumber = ++number;
    }

    /// <summary>Creates an id from the time. It must be unique also within a frame, and not 0, which means "no notification".</summary>
    private int MakeId()
    {
        string time = Clock.LocalNow.ToString("yyMMddHHmmssffffff", CultureInfo.InvariantCulture);
        int id = (int)(Crc32.HashToUInt32(Encoding.UTF8.GetBytes(time)) & int.MaxValue);
        while (id == 0 || PendingNotifications.Exists(pending => pending.Notification.Id == id))
            id = (id + 1) & int.MaxValue;
        return id;
    }

    private void OnNotificationReceived(LocalNotification delivered)
    {
        if (!_inForeground || PendingNotifications.Find(pending => pending.Notification.Id == delivered.Id) is not { } found)
            return;
        LocalNotificationDelivered?.Invoke(found);
        PendingNotifications.Remove(found);
    }

    private async Coroutine CheckNotificationsLoop()
    {
        while (true)
        {
            await Wait.Seconds(SecondsBetweenChecks);
            if (!mode.HasFlag(OperatingMode.Queue))
                continue;
            foreach (var expired in PendingNotifications.Where(static pending => pending.Notification.DeliveryTime < Clock.LocalNow).Reverse().ToArray())
            {
                PendingNotifications.Remove(expired);
                LocalNotificationExpired?.Invoke(expired);
            }
        }
    }
}
