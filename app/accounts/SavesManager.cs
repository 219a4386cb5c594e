using Corvelle.Engine;

namespace Corvelle;

/// <summary>Manages the reader's saves: which ones exist on this device, which is the current one, and which accounts they are linked to.</summary>
internal sealed partial class SavesManager : IStartable
{
    private const double SecondsBetweenLooks = 1, SecondsBetweenQuestions = 60;

    /// <summary>Number of the app's launch from which readers without an account are advised to sign in.</summary>
    private const int LaunchWithAdvice = 2;
    private const double SecondsBeforeAdvice = 3;

    internal readonly NetworkAccountList _appleSaveIdsAndInfos =
        new(AppleSignInManager.Instance, VantorPrefs.PLAYER_APPLE_ID, ConfigSettings.URL.APPLE_LINK);

    internal readonly NetworkAccountList _fbSaveIdsAndInfos =
        new(FBLinker.Instance, VantorPrefs.PLAYER_FB_ID, ConfigSettings.URL.FACEBOOK_LINK);

    private readonly OrderedDictionary<string, Profile> _profiles = [];

    /// <summary>Raised when the current save was set, even if it is the same as before.</summary>
    public event Callback? onSwitchActiveProfile;

    /// <summary>Raised when saves were added or removed, or when the games, names or accounts of a save have changed.</summary>
    public event Action<IReadOnlyDictionary<string, Profile>>? onProfilesChange;

    public static SavesManager Instance => Services.Get<SavesManager>();

    /// <summary>The reader's id; empty while the device has none.</summary>
    public string _currentSaveId { get; private set; } = "";

    /// <summary>Id of the save that belongs to this device: the first one that it received.</summary>
    public string _localSaveId { get; private set; } = "";

    /// <summary>True once it is known whether this device has a save.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>True during an announced maintenance of the server. An end time of 0 means that its duration is unknown.</summary>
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

    /// <summary>True if this is the id of the current save, or the reader's player id in one of its games. Also true while there is no save.</summary>
    public bool IsPlayed(string id) => GetCurrentActiveProfile() is not { } profile || profile.GetGamesInfos().Values.Any(save => save.jid == id);

    /// <summary>The current save; null if the device has none.</summary>
    public Profile? GetCurrentActiveProfile() => _currentSaveId == "" ? null : GetProfile(_currentSaveId, sendChangeEvent: true);

    /// <summary>The names that belong to the book being read.</summary>
    public Dictionary<string, string> GetCurrentActiveProfileTokens() =>
        GetCurrentActiveProfile()?.GetTokens(Profile.GetCurrentGameIDForTokens()) ?? [];

    /// <summary>The reader's A/B test group; empty if she has none.</summary>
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

    /// <summary>True if an account of this network can be linked to the current save, even if another one is signed in.</summary>
    public bool isFBReadyForLogin() => FBLinker.Instance.IsManageMultipleAccount() || GetCurrentActiveProfile()?.IsLinkedToFacebook() != true;

    /// <inheritdoc cref="isFBReadyForLogin"/>
    public bool isAppleReadyForLogin() => AppleSignInManager.Instance.IsManageMultipleAccount() || GetCurrentActiveProfile()?.IsLinkedToApple() != true;

    /// <summary>Switches to a save that the server has assigned. The first one on a device also becomes the device's own.</summary>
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

    /// <summary>Loads all saves and accounts again from the preferences.</summary>
    public void ReInit()
    {
        _currentSaveId = MyPrefs.GetString(KeyHere(VantorPrefs.PLAYER_CURRENT_ID));
        _localSaveId = MyPrefs.GetString(KeyHere(VantorPrefs.PLAYER_LOCAL_ID));
        _profiles.Clear();
        foreach (var accounts in AccountLists)
            accounts.LoadNetworkIdsAndInfos();
        var saveIds = new[] { _currentSaveId, _localSaveId }.Concat(AccountLists.SelectMany(static accounts => accounts.SaveIds));
        foreach (string id in saveIds.Where(static id => id != ""))
            GetProfile(id, sendChangeEvent: true);
        UpdateCurrentSaveId();
        var lostLinks = AccountLists.Where(static accounts =>
            accounts.Linker.IsInitialized() && accounts.Linker.IsLogged() && accounts.SaveIds.Count == 0);
        foreach (var accounts in lostLinks)
        {
            if (_currentSaveId == "")
                VantorRoutineHost.Start(LinkAgain(accounts));
            else
                accounts.Linker.LogOut();        // the current save may belong to somebody else
        }
    }

    /// <summary>Deletes the stored ids of the reader and all accounts.</summary>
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
            accounts.Linker.LogOut();
        if (_localSaveId == profile.Id)
            SetLocalSaveId("");
        if (_currentSaveId == profile.Id)        // else the reader stays in the save that she reads
            _currentSaveId = "";
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_FIRSTNAME);
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_IMAGEGAIN);
        _profiles.Remove(profile.Id);
        ListenToAccounts(true);
        UpdateCurrentSaveId();
        TellProfilesChanged();
    }

    /// <summary>Text for the reader's position. A first chapter without a number within a season is the tutorial.</summary>
    public static string GetChapterString(int chap, int season, int seasonChap)
    {
        if (chap is 0 or 1 && seasonChap < 1)
            return i18n.Translate("TUTORIAL");
        return season < 1
            ? $"{i18n.Translate("CHAPTER")} {chap - 1}"
            : $"{i18n.Translate("SAISON")} {season} · {i18n.Translate("CHAPTER")} {seasonChap}";
    }

    /// <summary>
    /// Makes a preference key specific to the current server, because each server has its own readers.
    /// All servers on this machine share their keys, so that a reader keeps her id.
    /// </summary>
    internal static string KeyHere(string key) =>
        Uri.TryCreate(ConfigSettings.Settings.AIOHost, UriKind.Absolute, out var server) && !server.IsLoopback ? $"{key}@{server.Authority}" : key;

    private static bool HasPlayedBefore() => MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) || MyPrefs.HasKey(VantorPrefs.PLAYER_IMAGEGAIN);

    private async Coroutine Init()
    {
        await Wait.Until(static () => !AppleSignInManager.Instance.IsSupported() || AppleSignInManager.Instance.IsInitialized());
        await Wait.Until(static () => FBLinker.Instance._initCompleted && ConfigSettings.Instance.IsInit);       // the settings announce a maintenance
        for (double waited = 0; IsInMaintenance; waited += SecondsBetweenLooks)
        {
            await Wait.RealSeconds(SecondsBetweenLooks);
            if (waited < SecondsBetweenQuestions || MaintenanceWidget.Instance != null)      // the widget refreshes the settings itself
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

    /// <summary>Advises the reader to sign in, after the library has been open for a moment and when no other message is shown.</summary>
    private async Coroutine AdviseToSignIn()
    {
        do
            await Wait.Seconds(SecondsBeforeAdvice);
        while (!ReadyForMessage.AtHome());
        if (VantorPlatformMain.Instance?.GetNumberOfLaunch() >= LaunchWithAdvice && !AccountLists.Any(static accounts => accounts.Linker.IsLogged()))
            await UI_AdvancedTutorials.Instance!.DisplayTutorialINotAlreadySeen("SAVE", 0);
    }

    /// <summary>
    /// Applies a change of the current save. If there is none, takes that of an account,
    /// otherwise the device's own. The event is raised even if nothing has changed.
    /// </summary>
    private void UpdateCurrentSaveId()
    {
        if (_currentSaveId == "")
            _currentSaveId = AccountLists.SelectMany(static accounts => accounts.SaveIds).FirstOrDefault(_localSaveId);
        MyPrefs.SetString(KeyHere(VantorPrefs.PLAYER_CURRENT_ID), _currentSaveId);
        SignInOwner();
        _ = MyGPGS.Instance;
        onSwitchActiveProfile?.Invoke();
    }

    /// <summary>Signs in to the networks with the accounts of the current save.</summary>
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
