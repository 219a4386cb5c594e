using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Brings the home of the multi-story app to life once the app is ready: the library from the app's own list and the game server,
/// then this reader's progress in it, then the first menu. While the home stays, it follows changes of the reader.
/// </summary>
internal sealed class AIO_LoadProgression : VantorComponent, ISingleton<AIO_LoadProgression>
{
    /// <summary>Who was away for longer may have read on another device.</summary>
    private const double MaxSecondsAway = 300;

    // Seconds on the way to the first menu
    private const double BeforeLibrary = 0.4;
    private const double BeforeNews = 1;

    /// <summary>Whose progress the library shows, also when its scene is left and comes back.</summary>
    private static readonly PerRun<SavesManager.Profile?> _shownProfile = new(static () => null);

    private readonly SavesRetrieverHelper _savesRetriever = new();
    private bool _firstLaunch = true;
    private DateTime? _leftAt;
    private bool _isConnected;

    /// <summary>The library shows this reader's progress, or will in a moment: pages look at it anew.</summary>
    public event Callback? OnPlayerConnectedEvent;

    public static AIO_LoadProgression? Instance => Services.Find<AIO_LoadProgression>();

    /// <summary>The home is open, and nothing that a first visit asks is still unanswered.</summary>
    public static bool IsReaderIn =>
        Instance is { IsDoneInitializing: true } && GDPRService.Instance.ConsentAlreadySet && AIOLegalAndPrivacyPage.Instance is not { IsShown: true }
        && AIOFirstTimeUserExperience.Instance is not { IsShown: true };

    /// <summary>The first menu is open.</summary>
    public bool IsDoneInitializing => !_firstLaunch;

    /// <summary>The next <see cref="ManualStart"/> asks the server.</summary>
    public static void ClearCurrentProfile() => _shownProfile.Value = null;

    /// <summary>Shows what is new. The server is asked once, and when somebody else reads now.</summary>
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

    /// <summary>The reader's progress is there, or a game's own server has failed: then the home begins anew, without asking again.</summary>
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

    /// <summary>Asks the server how far this reader is by now.</summary>
    /// <returns>Whether the library shows something else than before.</returns>
    public async Coroutine<bool> Refresh()
    {
        if (!await _savesRetriever.Refresh())
            return false;
        OnPlayerConnectedEvent?.Invoke();
        RenewPage();
        return true;
    }

    protected override void OnFirstFrame() => StartRoutine(nameof(Open), Open());

    /// <summary>Somebody else reads. It is heard only once the library is there; and who has no save yet is still being asked how to get one.</summary>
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

    /// <summary>There is no library without it: the reader decides when to try again.</summary>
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

    /// <summary>Waits until no message lies over it: renewed below one, the page would stand in the history twice.</summary>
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

    /// <summary>Once in a run of the app.</summary>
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

    /// <summary>Who is known goes on to the library; who is new is first led to a story. What may be counted she is asked when she comes home.</summary>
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
        (_shownProfile.Value, _isConnected) = (SavesManager.Instance.GetCurrentActiveProfile(), true);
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
        cover.Dispose();                         // not before: there would be an empty page to see
        loading.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        bool isCacheOld = CacheHandler.Instance.IsReadyToClearCache;
        await Wait.Until(static () => NavigationService.Instance.CurrentUI != null);     // a page that opens now would lie over the question
        AIOLegalAndPrivacyPage.ShowIfNeeded();
        await Wait.Seconds(BeforeNews);
        await Wait.Until(ReadyForMessage.AtHome);
        await Progression.Instance.CheckDailyEnergyRefill();
        await Wait.Until(ReadyForMessage.AtHome);           // one thing after the other
        if (isCacheOld)
            CacheHandler.Instance.ClearCache();
        else
            NewsHandler.Instance.DisplayNews();
    }
}
