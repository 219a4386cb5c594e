using System.ComponentModel;
using System.Diagnostics;
using System.Net;

namespace Corvelle.Engine;

/// <summary>
/// Keeps notifications until they are due, and passes them to the desktop. A timer does this, because no frames run while the window is
/// minimised. Those that the desktop doesn't accept are kept for the program to show. Nothing is delivered after the program has ended.
/// </summary>
public sealed class NotificationCenter : IDisposable
{
    private const double LongestWait = 60;   // seconds; not longer, because timers stop while the computer sleeps

    private static readonly TimeSpan _never = Timeout.InfiniteTimeSpan;

    private readonly Lock _gate = new();
    private readonly List<LocalNotification> _scheduled = [];
    private readonly List<LocalNotification> _untold = [];
    private readonly List<string> _channels = [];
    private readonly Timer _timer;
    private bool _isClosed;

    public NotificationCenter() => _timer = new(_ => Deliver(), null, _never, _never);

    /// <summary>A notification was due. Raised on the main thread.</summary>
    public event Action<LocalNotification>? Received;

    public static NotificationCenter Instance => Services.Get<NotificationCenter>();

    /// <summary>Passes a notification to the desktop, and returns whether it was accepted. The headless host only logs it.</summary>
    public Func<LocalNotification, bool> Launch { get; set; } = LaunchBySystem;

    /// <summary>The last one that was due.</summary>
    public LocalNotification? Last { get; private set; }

    /// <summary>Registers a channel. Notifications that name no known channel get the first one.</summary>
    /// <param name="name">The name that a phone shows for the channel.</param>
    public void RegisterChannel(string id, string name)
    {
        _channels.Add(id);
        PlatformLog.Info(nameof(NotificationCenter), $"Channel {id}: {name}");
    }

    public void Schedule(LocalNotification notification)
    {
        notification.Scheduled = true;
        // A copy, because the program may change its object later.
        var kept = notification with { Group = _channels.Contains(notification.Group) ? notification.Group : _channels.FirstOrDefault("") };
        lock (_gate)
            _scheduled.Add(kept);
        SetTimer();
    }

    public void Cancel(int id) => Forget(notification => notification.Id == id);

    public void CancelAll() => Forget(static _ => true);

    /// <summary>Returns the notifications that were due but have not been shown. Each is returned only once.</summary>
    public IReadOnlyList<LocalNotification> TakeUntold()
    {
        var due = TakeDue();
        lock (_gate)
        {
            LocalNotification[] untold = [.. _untold, .. due];
            _untold.Clear();
            return untold;
        }
    }

    public void Dispose()
    {
        lock (_gate)
            _isClosed = true;
        _timer.Dispose();
    }

    private static bool LaunchBySystem(LocalNotification notification)
    {
        // No shell is involved, so nothing is quoted. The desktop interprets markup, but only in the body.
        List<string> arguments =
        [
            "--app-name=Corvelle",
            "--",
            notification.Title,
            notification.Body == notification.Title ? "" : WebUtility.HtmlEncode(notification.Body),
        ];
        if (Resources.Instance.FileOf(notification.LargeIcon, ResourceKind.Picture) is { } icon)
            arguments.Insert(1, $"--icon={icon}");
        try
        {
            using var sender = Process.Start("notify-send", arguments);
            sender.WaitForExit();
            return sender.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            PlatformLog.Warning(nameof(NotificationCenter), "Notifications can't be shown: notify-send is missing (Debian package libnotify-bin).");
            return false;
        }
    }

    private void Forget(Predicate<LocalNotification> which)
    {
        lock (_gate)
            _scheduled.RemoveAll(which);
    }

    private void Deliver()
    {
        foreach (var notification in TakeDue())
        {
            if (Launch(notification))
                continue;
            lock (_gate)
                _untold.Add(notification);
        }
        SetTimer();
    }

    private LocalNotification[] TakeDue()
    {
        LocalNotification[] due;
        var now = Clock.LocalNow;
        lock (_gate)
        {
            due = _isClosed ? [] : [.. _scheduled.Where(notification => notification.DeliveryTime is not { } time || time <= now)];
            _scheduled.RemoveAll(due.Contains);
        }
        foreach (var notification in due)
        {
            MainThread.Post(() =>
            {
                Last = notification;
                Received?.Invoke(notification);
            });
        }
        return due;
    }

    private void SetTimer()
    {
        lock (_gate)
        {
            if (_isClosed || _scheduled.Count == 0)
                return;
            var wait = _scheduled.Min(static notification => notification.DeliveryTime ?? default) - Clock.LocalNow;
            _timer.Change(TimeSpan.FromSeconds(Math.Clamp(wait.TotalSeconds, 0, LongestWait)), _never);
        }
    }
}
