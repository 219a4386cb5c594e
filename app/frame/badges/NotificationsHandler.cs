using System.Text;

namespace Corvelle;

/// <summary>What is new at one place of the app. A change is told here, and then by every place above.</summary>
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

    /// <summary>A second one of the same name is told, but not added.</summary>
    public void AddNotification(Notification notification)
    {
        (_notificationsDict ??= []).TryAdd(notification.Name, notification);
        Tell();
    }

    /// <summary>Removes it here and below. A place that never had anything new stops the search.</summary>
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

    /// <summary>Its own, then those of all places below.</summary>
    public List<Notification> GetNotifications() =>
        [.. _notificationsDict?.Values ?? Enumerable.Empty<Notification>(), .. _listHandlers.SelectMany(static handler => handler.GetNotifications())];

    public Notification? GetNotification(string name) => _notificationsDict?.GetValueOrDefault(name);

    /// <summary>Its own alone.</summary>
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
