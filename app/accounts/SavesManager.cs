using Corvelle.Engine;

namespace Corvelle;

/// <summary>Knows the reader's saves, and which of them is played.</summary>
internal sealed partial class SavesManager : IStartable
{
    private const double SecondsBetweenLooks = 1, SecondsBetweenQuestions = 60;

    private readonly OrderedDictionary<string, Profile> _profiles = [];
    private string _localSaveId = "";

    /// <summary>Another save is played now, or the same one was confirmed.</summary>
    public event Callback? onSwitchActiveProfile;

    /// <summary>A save, its games or its names are others.</summary>
    public event Action<IReadOnlyDictionary<string, Profile>>? onProfilesChange;

    public static SavesManager Instance => Services.Get<SavesManager>();

    /// <summary>The reader's id; empty while the device has none.</summary>
    public string _currentSaveId { get; private set; } = "";

    /// <summary>It is known whether there is a save.</summary>
    public bool IsInitialized { get; private set; }

    public void Start() => VantorRoutineHost.Start(Init());

    /// <summary>The server is closed for an announced time; an end of 0 means that nobody knows how long.</summary>
    public static bool IsInMaintenance
    {
        get
        {
            var settings = ConfigSettings.Settings;
            long now = DateParser.UnixTimestampFromCurrentTime(), end = settings.maintenanceEndTimeStamp;
            return end != -1 && settings.maintenanceStartTimeStamp <= now && (end <= 0 || now <= end);
        }
    }

    private static string CurrentIdKey => KeyHere(VantorPrefs.PLAYER_CURRENT_ID);

    private static string LocalIdKey => KeyHere(VantorPrefs.PLAYER_LOCAL_ID);

    public string GetSaveId() => _currentSaveId;

    /// <summary>None while the device has no save.</summary>
    public Profile? GetCurrentActiveProfile() => _currentSaveId == "" ? null : GetProfile(_currentSaveId, sendChangeEvent: true);

    /// <summary>The group of readers that this one is compared in; empty when there is none.</summary>
    public string GetCurrentActiveProfileABGroup() => GetCurrentActiveProfile()?.abGroup ?? "";

    public Profile GetProfile(string id, bool sendChangeEvent)
    {
        if (_profiles.TryGetValue(id, out var known))
            return known;
        var profile = new Profile(id);
        _profiles.Add(id, profile);
        if (sendChangeEvent)
            TellProfilesChanged();
        return profile;
    }

    public IReadOnlyDictionary<string, Profile> GetProfiles() => _profiles;

    public void SetCurrentActiveProfile(string id)
    {
        _currentSaveId = id;
        UpdateCurrentSaveId();
        TellProfilesChanged();
    }

    /// <summary>Takes over an id that the server gave. The first one on a device stays its own.</summary>
    public void SetId(string id)
    {
        _currentSaveId = id;
        if (_localSaveId == "")
            SetLocalSaveId(id);
        GetProfile(id, sendChangeEvent: true);
        UpdateCurrentSaveId();
    }

    /// <summary>Reads everything anew from what the device remembers.</summary>
    public void ReInit()
    {
        _currentSaveId = MyPrefs.GetString(CurrentIdKey);
        _localSaveId = MyPrefs.GetString(LocalIdKey);
        _profiles.Clear();
        foreach (string id in new[] { _currentSaveId, _localSaveId }.Where(id => id != ""))
            GetProfile(id, sendChangeEvent: true);
        UpdateCurrentSaveId();
    }

    /// <summary>Forgets who reads on this device.</summary>
    public static void ClearPrefs()
    {
        foreach (string key in new[]
        {
            CurrentIdKey, LocalIdKey, VantorPrefs.PLAYER_APPLE_ID,
            VantorPrefs.PLAYER_FB_ID, VantorPrefs.PLAYER_IMAGEGAIN, VantorPrefs.PLAYER_FIRSTNAME,
        })
        {
            MyPrefs.DeleteKey(key);
        }
    }

    /// <summary>Where a reader is, in words. The first chapter of all shows how to read.</summary>
    public static string GetChapterString(int chap, int season, int seasonChap)
    {
        static string Translate(string key) => i18n.GetInstance().getTranslation(key);
        if (chap is 0 or 1)
            return Translate("TUTORIAL");
        return season < 1
            ? $"{Translate("CHAPTER")} {chap - 1}"
            : $"{Translate("SAISON")} {season} - {Translate("CHAPTER")} {seasonChap}";
    }

    private async Steps Init()
    {
        await Wait.Until(() => FBLinker.Instance.initCompleted);
        for (double waited = 0; IsInMaintenance; waited += SecondsBetweenLooks)
        {
            await Wait.RealSeconds(SecondsBetweenLooks);
            if (waited < SecondsBetweenQuestions || MaintenanceWidget.Instance != null)      // which asks by itself
                continue;
            await ConfigSettings.Instance.Refresh();
            waited = 0;
        }
        ReInit();
        IsInitialized = true;
    }

    /// <summary>Each server knows other readers. Those on this machine are one: whoever is new there keeps her id.</summary>
    private static string KeyHere(string key) =>
        Uri.TryCreate(ConfigSettings.Settings.AIOHost, UriKind.Absolute, out var server) && !server.IsLoopback ? $"{key}@{server.Authority}" : key;

    private void UpdateCurrentSaveId()
    {
        if (_currentSaveId == "")
            _currentSaveId = _localSaveId;
        MyPrefs.SetString(CurrentIdKey, _currentSaveId);
        onSwitchActiveProfile?.Invoke();
    }

    private void SetLocalSaveId(string id)
    {
        _localSaveId = id;
        MyPrefs.SetString(LocalIdKey, id);
    }

    private void TellProfilesChanged() => onProfilesChange?.Invoke(_profiles);
}
