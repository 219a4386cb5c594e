using Corvelle.Engine;

namespace Corvelle;

/// <summary>Knows the reader's saves, which of them is played, and which accounts they are linked to.</summary>
internal sealed partial class SavesManager : IStartable
{
    private const double SecondsBetweenLooks = 1, SecondsBetweenQuestions = 60;

    /// <summary>From this launch on readers without an account are told what it is good for.</summary>
    private const int LaunchWithAdvice = 2;
    private const double SecondsBeforeAdvice = 3;

    internal readonly NetworkAccountList _appleSaveIdsAndInfos =
        new(AppleSignInManager.Instance, VantorPrefs.PLAYER_APPLE_ID, ConfigSettings.URL.APPLE_LINK);

    internal readonly NetworkAccountList _fbSaveIdsAndInfos =
        new(FBLinker.Instance, VantorPrefs.PLAYER_FB_ID, ConfigSettings.URL.FACEBOOK_LINK);

    private readonly OrderedDictionary<string, Profile> _profiles = [];

    /// <summary>Another save is played now, or the same one was confirmed.</summary>
    public event Callback? onSwitchActiveProfile;

    /// <summary>A save, its games, its names or its accounts are others.</summary>
    public event Action<IReadOnlyDictionary<string, Profile>>? onProfilesChange;

    public static SavesManager Instance => Services.Get<SavesManager>();

    /// <summary>The reader's id; empty while the device has none.</summary>
    public string _currentSaveId { get; private set; } = "";

    /// <summary>The first id that this device was given.</summary>
    public string _localSaveId { get; private set; } = "";

    /// <summary>It is known whether there is a save.</summary>
    public bool IsInitialized { get; private set; }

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

    private NetworkAccountList[] AccountLists => [_appleSaveIdsAndInfos, _fbSaveIdsAndInfos];

    public void Start() => VantorRoutineHost.Start(Init());

    public string GetSaveId() => _currentSaveId;

    /// <summary>It is the current save's id, or one of the names that its reader has on the servers of single games.</summary>
    public bool IsPlayed(string id) => GetCurrentActiveProfile() is not { } profile || profile.GetGamesInfos().Values.Any(save => save.jid == id);

    /// <summary>None while the device has no save.</summary>
    public Profile? GetCurrentActiveProfile() => _currentSaveId == "" ? null : GetProfile(_currentSaveId, sendChangeEvent: true);

    /// <summary>The names that belong to the book being read.</summary>
    public Dictionary<string, string> GetCurrentActiveProfileTokens() =>
        GetCurrentActiveProfile()?.GetTokens(Profile.GetCurrentGameIDForTokens()) ?? [];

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

    /// <summary>An account can be joined to the save that is played, whoever is signed in.</summary>
    public bool isFBReadyForLogin() => FBLinker.Instance.IsManageMultipleAccount() || GetCurrentActiveProfile()?.IsLinkedToFacebook() != true;

    /// <inheritdoc cref="isFBReadyForLogin"/>
    public bool isAppleReadyForLogin() => AppleSignInManager.Instance.IsManageMultipleAccount() || GetCurrentActiveProfile()?.IsLinkedToApple() != true;

    /// <summary>Takes over an id that the server gave. The first one on a device stays its own.</summary>
    public void SetId(string id)
    {
        _currentSaveId = id;
        if (_localSaveId == "")
            SetLocalSaveId(id);
        foreach (var accounts in AccountLists.Where(accounts => accounts.Linker.IsLogged() && accounts.Has(id)))
            accounts.SetToCurrentAccount(id);
        GetProfile(id, sendChangeEvent: true);
        UpdateCurrentSaveId();
    }

    /// <summary>Reads everything anew from what the device remembers.</summary>
    public void ReInit()
    {
        _currentSaveId = MyPrefs.GetString(KeyHere(VantorPrefs.PLAYER_CURRENT_ID));
        _localSaveId = MyPrefs.GetString(KeyHere(VantorPrefs.PLAYER_LOCAL_ID));
        _profiles.Clear();
        foreach (var accounts in AccountLists)
            accounts.LoadNetworkIdsAndInfos();
        foreach (string id in new[] { _currentSaveId, _localSaveId }.Concat(AccountLists.SelectMany(static accounts => accounts.SaveIds)).Where(static id => id != ""))
            GetProfile(id, sendChangeEvent: true);
        UpdateCurrentSaveId();
        foreach (var accounts in AccountLists.Where(static accounts => accounts.Linker.IsInitialized() && accounts.Linker.IsLogged() && accounts.SaveIds.Count == 0))
        {
            if (_currentSaveId == "")
                VantorRoutineHost.Start(LinkAgain(accounts));
            else
                accounts.Linker.LogOut();        // what is played here may be somebody else's
        }
    }

    /// <summary>Forgets who reads on this device, and all accounts.</summary>
    public static void ClearPrefs()
    {
        foreach (var accounts in Instance.AccountLists)
            accounts.Clear();
        foreach (string key in new[]
        {
            KeyHere(VantorPrefs.PLAYER_CURRENT_ID), KeyHere(VantorPrefs.PLAYER_LOCAL_ID), VantorPrefs.PLAYER_IMAGEGAIN, VantorPrefs.PLAYER_FIRSTNAME,
        })
        {
            MyPrefs.DeleteKey(key);
        }
    }

    /// <summary>Takes a save off this device. The server keeps it, and who signs in with its account gets it back.</summary>
    public void DestroyProfileLocally(Profile profile)
    {
        ListenToAccounts(false);
        foreach (var accounts in AccountLists.Where(accounts => accounts.Remove(profile.Id)))
        {
            _currentSaveId = profile.Id;
            accounts.Linker.LogOut();
        }
        if (_localSaveId == profile.Id)
        {
            SetLocalSaveId("");
            _currentSaveId = profile.Id;
        }
        if (_currentSaveId == profile.Id)
            _currentSaveId = "";
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_FIRSTNAME);
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_IMAGEGAIN);
        _profiles.Remove(profile.Id);
        ListenToAccounts(true);
        UpdateCurrentSaveId();
        TellProfilesChanged();
    }

    /// <summary>Where a reader is, in words. A first chapter without a number shows how to read.</summary>
    public static string GetChapterString(int chap, int season, int seasonChap)
    {
        if (chap is 0 or 1 && seasonChap < 1)
            return i18n.Translate("TUTORIAL");
        return season < 1
            ? $"{i18n.Translate("CHAPTER")} {chap - 1}"
            : $"{i18n.Translate("SAISON")} {season} · {i18n.Translate("CHAPTER")} {seasonChap}";
    }

    /// <summary>Each server knows other readers. Those on this machine are one: whoever is new there keeps her id.</summary>
    internal static string KeyHere(string key) =>
        Uri.TryCreate(ConfigSettings.Settings.AIOHost, UriKind.Absolute, out var server) && !server.IsLoopback ? $"{key}@{server.Authority}" : key;

    private static bool HasPlayedBefore() => MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) || MyPrefs.HasKey(VantorPrefs.PLAYER_IMAGEGAIN);

    private async Coroutine Init()
    {
        await Wait.Until(static () => !AppleSignInManager.Instance.IsSupported() || AppleSignInManager.Instance.IsInitialized());
        await Wait.Until(static () => FBLinker.Instance._initCompleted && ConfigSettings.Instance.IsInit);       // which tells of a maintenance
        for (double waited = 0; IsInMaintenance; waited += SecondsBetweenLooks)
        {
            await Wait.RealSeconds(SecondsBetweenLooks);
            if (waited < SecondsBetweenQuestions || MaintenanceWidget.Instance != null)      // which asks by itself
                continue;
            await ConfigSettings.Instance.Refresh();
            waited = 0;
        }
        ListenToAccounts(true);
        ReInit();
        if (_currentSaveId == "" && HasPlayedBefore() && !FBLinker.Instance.IsLogged())
            VantorRoutineHost.Start(FetchSaveId());
        IsInitialized = true;
        if (ConfigSettings.Settings.aioBuild && _currentSaveId != "")
            await AdviseToSignIn();
    }

    /// <summary>Comes when the library has been open for a moment and nothing else wants to be read.</summary>
    private async Coroutine AdviseToSignIn()
    {
        do
            await Wait.Seconds(SecondsBeforeAdvice);
        while (!ReadyForMessage.AtHome());
        if (VantorPlatformMain.Instance?.GetNumberOfLaunch() >= LaunchWithAdvice && !AccountLists.Any(static accounts => accounts.Linker.IsLogged()))
            await UI_AdvancedTutorials.Instance!.DisplayTutorialINotAlreadySeen("SAVE", 0);
    }

    /// <summary>Who has no save yet takes that of an account, else the device's own. Everybody is told, also when nothing is new.</summary>
    private void UpdateCurrentSaveId()
    {
        if (_currentSaveId == "")
            _currentSaveId = AccountLists.SelectMany(static accounts => accounts.SaveIds).FirstOrDefault(_localSaveId);
        MyPrefs.SetString(KeyHere(VantorPrefs.PLAYER_CURRENT_ID), _currentSaveId);
        SignInOwner();
        _ = MyGPGS.Instance;
        onSwitchActiveProfile?.Invoke();
    }

    /// <summary>The networks have the account of the save that is played.</summary>
    private void SignInOwner()
    {
        if (GetCurrentActiveProfile() is not { } profile)
            return;
        if (profile.GetAppleAccountInfos() is { } apple && AppleSignInManager.Instance.IsInitialized())
            AppleSignInManager.Instance.SetUserInfos(apple);
        if (profile.GetFBAccountInfos() is { } facebook && FBLinker.IsReady)
            FBLinker.Instance.SetUserInfos(facebook);
    }

    private void SetLocalSaveId(string id)
    {
        _localSaveId = id;
        MyPrefs.SetString(KeyHere(VantorPrefs.PLAYER_LOCAL_ID), id);
    }

    private void TellProfilesChanged() => onProfilesChange?.Invoke(_profiles);
}
