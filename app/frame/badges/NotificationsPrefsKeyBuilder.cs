namespace Corvelle;

/// <summary>The key under which the app remembers, for each reader, that something was seen.</summary>
internal sealed class NotificationsPrefsKeyBuilder
{
    private string _parts = "";

    /// <summary>The key for the active profile; null if there is no profile yet.</summary>
    public string? GetNotificationPrefsKey => SavesManager.Instance.GetCurrentActiveProfile() is { } profile ? profile.Id + _parts : null;

    public NotificationsPrefsKeyBuilder Append(object? part)
    {
        _parts += part;
        return this;
    }

    public void Clear() => _parts = "";
}
