using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The root of the app. Starts the services that are always needed, raises an event when the app is ready, and from then on
/// keeps the game server's time up to date. It is created in the splash scene and survives all changes of scenes.
/// </summary>
internal sealed class VantorPlatformMain : VantorComponent, IInitializable
{
    private const string TestMode = "test";
    private const string ProdMode = "prod";

    // Seconds
    private const double MaxIdleTimeBeforeGettingTimeStamp = 180;
    private const double IdleCheckPeriod = 2;
    private const double DelayBeforeRetryGetTimeStamp = 2;
    private const double DelayBeforeCover = 0.35;

    private const int GetServerTimeStampMaxTryAmount = 2;

    internal VantorComponentCollection? _scriptsToStartAfterInit;
    internal Action? _onInitializedEvent;

    private int _launchCount;
    private IDisposable? _startCover;
    private IDisposable? _timeCover;
    private Routine? _lastInteractionRoutine;
    private double _lastInteractionDate;

    public event Action<IInitializable>? OnInitializedEvent;

    public static VantorPlatformMain? Instance => Services.Find<VantorPlatformMain>();

    public bool IsInit { get; private set; }

    public bool GettingServerTimeStamp { get; private set; }

    public bool IsFirstLaunch => _launchCount < 2;

    public static SceneObject Template() => new(nameof(VantorPlatformMain))
    {
        Components = { new VantorPlatformMain(), new ExitTracker(), new NotificationServices() },
    };

    public static void SetNumberOfLaunch(int n) => MyPrefs.SetInt(VantorPrefs.PLAYER_LAUNCH_COUNT, n);

    /// <summary>1 for the first launch on this device.</summary>
    public int GetNumberOfLaunch()
    {
        if (_launchCount <= 0)
            _launchCount = MyPrefs.GetInt(VantorPrefs.PLAYER_LAUNCH_COUNT, 1);
        return _launchCount;
    }

    public void Init()
    {
        Log.Debug("Initializing framework Vantor");
        SetAsInitialized();
    }

    /// <summary>Asks the game server for its time, if there is a save that could need it.</summary>
    public void GetServerTimeStamp()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() != null)
            StartRoutine(nameof(RefreshServerTime), RefreshServerTime());
    }

    protected override void OnCreate()
    {
        if (!KeepOnlyFirst(this))
            return;
        Owner.SurviveLoads();
        _lastInteractionDate = Clock.Seconds;
        StartServices();
        MemoryNotice.Instance.Low += FreeMemory;
        WhenDestroyed(() => MemoryNotice.Instance.Low -= FreeMemory);
        SetNumberOfLaunch(GetNumberOfLaunch() + 1);
        MyPrefs.SetInt(VantorPrefs.PLAYER_PAYING_SESSION, 0);
        CheckBuildMode();
        Log.Debug("The App launch count is", $"{_launchCount}");
    }

    protected override void OnFirstFrame() => StartRoutine(DelayedStart());

    /// <summary>The preferences needn't be saved here: the engine saves them when the app is paused and when it ends.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused)
            GetServerTimeStamp();
    }

    protected override void OnDestroy() => VantorRoutineHost.Stop(_lastInteractionRoutine);

    /// <summary>Creates services that have to work without being called.</summary>
    private static void StartServices()
    {
        _ = ConsoleUI.Instance;
        _ = TrackingService.Instance;
        _ = AdsService.Instance;
        _ = DPGotoManager.Instance;
        _ = ExternalURLDeepLinkManager.Instance;
        _ = GameNetworkManager.Instance;
        Bank.Instance.Init();
    }

    /// <summary>Clears the saved account when the app changes between test and production build, because their servers have different players.</summary>
    private static void CheckBuildMode()
    {
        string mode = ConfigSettings.Settings.testBuild ? TestMode : ProdMode;
        string stored = MyPrefs.GetString(VantorPrefs.APP_BUILD_MODE);
        if (stored is TestMode or ProdMode && stored != mode)
            SavesManager.ClearPrefs();
        MyPrefs.SetString(VantorPrefs.APP_BUILD_MODE, mode);
    }

    private static void FreeMemory()
    {
        Log.Debug("Low Memory Warning", "Unload unused assets");
        Texture.FreeUnused();
    }

    private async Coroutine DelayedStart()
    {
        _startCover = LoadingManager.Instance.Cover();
        await VantorLocalization.Instance.Init();
        await Wait.Until(() => Network.Instance.CanReach(ConfigSettings.Settings.host));
        await Wait.Until(() => FBLinker.Instance._initCompleted);
        await Wait.Until(() => ConfigFilesService.Instance.IsFullyInitialized);
        await Wait.Until(() => AssetsFilesService.Instance.IsFullyInitialized);
        Init();
        _lastInteractionRoutine ??= VantorRoutineHost.Start(WatchForIdleness());
    }

    private void SetAsInitialized()
    {
        Log.Debug("Framework initialized. Ready to use.");
        IsInit = true;
        _ = NavigationService.Instance;          // creates the service, which handles the back key from now on
        OnInitializedEvent?.Invoke(this);
        _scriptsToStartAfterInit?.ManualStart();
        _onInitializedEvent?.Invoke();
        TrackingService.Instance.ManualStart();
        AdsService.Instance.ManualStart();
        _startCover?.Dispose();
    }

    /// <summary>Refreshes the server's time when the reader has been idle for long. A touch counts only if it is held during a check.</summary>
    private async Coroutine WatchForIdleness()
    {
        while (true)
        {
            await Wait.Seconds(IdleCheckPeriod);
            bool isIdle = !Input.IsPointerHeld && Clock.Seconds - _lastInteractionDate > MaxIdleTimeBeforeGettingTimeStamp;
            if (isIdle || Input.IsPointerHeld)
                _lastInteractionDate = Clock.Seconds;
            if (isIdle)
                GetServerTimeStamp();
        }
    }

    /// <summary>Covers the screen if the response takes longer than usual. Otherwise the reader notices nothing.</summary>
    private async Coroutine CoverTimeLoading()
    {
        await Wait.Seconds(DelayBeforeCover);
        if (GettingServerTimeStamp)
            _timeCover = LoadingManager.Instance.Cover();
    }

    /// <summary>The loading overlay stays until an attempt succeeds, however many are needed.</summary>
    private async Coroutine RefreshServerTime()
    {
        if (!GettingServerTimeStamp)
            StartRoutine(nameof(CoverTimeLoading), CoverTimeLoading());
        GettingServerTimeStamp = true;
        for (int tries = 1; tries <= GetServerTimeStampMaxTryAmount; tries++)
        {
            if (tries > 1)
                await Wait.Seconds(DelayBeforeRetryGetTimeStamp);
            double asked = Clock.Seconds;
            int? time = null;
            GetTimeStamp.GetServerTime(answer => time = answer);
            await Wait.Until(() => time != null);
            if (time > 0)
            {
                _timeCover?.Dispose();
                GettingServerTimeStamp = false;
                return;
            }
            if (GetWWWCrypt.WasSilentSince(asked))
                break;
        }
        await UI_Alert.Say(ServerKeeper.Explain());
        GetServerTimeStamp();
    }
}
