using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Brings the home of the multi-story app to life once the app is ready: the library from the app's own list and the game server,
/// then this reader's progress in it.
/// </summary>
internal sealed class AIO_LoadProgression : VantorComponent
{
    private const double MaxHoursBetween2ConnectCount = 2;
    private const double SecondsAppInBackgroundBeforeRefreshingUI = 300;
    private const double SecondsToFirstMenu = 0.3;

    private readonly SavesRetrieverHelper _savesRetriever = new();
    private double? _pausedAt;
    private DateTime _lastConnect;

    /// <summary>The library shows this reader's progress.</summary>
    public event Callback? OnPlayerConnectedEvent;

    public static AIO_LoadProgression? Instance => Services.Find<AIO_LoadProgression>();

    /// <summary>The first menu is open.</summary>
    public bool IsDoneInitializing { get; private set; }

    /// <summary>Shows what is new; asks the server only when somebody else reads now, or after hours.</summary>
    public override void ManualStart()
    {
        base.ManualStart();
        var progression = Progression.Instance;
        progression.Reset();
        SavesManager.Instance.onSwitchActiveProfile -= ManualStart;
        if (progression.GetAllUniverses() == null)
        {
            StartRoutine(nameof(LoadLibrary), LoadLibrary());
            return;
        }
        var shown = Services.Get<Shown>();
        if (shown.Profile != SavesManager.Instance.GetCurrentActiveProfile() || (Clock.UtcNow - _lastConnect).TotalHours >= MaxHoursBetween2ConnectCount)
            Connect();
        else
            LaunchGameScreen(false);
    }

    /// <summary>The next <see cref="ManualStart"/> asks the server.</summary>
    public static void ClearCurrentProfile() => Services.Get<Shown>().Profile = null;

    protected override void OnCreate() => Services.Set(this);

    protected override void OnFirstFrame() => StartRoutine(nameof(Open), Open());

    protected override void OnPause(bool paused)
    {
        if (paused)
            _pausedAt = Clock.Seconds;
        else if (_pausedAt is { } time && Clock.Seconds - time > SecondsAppInBackgroundBeforeRefreshingUI && IsDoneInitializing)
            ManualStart();
    }

    protected override void OnDestroy()
    {
        SavesManager.Instance.onSwitchActiveProfile -= ManualStart;
        Services.Remove(this);
    }

    private IEnumerator<Wait> Open()
    {
        IsDoneInitializing = false;
        ConfigSettings.Settings.Host = null;
        var loading = LoadingManager.Instance;
        if (loading.GetLoadingType() != LoadingManager.LoadingType.Loading)
        {
            loading.SetLoadingType(LoadingManager.LoadingType.Loading);
            loading.ClearLoading();
        }
        var uncover = loading.BeginLoading();
        yield return Wait.Until(() => VantorPlatformMain.Instance is { IsInit: true });
        yield return Wait.Until(() => SavesManager.Instance.IsInitialized);
        ManualStart();
        uncover();
    }

    /// <summary>Once in a run of the app.</summary>
    private IEnumerator<Wait> LoadLibrary()
    {
        var uncover = LoadingManager.Instance.BeginLoading();
        var graph = Json.None;
        yield return Wait.For(ConfigFilesService.Instance.GetConfigJSONRoutine("graph", document => graph = document));
        if (!graph.HasValue)
            LogManager.Instance.Log(nameof(AIO_LoadProgression), LogLevel.ERROR, "couldnt find file for generating graph", "");
        yield return Wait.For(Progression.Instance.SetStaticGraphJson(graph));
        yield return Wait.For(LoadServerGraph());
        yield return Wait.For(ConfigFilesService.Instance.GetConfigJSONRoutine("characters", AddCharacters));
        uncover();
        Connect();
    }

    /// <summary>There is no library without it: the reader decides when to try again.</summary>
    private static IEnumerator<Wait> LoadServerGraph()
    {
        Json? answer = null;
        while (answer == null)
        {
            yield return Wait.Until(() => Network.Instance.CanReach(ConfigSettings.Settings.host));
            var form = new RequestForm();
            GetWWWCrypt.AddDeviceInfo(form);
            yield return Wait.For(GetWWWCrypt.POST(ConfigSettings.GetURLFor(ConfigSettings.URL.GRAPH), form, result => answer = result));
            if (answer == null)
                yield return Wait.For(UI_Alert.Say(i18n.GetInstance().getTranslation("ERROR_OCCURED")));
        }
        Progression.Instance.SetServerGraphJson(answer);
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

    private void Connect()
    {
        _lastConnect = Clock.UtcNow;
        Services.Get<Shown>().Profile = SavesManager.Instance.GetCurrentActiveProfile();
        // A new reader isn't asked to sign in before she has read a line.
        bool isNew = SavesManager.Instance.GetSaveId() == "" && MyPrefs.GetInt(VantorPrefs.FTUE_VISITED) != 1;
        MyPrefs.SetInt(VantorPrefs.FTUE_VISITED, 1);
        _savesRetriever.RetrieveSaveId(LaunchGameScreen, askToLinkNetwork: !isNew, continueWillCreateNewId: true, cancelWillTryAgain: true);
        if (IsDoneInitializing)
            OnPlayerConnectedEvent?.Invoke();
    }

    private void LaunchGameScreen(bool error)
    {
        if (!Alive(this))
            return;
        Services.Get<Shown>().Profile = SavesManager.Instance.GetCurrentActiveProfile();
        SavesManager.Instance.onSwitchActiveProfile -= ManualStart;
        SavesManager.Instance.onSwitchActiveProfile += ManualStart;
        if (error)
            StartRoutine(nameof(Open), Open());
        else if (!IsDoneInitializing)
            StartRoutine(nameof(ShowFirstMenu), ShowFirstMenu());
    }

    private IEnumerator<Wait> ShowFirstMenu()
    {
        IsDoneInitializing = true;
        NavigationService.Instance.Reset();
        OnPlayerConnectedEvent?.Invoke();
        yield return Wait.Seconds(SecondsToFirstMenu);
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
    }

    /// <summary>Whose progress the library shows, also when its scene is left and comes back.</summary>
    private sealed class Shown
    {
        public SavesManager.Profile? Profile { get; set; }
    }
}
