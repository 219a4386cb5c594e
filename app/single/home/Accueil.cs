using Corvelle.Engine;

namespace Corvelle;

/// <summary>The home screen of the single-story app. Its play button opens the story as soon as the reader's save and the library are loaded.</summary>
internal sealed class Accueil : VantorComponent, ISingleton<Accueil>
{
    private const double BeforeIncentive = 0.1;

    // After a sign-in: how often to check for the save of the account, and the time between two checks.
    private const int LooksForSave = 10;
    private const double SecondsBetweenLooks = 0.2;

    /// <summary>Covers the home until the story opens.</summary>
    internal required VantorUI _loadingUI;

    /// <summary>Covers the home until the app is ready.</summary>
    internal VantorUI? _startAppLoadingUI;
    internal VantorUI? _playButton;
    internal VantorUI? _fbButton;

    private bool _needLaunch;
    private bool _progressionGraphReady;

    public static Accueil? Instance => Services.Find<Accueil>();

    public static SceneObject Template()
    {
        var start = new VantorUI();
        var home = new Accueil { _loadingUI = new VantorUI(), _startAppLoadingUI = start };
        var (play, signIn) = (PlayGameButton.Template(), ConnectFacebookButton.Template(isLinker: true));
        home._playButton = play.Get<PlayGameButton>();
        home._fbButton = Arriving(signIn);
        var buttons = Theme.Row("Buttons", Theme.CardGap, play, signIn, SaveTransferWidget.Template()).Arranged(flow: Flow.Wrap);
        var saves = new SceneObject("SavesPlace") { Components = { new Canvas(), new HitTester() }, Children = { ProfilesWidget.Template() } }.Filling();
        var menu = UI_MenuButton.Template(next: play);
        menu.Components.Add(new OrientationLayout(isTall =>
        {
            menu.FromPoint(new(1), new(UI_MenuButton.Size), new(isTall ? -Theme.MarginTall : -Theme.Margin, -Theme.GroupGap));
        }));
        return new SceneObject(nameof(Accueil))
        {
            Components = { home },
            Children =
            {
                GameFront.Template(buttons, JukeboxWidget.Template()),
                MaintenanceWidget.Template(home._playButton!, saves.Get<Canvas>()!),
                saves,
                menu,
                UI_Menu.OfHome(),
                UI_Settings.Template(),
                Cover.Build(home._loadingUI, ZOrder.Loading, Theme.Saltlight.Background, isOpen: false, Cover.Spinner()),
                Cover.Build(start, ZOrder.Loading, Theme.Saltlight.Background, isOpen: true, Cover.Spinner()),
            },
        }.Filling();
    }

    /// <summary>Opens the story. If there is no save yet, the reader is first asked how to get one.</summary>
    public void LaunchGame()
    {
        UnsubscribeFromSignIn();
        if (VantorPlatformMain.Instance is not { IsInit: true })
            return;
        if (!SavesManager.Instance.IsInitialized)
        {
            StartRoutine(nameof(LaunchWhenKnown), LaunchWhenKnown());
            return;
        }
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.PLAYER_START, new()
        {
            ["Language"] = i18n.GetInstance().GetCurrentAppLanguage(),
            ["playerProgress"] = "",
            ["abtesting"] = SavesManager.Instance.GetCurrentActiveProfileABGroup(),
        });
        if (SavesManager.Instance._currentSaveId != "")
        {
            if (UI_FirstLaunch.Instance is { IsShown: true } question)
                question.Hide();
            DisplayLoading();
            _needLaunch = true;
        }
        else if (FBLinker.Instance.IsLogged() || AppleSignInManager.Instance.IsLogged()
            || MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) || MyPrefs.HasKey(VantorPrefs.PLAYER_IMAGEGAIN))
        {
            GetPlayerId();
        }
        else
            UI_FirstLaunch.Instance?.Display(GetPlayerId, ConnectApple, ConnectFacebook, null);
    }

    public override void ManualStart()
    {
        base.ManualStart();
        if (MaintenanceWidget.Instance is null or { Status: MaintenanceWidget.MaintenanceStatus.None })
            _playButton?.Show();
        SavesManager.Instance.onProfilesChange += OfferSignIn;
        WhenDestroyed(() => SavesManager.Instance.onProfilesChange -= OfferSignIn);
        OfferSignIn(SavesManager.Instance.GetProfiles());
    }

    public void DisplayLoading() => _loadingUI.Show();

    /// <summary>Called when a sign-in has failed: the reader is asked again.</summary>
    public void NetworkCallback() => LaunchGame();

    public void NetworkCallback(bool isLinkedConnection) => StartRoutine(nameof(TryAgain), TryAgain());

    public void ConnectApple()
    {
        AppleSignInManager.Instance.onLogIn += NetworkCallback;
        AppleSignInManager.Instance.onLogOut += NetworkCallback;
        AppleSignInManager.Instance.LogIn(true);
    }

    public void ConnectFacebook()
    {
        FBLinker.Instance.onLogIn += NetworkCallback;
        FBLinker.Instance.onLogOut += NetworkCallback;
        FBLinker.Instance.LogIn(true);
    }

    protected override void OnFirstFrame()
    {
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);      // this app needs no cover for the library
        StartRoutine(LoadLibrary());
        StartRoutine(Open());
    }

    protected override void OnFrame()
    {
        if (!_needLaunch || !_progressionGraphReady)
            return;
        _needLaunch = false;
        SceneService.Instance.LoadScene(SceneType.GAME, null);
    }

    protected override void OnDestroy() => UnsubscribeFromSignIn();

    private static VantorUI Arriving(SceneObject button)
    {
        var screen = new VantorUI();
        button.Active = false;
        button.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, screen);
        return screen;
    }

    /// <summary>Shows the sign-in button, except if the reader is signed in already, or if the server is in maintenance and couldn't find her save.</summary>
    private void OfferSignIn(IReadOnlyDictionary<string, SavesManager.Profile> profiles)
    {
        if (Config.GetInstance() is { FBConnectAvailable: true } && !SavesManager.IsInMaintenance && SavesManager.Instance.isFBReadyForLogin())
        {
            _fbButton?.Show();
            return;
        }
        _fbButton?.Hide();
        _fbButton?.Owner.Active = false;         // closes the gap in the row of buttons
    }

    private void UnsubscribeFromSignIn()
    {
        FBLinker.Instance.onLogIn -= NetworkCallback;
        FBLinker.Instance.onLogOut -= NetworkCallback;
        AppleSignInManager.Instance.onLogIn -= NetworkCallback;
        AppleSignInManager.Instance.onLogOut -= NetworkCallback;
    }

    /// <summary>Waits until the saves are initialized, which takes a moment after a maintenance, and then opens the story.</summary>
    private async Coroutine LaunchWhenKnown()
    {
        DisplayLoading();
        await Wait.Until(static () => SavesManager.Instance.IsInitialized);
        _loadingUI.Hide();
        LaunchGame();
    }

    /// <summary>Requests the reader's save ID. If the home is left before the response arrives, the ID is still stored.</summary>
    private void GetPlayerId()
    {
        async Coroutine Get()
        {
            DisplayLoading();
            bool isKnown = await SavesManager.Instance.FetchSaveId() != null;
            if (!Alive(this))
                return;
            if (isKnown)
            {
                LaunchGame();
                return;
            }
            _loadingUI.Hide();
            UI_Alert.StaticDisplay(null, ServerKeeper.Explain());
        }
        VantorRoutineHost.Start(Get());
    }

    private async Coroutine TryAgain()
    {
        for (int look = 0; look < LooksForSave && SavesManager.Instance._currentSaveId == ""; look++)
            await Wait.Seconds(SecondsBetweenLooks);
        LaunchGame();
    }

    /// <summary>Loads the library once in each run of the app. When the reader comes back from the story, it is still there.</summary>
    private async Coroutine LoadLibrary()
    {
        if (Progression.Instance.GetAllUniverses() != null)
        {
            Progression.Instance.SetCurrentGame(ConfigSettings.Settings.appName);
            _progressionGraphReady = true;
            return;
        }
        var graph = await ConfigFilesService.Instance.GetConfigJSON("graph");
        if (!graph.HasValue)
        {
            Log.Error("couldnt find file for key : graph");
            return;
        }
        Log.Debug("file found key : graph");
        await Progression.Instance.SetStaticGraphJson(graph);
        _progressionGraphReady = true;
    }

    private async Coroutine Open()
    {
        await Wait.Until(() => VantorPlatformMain.Instance is { IsInit: true });
        ManualStart();
        _startAppLoadingUI?.Hide();
        if (!GDPRService.Instance.ConsentAlreadySet)
            UI_GDPRConsentPopup.Instance?.Show();
        await Wait.Until(static () => GDPRService.Instance.ConsentAlreadySet);
        await Wait.Seconds(BeforeIncentive);
        await Wait.Until(ReadyForMessage.OnPage);    // a link may have opened something
        if (SaveTransferService.StandaloneSynchronizationStatus == SaveTransferService.StandaloneSyncStatus.No_Player_Id_Found)
            UI_PopupStoriesIncentive.Instance?.Show();
    }
}
