using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Plays a story: gets each screen from the game server, puts it on the stage and into words, and tells the server what the reader did.
/// No story is kept on the device. There is no player outside the game scene.
/// </summary>
internal sealed partial class HistoireGoogleFU : Component, IOnly<HistoireGoogleFU>
{
    /// <summary>After so many failures in a row the reader is sent home.</summary>
    private const int MaxAttempts = 3;

    private readonly HistoireDB _histoireDB = new();
    private HistoireDBRow? _currentDBRow;
    private HistoireDBRow? _previousDBRow;
    private StatusType _status;
    private Json? _curReward;

    /// <summary>The next step opens the door to a secret scene instead of asking the server.</summary>
    private bool _secretSceneOnNext;
    private bool _nextChapterInProgress;
    private bool _nextSceneInProgress;
    private bool _nextInProgress;
    private bool _firstPhraseSession = true;
    private bool _isLoadingAndPlayingScreen;

    public enum StatusType { Unknown, Next_Requested, Next_Received, Loading_Assets, Assets_Loaded, All_Loaded }

    /// <summary>A step is complete.</summary>
    public event Callback? OnNewScreenEvent;

    /// <summary>The screen is the first of its scene or chapter.</summary>
    public event Callback? OnNewSceneEvent;

    /// <summary>The screen comes from elsewhere than the last step: what is on the stage counts for nothing.</summary>
    public event Callback? OnReloadEvent;

    public static HistoireGoogleFU? GetInstance() => Services.Find<HistoireGoogleFU>();

    public HistoireDBRow? CurrentScreenDBRow => _currentDBRow;

    public StatusType Status => _status;

    private static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    /// <summary>Asks for the screen where the reader is.</summary>
    public void GetStoryProgressOnServer()
    {
        var book = Progression.Instance.CurrentBook;
        var form = new RequestForm
        {
            ["lg"] = book?.StoryTranslation.GetCurrentTranslation() ?? i18n.GetInstance().GetCurrentAppLanguage(),
            ["id"] = book?.GetJIDFromSave(),
        };
        AddSideStory(form);
        _status = StatusType.Next_Received;
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.STORY_PROGRESS),
            form,
            answer =>
            {
                StartRoutine(DeserializeStoryProgressJSONAndLaunchScreen(answer));
                Services.Get<Attempts>().Failed = 0;
            },
            OnProgressFailed);
    }

    /// <summary>Shows the current screen anew, as the server has it.</summary>
    public void Reload() => StartRoutine(nameof(Reload), ReloadSceneRoutine());

    public void LogToConsole() => Log(LogLevel.DEBUG, "HistoireDB Rows", $"{_histoireDB}");

    protected override void OnCreate()
    {
        DialogueController.Instance.HistoireDB = _histoireDB;
        if (IsMultiStory)
        {
            NavigationService.Instance.Reset();
            NavigationService.Instance.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        }
        if (Energie.GetInstance() is not { } energy)
            return;
        energy.OnEnergySpendingTypeChangedEvent += OnEnergySpendingTypeChangedHandler;
        WhenGone(() => energy.OnEnergySpendingTypeChangedEvent -= OnEnergySpendingTypeChangedHandler);
    }

    private static void AddSideStory(RequestForm form)
    {
        if (Progression.GetCurrentStory() is > 0 and var story)
            form["story"] = $"{story}";
    }

    private static string Translate(string key) => i18n.GetInstance().getTranslation(key);

    private static void Log(LogLevel level, string infos, string details = "") =>
        LogManager.Instance.Log(nameof(HistoireGoogleFU), level, infos, details);

    private static void GoHome() => SceneService.Instance.LoadScene(SceneType.HOME, null);

    private void OnProgressFailed()
    {
        if (!Alive(this))
            return;
        Texture.FreeUnused();
        PanelLoader.GetInstance()?.hide();
        var attempts = Services.Get<Attempts>();
        attempts.Failed++;
        UI_Alert.StaticDisplay(() =>
        {
            if (attempts.Failed < MaxAttempts)
            {
                SceneService.Instance.ReloadScene(null);
                return;
            }
            attempts.Failed = 0;
            GoHome();
        }, Translate("ERROR_OCCURED"));
    }

    private async Steps ReloadSceneRoutine()
    {
        Log(LogLevel.DEBUG, "Reloading scene", "Calling LoadAndPlayScreen()");
        UI_TransitionPanel.Instance?.FadeIn(null);
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeAfterIn);
        _previousDBRow = null;
        _secretSceneOnNext = _nextChapterInProgress = _nextSceneInProgress = false;
        _rater.Reset();
        GetStoryProgressOnServer();
        OnReloadEvent?.Invoke();
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeBeforeOut);
        UI_TransitionPanel.Instance?.FadeOut(null);
    }

    /// <summary>Free reading has just ended: the reader learns what energy is.</summary>
    private void OnEnergySpendingTypeChangedHandler(Energie.EnergySpendingType from, Energie.EnergySpendingType to)
    {
        if (from == Energie.EnergySpendingType.Free && to != from && UI_AdvancedTutorials.Instance is { } tutorials)
            StartRoutine(tutorials.DisplayTutorialINotAlreadySeen("DAILYENERGY", 0));
    }

    /// <summary>Outlives the scene, which is loaded anew after a failure.</summary>
    private sealed class Attempts
    {
        public int Failed { get; set; }
    }
}
