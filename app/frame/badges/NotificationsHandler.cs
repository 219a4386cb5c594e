using System.Text;

namespace Corvelle;

/// <summary>What is new at one place of the app. A change is told here, and then by every place above.</summary>
internal sealed class NotificationsHandler(string? name = null)
{
    private readonly List<NotificationsHandler> _handlers = [];
    private OrderedDictionary<string, Notification>? _notifications;

    public event Action<NotificationsHandler>? OnNotificationUpdateStatus;

    public string? Name { get; set; } = name;

    public void AddHandler(NotificationsHandler handler)
    {
        _handlers.Add(handler);
        handler.OnNotificationUpdateStatus += _ => Tell();
    }

    /// <summary>A second one of the same name is told, but not added.</summary>
    public void AddNotification(Notification notification)
    {
        (_notifications ??= []).TryAdd(notification.Name, notification);
        Tell();
    }

    /// <summary>Removes it here and below. A place that never had anything new stops the search.</summary>
    public void RemoveNotification(string name)
    {
        if (_notifications == null)
            return;
        _notifications.Remove(name);
        foreach (var handler in _handlers)
            handler.RemoveNotification(name);
        Tell();
    }

    public void ClearNotifications(bool notifyListeners)
    {
        _notifications?.Clear();
        if (notifyListeners)
            Tell();
    }

    /// <summary>Its own, then those of the places below, as far down as each has some of its own.</summary>
    public List<Notification> GetNotifications() =>
    [
        .. _notifications?.Values ?? Enumerable.Empty<Notification>(),
        .. _handlers.Where(handler => handler.GetNotificationsCount() > 0).SelectMany(handler => handler.GetNotifications()),
    ];

    public Notification? GetNotification(string name) => _notifications?.GetValueOrDefault(name);

    /// <summary>Its own alone.</summary>
    public int GetNotificationsCount() => _notifications?.Count ?? 0;

    public override string ToString()
    {
        if (_notifications == null)
            return "";
        var text = new StringBuilder($"notif count : {_notifications.Count} \n");
        int number = 0;
        foreach (string own in _notifications.Keys)
            text.Append($"{number++} : {own}\n");
        foreach (var handler in _handlers)
            text.Append($"{handler}\n");
        return text.ToString();
    }

    private void Tell() => OnNotificationUpdateStatus?.Invoke(this);
}
