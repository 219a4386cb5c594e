namespace Corvelle;

/// <summary>The key under which the app remembers, for each reader, that something was seen.</summary>
internal sealed class NotificationsPrefsKeyBuilder : VantorObject
{
    private readonly List<string?> _appendList = [];
    private SavesManager.Profile? _currentActiveProfile;
    private SavesManager.Profile? _profileUsed;
    private string? _notificationPrefKey;

    public NotificationsPrefsKeyBuilder()
    {
        RegisterOnCurrentActiveProfileChangeEvent();
        _currentActiveProfile = SavesManager.Instance.GetCurrentActiveProfile();
    }

    /// <summary>None while nobody is known. Made once for each reader: parts that come later don't change it.</summary>
    public string? GetNotificationPrefsKey
    {
        get
        {
            if (_currentActiveProfile != _profileUsed)
            {
                _profileUsed = _currentActiveProfile;
                _notificationPrefKey = _profileUsed == null ? null : _profileUsed.Id + string.Concat(_appendList);
            }
            return _notificationPrefKey;
        }
    }

    public NotificationsPrefsKeyBuilder Append(object? part)
    {
        _appendList.Add(part?.ToString());
        return this;
    }

    public void Clear() => _appendList.Clear();

    protected override void OnCurrentActiveProfileChangeEventHandler()
    {
        base.OnCurrentActiveProfileChangeEventHandler();
        _currentActiveProfile = SavesManager.Instance.GetCurrentActiveProfile();
    }
}
