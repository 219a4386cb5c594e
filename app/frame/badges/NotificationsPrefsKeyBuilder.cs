namespace Corvelle;

/// <summary>The key under which the app remembers, for each reader, that something was seen.</summary>
internal sealed class NotificationsPrefsKeyBuilder
{
    private string _parts = "";

    /// <summary>That of who reads now; none while nobody is known.</summary>
    public string? GetNotificationPrefsKey => SavesManager.Instance.GetCurrentActiveProfile() is { } profile ? profile.Id + _parts : null;

    public NotificationsPrefsKeyBuilder Append(object? part)
    {
        _parts += part;
        return this;
    }

    public void Clear() => _parts = "";
}
