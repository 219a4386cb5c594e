using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's saves, and which of them is played.</summary>
internal sealed class SavesManager
{
    private static readonly string[] _keysOfIdentity =
    [
        VantorPrefs.PLAYER_CURRENT_ID, VantorPrefs.PLAYER_LOCAL_ID, VantorPrefs.PLAYER_APPLE_ID, VantorPrefs.PLAYER_FB_ID,
        VantorPrefs.PLAYER_IMAGEGAIN, VantorPrefs.PLAYER_FIRSTNAME,
    ];

    private Profile? _profile;

    /// <summary>Another save is played now.</summary>
    public event Callback? onSwitchActiveProfile;

    public static SavesManager Instance => Services.Get<SavesManager>();

    /// <summary>The reader's id at the game server; empty while the device has none.</summary>
    public string _currentSaveId => MyPrefs.GetString(VantorPrefs.PLAYER_CURRENT_ID);

    /// <summary>Forgets who the reader is; what was chosen on this device stays.</summary>
    public static void ClearPrefs()
    {
        foreach (string key in _keysOfIdentity)
            MyPrefs.DeleteKey(key);
    }

    /// <returns>None while there is no save.</returns>
    public Profile? GetCurrentActiveProfile()
    {
        string id = _currentSaveId;
        if (_profile?.Id != id)
            _profile = id == "" ? null : new(id);
        return _profile;
    }

    internal void TellActiveProfileSwitched() => onSwitchActiveProfile?.Invoke();

    /// <summary>One save.</summary>
    public sealed class Profile(string id)
    {
        public string Id => id;
    }
}
