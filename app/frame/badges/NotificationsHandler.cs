using System.Text;

namespace Corvelle;

/// <summary>Notifications for one place of the app, and for the places below it. A change also raises the event of every place above.</summary>
internal sealed class NotificationsHandler(string? name = null)
{
    private readonly List<NotificationsHandler> _listHandlers = [];
    private OrderedDictionary<string, Notification>? _notificationsDict;

    public event Action<NotificationsHandler>? OnNotificationUpdateStatus;

    public string? Name { get; set; } = name;

    public void AddHandler(NotificationsHandler handler)
    {
        _listHandlers.Add(handler);
        handler.OnNotificationUpdateStatus += OnHandlerUpdateStatus;
    }

    /// <summary>Adds a notification, unless there is one of the same name. The event is raised in both cases.</summary>
    public void AddNotification(Notification notification)
    {
        (_notificationsDict ??= []).TryAdd(notification.Name, notification);
        Tell();
    }

    /// <summary>Removes a notification here and from all places below. A place that has never had a notification is skipped, with all below it.</summary>
    public void RemoveNotification(string name)
    {
        if (_notificationsDict == null)
            return;
        _notificationsDict.Remove(name);
        foreach (var handler in _listHandlers)
            handler.RemoveNotification(name);
        Tell();
    }

    public void ClearNotifications(bool notifyListeners)
    {
        _notificationsDict?.Clear();
        if (notifyListeners)
            Tell();
    }

    /// <summary>Notifications of this place, then those of all places below.</summary>
    public List<Notification> GetNotifications() =>
        [.. _notificationsDict?.Values ?? Enumerable.Empty<Notification>(), .. _listHandlers.SelectMany(static handler => handler.GetNotifications())];

    public Notification? GetNotification(string name) => _notificationsDict?.GetValueOrDefault(name);

    /// <summary>Number of notifications of this place, without those below.</summary>
    public int GetNotificationsCount() => _notificationsDict?.Count ?? 0;

    public override string ToString()
    {
        if (_notificationsDict == null)
            return "";
        var text = new StringBuilder($"notif count : {_notificationsDict.Count} \n");
        int number = 0;
        foreach (string own in _notificationsDict.Keys)
            text.Append($"{number++} : {own}\n");
        foreach (var handler in _listHandlers)
            text.Append($"{handler}\n");
        return text.ToString();
    }

    private void OnHandlerUpdateStatus(NotificationsHandler child) => Tell();

    private void Tell() => OnNotificationUpdateStatus?.Invoke(this);
}
