using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Starts the home of the multi-story app: loads the library from the config file "graph" and the game server,
/// then the reader's progress, and opens the first menu. Later it follows changes of the active profile.
/// </summary>
internal sealed class AIO_LoadProgression : VantorComponent, ISingleton<AIO_LoadProgression>
{
    /// <summary>If the app was in the background for longer, the progress is requested again, as the reader may have read on with another device.</summary>
    private const double MaxSecondsAway = 300;

    // Delays while the first menu is opened, in seconds
    private const double BeforeLibrary = 0.4;
    private const double BeforeNews = 1;

    /// <summary>The profile whose progress the library shows. Static, because it stays valid while a story is open and this scene is not.</summary>
    private static readonly PerRun<SavesManager.Profile?> _shownProfile = new(static () => null);

    private readonly SavesRetrieverHelper _savesRetriever = new();
    private bool _firstLaunch = true;
    private DateTime? _leftAt;
    private bool _isConnected;

    /// <summary>Raised when the reader's progress was loaded or is being requested: the pages have to rebuild their content.</summary>
    public event Callback? OnPlayerConnectedEvent;

    public static AIO_LoadProgression? Instance => Services.Find<AIO_LoadProgression>();

    /// <summary>The home is open, the question about consent is answered, and the first visit is over.</summary>
    public static bool IsReaderIn =>
        Instance is { IsDoneInitializing: true } && GDPRService.Instance.ConsentAlreadySet && AIOLegalAndPrivacyPage.Instance is not { IsShown: true }
        && AIOFirstTimeUserExperience.Instance is not { IsShown: true };

    /// <summary>The first menu is open.</summary>
    public bool IsDoneInitializing => !_firstLaunch;

    /// <summary>Makes the next <see cref="ManualStart"/> request the progress from the server.</summary>
    public static void ClearCurrentProfile() => _shownProfile.Value = null;

    /// <summary>Loads or updates the library. The progress is requested from the server the first time, and after the active profile has changed.</summary>
    public override void ManualStart()
    {
        base.ManualStart();
        using var cover = LoadingManager.Instance.Cover();
        var progression = Progression.Instance;
        progression.Reset();
        SavesManager.Instance.onSwitchActiveProfile -= FollowReader;
        if (progression.GetAllUniverses() == null)
        {
            StartRoutine(LoadLibrary());
            return;
        }
        var profile = SavesManager.Instance.GetCurrentActiveProfile();
        if (profile != _shownProfile.Value || !_isConnected)
        {
            _shownProfile.Value = profile;
            Connect(askToLinkNetwork: true);
            if (!_firstLaunch)
                OnPlayerConnectedEvent?.Invoke();
        }
        else
        {
            SavesManager.Instance.onSwitchActiveProfile += FollowReader;
            LaunchGameScreen(false);
        }
    }

    /// <summary>Opens or updates the menu when the reader's progress is loaded. After an error the home starts again, without another request.</summary>
    public void LaunchGameScreen(bool error)
    {
        if (!Alive(this))
            return;
        _shownProfile.Value = SavesManager.Instance.GetCurrentActiveProfile();
        if (error)
            StartRoutine(nameof(Open), Open());
        else if (_firstLaunch)
            StartRoutine(nameof(ShowFirstMenu), ShowFirstMenu());
        else
            RenewPage();
    }

    /// <summary>Requests the current progress from the server.</summary>
    /// <returns>Whether the progress has changed.</returns>
    public async Coroutine<bool> Refresh()
    {
        if (!await _savesRetriever.Refresh())
            return false;
        OnPlayerConnectedEvent?.Invoke();
        RenewPage();
        return true;
    }

    protected override void OnFirstFrame() => StartRoutine(nameof(Open), Open());

    /// <summary>Called when another profile was activated. Does nothing while there is no save, because the reader is being asked how to get one.</summary>
    private void FollowReader()
    {
        if (_shownProfile.Value != null || SavesManager.Instance.GetSaveId() != "")
            ManualStart();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Host.Current.FrontChanged += OnFrontChanged;
        WhenDestroyed(() => Host.Current.FrontChanged -= OnFrontChanged);
    }

    protected override void OnDestroy()
    {
        SavesManager.Instance.onSwitchActiveProfile -= FollowReader;
        SavesRetrieverHelper.OnPlayerConnectedEvent -= OnFTUEPlayerReceivedSaveIDProfile;
        AIOFirstTimeUserExperience.Instance?.OnHideEvent -= OnHideFTUEEventHandler;
    }

    /// <summary>Loads the server's list of stories. The library needs it, so after each error message the request is repeated.</summary>
    private static async Coroutine LoadServerGraph()
    {
        while (true)
        {
            await Wait.Until(() => Network.Instance.CanReach(ConfigSettings.Settings.host));
            var form = new RequestForm();
            GetWWWCrypt.AddDeviceInfo(form);
            if (await GetWWWCrypt.Ask(ConfigSettings.URL.GRAPH, form) is { } answer)
            {
                Progression.Instance.SetServerGraphJson(answer);
                return;
            }
            await UI_Alert.Say(ServerKeeper.Explain());
        }
    }

    /// <summary>Updates the current page, but not while a popup covers it; otherwise the page would be added to the history twice.</summary>
    private void RenewPage()
    {
        static async Coroutine Renew()
        {
            await Wait.Until(static () => NavigationService.Instance.CurrentUI is AIOAbstractPage);
            ((AIOAbstractPage)NavigationService.Instance.CurrentUI!).Renew();
        }
        StartRoutine(nameof(RenewPage), Renew());
    }

    private static void AddCharacters(Json document)
    {
        foreach (var item in document["universes"].Items)
        {
            var universe = Progression.Instance.GetUniverse(item["m_name"].Text ?? "");
            foreach (var character in item["characters"].Items)
                universe?.AddCharacter(character);
        }
    }

    private async Coroutine Open()
    {
        _firstLaunch = true;
        ConfigSettings.Settings.Host = null;
        Texture.FreeUnused();
        var loading = LoadingManager.Instance;
        if (loading.GetLoadingType() != LoadingManager.LoadingType.Loading)
        {
            loading.SetLoadingType(LoadingManager.LoadingType.Loading);
            loading.ClearLoading();
        }
        using var cover = loading.Cover();
        await Wait.Frame;
        await Wait.Until(() => VantorPlatformMain.Instance is { IsInit: true });
        await Wait.Until(() => SavesManager.Instance.IsInitialized);
        ManualStart();
    }

    /// <summary>Runs once in each run of the app.</summary>
    private async Coroutine LoadLibrary()
    {
        using var cover = LoadingManager.Instance.Cover();
        var graph = await ConfigFilesService.Instance.GetConfigJSON("graph");
        if (!graph.HasValue)
            Log.Error("couldnt find file for generating graph");
        await Progression.Instance.SetStaticGraphJson(graph);
        await LoadServerGraph();
        AddCharacters(await ConfigFilesService.Instance.GetConfigJSON("characters"));
        StoryReminders.Schedule();
        Welcome();
    }

    /// <summary>Opens the library for a known reader, and the first visit for a new one, who is asked for consent only when she comes to the library.</summary>
    private void Welcome()
    {
        if (AppleSignInManager.Instance.IsLogged() || FBLinker.Instance.IsLogged())
            MyPrefs.SetInt(VantorPrefs.FTUE_VISITED, 1);
        if (SavesManager.Instance._currentSaveId != "" || AIOFirstTimeUserExperience.AlreadyLaunched)
            Connect(askToLinkNetwork: true);
        else
        {
            var experience = AIOFirstTimeUserExperience.Instance!;
            experience.OnHideEvent += OnHideFTUEEventHandler;
            SavesRetrieverHelper.OnPlayerConnectedEvent += OnFTUEPlayerReceivedSaveIDProfile;
            LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
            experience.Show();
        }
    }

    private void Connect(bool askToLinkNetwork)
    {
        _isConnected = true;
        SavesManager.Instance.onSwitchActiveProfile += FollowReader;
        _savesRetriever.RetrieveSaveId(LaunchGameScreen, askToLinkNetwork, continueWillCreateNewId: true, cancelWillTryAgain: true);
    }

    private void OnFTUEPlayerReceivedSaveIDProfile()
    {
        SavesRetrieverHelper.OnPlayerConnectedEvent -= OnFTUEPlayerReceivedSaveIDProfile;
        _shownProfile.Value = SavesManager.Instance.GetCurrentActiveProfile();
        _isConnected = true;
    }

    private void OnHideFTUEEventHandler(VantorUI ui) => SavesManager.Instance.onSwitchActiveProfile += FollowReader;

    private void OnFrontChanged(bool isInFront)
    {
        if (!isInFront)
            _leftAt = Clock.UtcNow;
        else if (IsDoneInitializing && (Clock.UtcNow - _leftAt)?.TotalSeconds > MaxSecondsAway)
            StartRoutine(nameof(Refresh), Refresh());
    }

    private async Coroutine ShowFirstMenu()
    {
        var loading = LoadingManager.Instance;
        using var cover = loading.Cover();
        _firstLaunch = false;
        NavigationService.Instance.Reset();
        OnPlayerConnectedEvent?.Invoke();
        await Wait.Seconds(BeforeLibrary);
        AIOTabbar.Instance?.ShowLibrary();
        cover.Dispose();                         // not earlier, otherwise an empty page would be visible
        loading.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        bool isCacheOld = CacheHandler.Instance.IsReadyToClearCache;
        await Wait.Until(static () => NavigationService.Instance.CurrentUI != null);     // otherwise the library would open over the question about consent
        AIOLegalAndPrivacyPage.ShowIfNeeded();
        await Wait.Seconds(BeforeNews);
        await Wait.Until(ReadyForMessage.AtHome);
        await Progression.Instance.CheckDailyEnergyRefill();
        await Wait.Until(ReadyForMessage.AtHome);    // another popup may have opened meanwhile
        if (isCacheOld)
            CacheHandler.Instance.ClearCache();
        else
            NewsHandler.Instance.DisplayNews();
    }
}
