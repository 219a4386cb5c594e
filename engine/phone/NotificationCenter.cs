using System.ComponentModel;
using System.Diagnostics;
using System.Net;

namespace Corvelle.Engine;

/// <summary>
/// Keeps notifications until they are due, and hands them to the desktop. While the window is minimised no frame runs, so a timer does it.
/// What the desktop doesn't take waits for the program to tell it. A program that has ended tells nothing.
/// </summary>
public sealed class NotificationCenter : IDisposable
{
    private const double LongestWait = 60;   // s: a timer stands still while the computer sleeps

    private static readonly TimeSpan _never = Timeout.InfiniteTimeSpan;

    private readonly Lock _gate = new();
    private readonly List<LocalNotification> _scheduled = [];
    private readonly List<LocalNotification> _untold = [];
    private readonly List<string> _channels = [];
    private readonly Timer _timer;
    private bool _isClosed;

    public NotificationCenter() => _timer = new(_ => Deliver(), null, _never, _never);

    /// <summary>One was due. Comes with a frame.</summary>
    public event Action<LocalNotification>? Received;

    public static NotificationCenter Instance => Services.Get<NotificationCenter>();

    /// <summary>Hands one to the desktop, and says whether that has taken it. Without a window it only takes note.</summary>
    public Func<LocalNotification, bool> Launch { get; set; } = LaunchBySystem;

    /// <summary>The last one that was due.</summary>
    public LocalNotification? Last { get; private set; }

    /// <summary>The first channel takes those that name none.</summary>
    /// <param name="name">What the reader's system would call it.</param>
    public void RegisterChannel(string id, string name)
    {
        _channels.Add(id);
        PlatformLog.Info(nameof(NotificationCenter), $"Channel {id}: {name}");
    }

    public void Schedule(LocalNotification notification)
    {
        notification.Scheduled = true;
        // A copy: what the program changes later is its own affair.
        var kept = notification with { Group = _channels.Contains(notification.Group) ? notification.Group : _channels.FirstOrDefault("") };
        lock (_gate)
            _scheduled.Add(kept);
        SetTimer();
    }

    public void Cancel(int id) => Forget(notification => notification.Id == id);

    public void CancelAll() => Forget(static _ => true);

    /// <summary>What was due and nobody has told yet. It is given out once.</summary>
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
        // No shell reads these, and the desktop reads markup in the second text alone.
        List<string> arguments = ["--app-name=Corvelle", "--", notification.Title, notification.Body == notification.Title ? "" : WebUtility.HtmlEncode(notification.Body)];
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
