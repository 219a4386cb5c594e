/*
 * Decides whether a badge is lit, from two kinds of source: notification handlers and other
 * badges. A handler's event leads to OnNotificationsChangeEventHandler, which redraws the pins in
 * the name map; another badge's event leads to SetDefault, which switches the default pin. Both
 * paths overwrite _hasNotifications and then raise OnNotificationStatusChange, so a change climbs
 * from badge to badge. The built-in handlers are attached in OnFirstFrame, and OnDestroy detaches
 * from everything in both lists.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The notification handlers that a pin listens to by itself. With Custom, the owner of the pin adds them.</summary>
internal enum SourceNotificationsHandler { Custom, Progression, Rewards, Rewards_Bonus, Rewards_Challenges }

/// <summary>The pin (badge) on a tab, a button or a picture that leads to something new. It listens to notification handlers and to other pins.</summary>
internal sealed class NotificationWidget : VantorUI
{
    internal SourceNotificationsHandler _sourceNotificationsHandler;
    /// <summary>
    /// Pins put in here directly must be present before OnCreate, which subscribes to them; later
    /// ones go through AddWidgetToListen.
    /// </summary>
    internal List<NotificationWidget> _notificationsWidgetsList = [];

    /// <summary>Shown while another pin that it listens to has something new.</summary>
    internal NotificationUILinker _defaultUILinker;

    internal NotificationIndexLinker[] _notificationMap = [];

    private readonly List<NotificationsHandler> _notificationsHandlerList = [];
    private bool _hasNotifications;

    /// <summary>Creates a pin that is a small dot. The caller adds the widget's object to the tree.</summary>
    /// <param name="names">Names of the notifications that show the pin. Other pins that it listens to always show it.</param>
    public static NotificationWidget Template(
        float size, SourceNotificationsHandler source = SourceNotificationsHandler.Custom, params IEnumerable<string> names)
    {
        var point = new SceneObject("Point")
        {
            Active = false,
            Components = { OuterEffect.Glow(Theme.Saltlight.Background, size / 2, 6), Theme.Background(size / 2, Theme.WarningColor) },
        }.Filling();
        var linker = new NotificationUILinker(point);
        var pin = new NotificationWidget
        {
            _sourceNotificationsHandler = source,
            _defaultUILinker = linker,
            _notificationMap = [.. names.Select(name => new NotificationIndexLinker(name, linker))],
        };
        // The widget sits on the parent and the dot is its child, so hiding the dot leaves the
        // widget's own object active.
        var place = new SceneObject("Pin") { Components = { pin }, Children = { point } };
        place.Rect.SizeDelta = new(size);
        return pin;
    }

    /// <summary>Raised when <see cref="HasNotifications"/> may have changed.</summary>
    public event Action? OnNotificationStatusChange;

    /// <summary>
    /// Can be true while no pin is lit, because handlers are asked for their count, whatever the
    /// names. With one notification "x" and no "x" in the map, the flag stays false, but the count
    /// of 1 makes this true. Destroyed pins are skipped.
    /// </summary>
    public bool HasNotifications =>
        _hasNotifications
        || _notificationsHandlerList.Exists(static handler => handler.GetNotificationsCount() > 0)
        || _notificationsWidgetsList.Exists(static widget => Alive(widget) && widget.HasNotifications);

    public void AddNotificationsHandler(NotificationsHandler handler)
    {
        if (_notificationsHandlerList.Contains(handler))
            return;
        _notificationsHandlerList.Add(handler);
        handler.OnNotificationUpdateStatus += OnNotificationsChangeEventHandler;
        // Shows what the handler already holds, without waiting for its next event.
        OnNotificationsChangeEventHandler(handler);
    }

    /// <summary>Replaces all notification handlers by another one, for a button or card that now shows something else.</summary>
    public void ListenOnlyTo(NotificationsHandler handler)
    {
        foreach (var other in _notificationsHandlerList)
            other.OnNotificationUpdateStatus -= OnNotificationsChangeEventHandler;
        // Emptied before the call below, whose duplicate check would otherwise return early for a
        // handler that was already here and leave the pins as they were.
        _notificationsHandlerList.Clear();
        AddNotificationsHandler(handler);
    }

    /// <summary>
    /// Null is ignored. Pins mustn't listen to each other in a circle: SetDefault raises the event
    /// even when nothing has changed, so the calls would never end.
    /// </summary>
    public void AddWidgetToListen(NotificationWidget? widget)
    {
        if (widget == null)
            return;
        _notificationsWidgetsList.Add(widget);
        widget.OnNotificationStatusChange += UpdateNotificationStatusBasedOnListeners;
        UpdateNotificationStatusBasedOnListeners();
    }

    public override void ManualUpdate()
    {
        base.ManualUpdate();
        // Each pass starts by stopping the mapped pins, so the last handler in the list decides
        // which of them stay lit.
        foreach (var handler in _notificationsHandlerList)
            OnNotificationsChangeEventHandler(handler);
    }

    public void PlayDefault() => SetDefault(true);

    public void StopDefault() => SetDefault(false);

    /// <summary>Removes all notifications, when the reader has seen what is new.</summary>
    public void UI_ClearNotifications()
    {
        foreach (var entry in _notificationMap)
        {
            foreach (var handler in _notificationsHandlerList)
                handler.RemoveNotification(entry._nameNotification);
        }
        // Two pins can listen to the same handler, as Rewards and Rewards_Bonus do with the daily
        // ads one, so this clears it for both.
        foreach (var handler in _notificationsHandlerList)
            handler.ClearNotifications(notifyListeners: true);
    }

    public void LogToConsole()
    {
        if (_notificationsHandlerList.Count == 0)
            Log.Debug("No notifications found");
        foreach (var handler in _notificationsHandlerList)
        {
            string head = string.IsNullOrEmpty(handler.Name) ? "" : $"name: {handler.Name}\n";
            var notifications = handler.GetNotifications();
            if (notifications.Count == 0)
            {
                Log.Debug($"No notifications found for: {head}");
                continue;
            }
            // Names marked "no linker" belong to the handler but light no pin here.
            var text = new StringBuilder($"{head}Notifications count: {notifications.Count}\n");
            foreach (var notification in notifications)
                text.Append($"{notification.Name}{(GetNotificationIndexLinker(notification.Name) == null ? " --- no linker" : " --- linker found")}\n");
            Log.Debug(text.ToString());
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var widget in _notificationsWidgetsList)
            widget.OnNotificationStatusChange += UpdateNotificationStatusBasedOnListeners;
    }

    protected override void OnFirstFrame()
    {
        foreach (var handler in OwnSources())
            AddNotificationsHandler(handler);
    }

    /// <summary>
    /// Without this, handlers and pins that live longer would go on calling a destroyed widget.
    /// </summary>
    protected override void OnDestroy()
    {
        foreach (var handler in _notificationsHandlerList)
            handler.OnNotificationUpdateStatus -= OnNotificationsChangeEventHandler;
        foreach (var widget in _notificationsWidgetsList)
            widget.OnNotificationStatusChange -= UpdateNotificationStatusBasedOnListeners;
        base.OnDestroy();
    }

    private IEnumerable<NotificationsHandler> OwnSources()
    {
        var ads = RewardsManager.DailyAdsBonusController;
        var login = RewardsManager.DailyLoginBonusController;
        var challenges = RewardsManager.AchievementsChallengesController;
        return _sourceNotificationsHandler switch
        {
            SourceNotificationsHandler.Progression => [Progression.Instance.NotificationsHandler],
            SourceNotificationsHandler.Rewards => [ads.NotificationsHandler, login.NotificationsHandler, challenges.NotificationsHandler],
            SourceNotificationsHandler.Rewards_Bonus => [ads.NotificationsHandler, login.NotificationsHandler],
            SourceNotificationsHandler.Rewards_Challenges => [challenges.NotificationsHandler],
            _ => [],
        };
    }

    /// <summary>Shows the pins for the notifications of one handler, and hides those that other handlers have shown.</summary>
    private void OnNotificationsChangeEventHandler(NotificationsHandler handler)
    {
        // Stopping first hides pins whose notification is gone. With "a" and "b" in the map and
        // "b" and "c" in the handler, "a" stays hidden, "b" is played and "c" is skipped. A
        // default pin that isn't in the map isn't touched.
        StopAllNotifications();
        foreach (var notification in handler.GetNotifications())
        {
            if (GetNotificationIndexLinker(notification.Name) is not { } entry)
                continue;
            _hasNotifications = true;
            entry._uiLinker.Play();
        }
        OnNotificationStatusChange?.Invoke();
    }

    private void StopAllNotifications()
    {
        _hasNotifications = false;
        foreach (var entry in _notificationMap)
            entry._uiLinker.Stop();
    }

    /// <summary>
    /// Asks only the other pins; handlers don't count here, though they do in HasNotifications.
    /// </summary>
    private void UpdateNotificationStatusBasedOnListeners() =>
        SetDefault(_notificationsWidgetsList.Exists(static widget => Alive(widget) && widget.HasNotifications));

    private void SetDefault(bool on)
    {
        _hasNotifications = on;
        if (on)
            _defaultUILinker.Play();
        else
            _defaultUILinker.Stop();
        // Comes after the flag is set, because listening pins read HasNotifications during the
        // call.
        OnNotificationStatusChange?.Invoke();
    }

    /// <summary>
    /// The match is exact and case-sensitive; with duplicate names the first entry wins, and null
    /// means that no pin has this name.
    /// </summary>
    private NotificationIndexLinker? GetNotificationIndexLinker(string name) =>
        Array.Find(_notificationMap, entry => entry._nameNotification == name);
}
