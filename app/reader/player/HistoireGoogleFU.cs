using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Plays a story: requests each screen from the game server, shows it on the stage and as text, and reports each step of the reader.
/// Stories aren't stored on the device. There is a player only in the game scene.
/// </summary>
internal sealed partial class HistoireGoogleFU : Component, ISingleton<HistoireGoogleFU>
{
    /// <summary>After so many failures in a row the reader is sent home.</summary>
    private const int MaxAttempts = 3;

    private readonly HistoireDB _histoireDB = new();
    private readonly RatingOffer _rater = new();
    private HistoireDBRow? _currentDBRow;
    private HistoireDBRow? _previousDBRow;
    private StatusType _status;
    private Json? _curReward;
    private Moment _moment;

    public enum StatusType { Unknown, Next_Requested, Next_Received, Loading_Assets, Assets_Loaded, All_Loaded }

    /// <summary>What the reader's next tap does.</summary>
    private enum Moment
    {
        /// <summary>It leads to the next line.</summary>
        Reading,

        /// <summary>It opens the page where the reader decides about a secret scene.</summary>
        AtDoor,

        /// <summary>Nothing: the server hasn't answered her last step yet.</summary>
        Stepping,

        /// <summary>Nothing: the pictures of the next line are being loaded.</summary>
        Loading,
    }

    /// <summary>The line after a step is shown.</summary>
    public event Callback? OnNewScreenEvent;

    /// <summary>The line that is shown is the first of its scene or chapter.</summary>
    public event Callback? OnNewSceneEvent;

    /// <summary>The next screen doesn't follow from the current one, so the stage must not carry anything over.</summary>
    public event Callback? OnReloadEvent;

    public static HistoireGoogleFU? GetInstance() => Services.Find<HistoireGoogleFU>();

    public HistoireDBRow? CurrentScreenDBRow => _currentDBRow;

    public StatusType Status => _status;

    private static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    private bool IsBusy => _moment is Moment.Stepping or Moment.Loading;

    /// <summary>Until no line is being loaded: another screen that arrives meanwhile has to wait.</summary>
    private Wait LineStands => Wait.Until(() => _moment != Moment.Loading);

    /// <summary>Requests the screen at which the reader is, and shows it.</summary>
    public void GetStoryProgressOnServer() => StartRoutine(ShowStoryProgress());

    /// <summary>Covers the stage, and shows the current screen as the server has stored it.</summary>
    public void Reload() => StartRoutine(nameof(Reload), ReloadSceneRoutine());

    public void LogToConsole() => Log.Debug("HistoireDB Rows", $"{_histoireDB}");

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
        WhenDestroyed(() => energy.OnEnergySpendingTypeChangedEvent -= OnEnergySpendingTypeChangedHandler);
    }

    private static void GoHome() => SceneService.Instance.LoadScene(SceneType.HOME, null);

    private async Coroutine ShowStoryProgress()
    {
        var book = Progression.Instance.CurrentBook;
        var form = new RequestForm
        {
            ["lg"] = book?.StoryTranslation.GetCurrentTranslation() ?? i18n.GetInstance().GetCurrentAppLanguage(),
            ["id"] = book?.GetJIDFromSave(),
        };
        if (Progression.GetCurrentStory() is > 0 and var story)
            form["story"] = $"{story}";
        _status = StatusType.Next_Received;
        var attempts = Services.Get<Attempts>();
        if (await GetWWWCrypt.Ask(ConfigSettings.URL.STORY_PROGRESS, form) is { } answer)
        {
            attempts.Failed = 0;
            await DeserializeStoryProgressJSONAndLaunchScreen(answer);
            return;
        }
        Texture.FreeUnused();
        PanelLoader.GetInstance()?.hide();
        attempts.Failed++;
        await UI_Alert.Say(ServerKeeper.Explain());
        if (attempts.Failed < MaxAttempts)
        {
            SceneService.Instance.ReloadScene(null);
            return;
        }
        attempts.Failed = 0;
        GoHome();
    }

    private async Coroutine ReloadSceneRoutine()
    {
        Log.Debug("Reloading scene", "Calling LoadAndPlayScreen()");
        UI_TransitionPanel.Instance?.FadeIn(null);
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeAfterIn);
        _previousDBRow = null;
        _rater.Reset();
        GetStoryProgressOnServer();
        OnReloadEvent?.Invoke();
        await Wait.Seconds(UI_TransitionPanel.DefaultTimeBeforeOut);
        UI_TransitionPanel.Instance?.FadeOut(null);
    }

    /// <summary>Explains energy when free reading ends, unless the reader has bought the story and needs none.</summary>
    private void OnEnergySpendingTypeChangedHandler(Energie.EnergySpendingType from, Energie.EnergySpendingType to)
    {
        if (from == Energie.EnergySpendingType.Free && to is not (Energie.EnergySpendingType.Free or Energie.EnergySpendingType.Premium))
            StartRoutine(Explain("DAILYENERGY"));
    }

    /// <summary>Shows a tip as soon as a line is complete, so that it covers neither a choice nor a text that is still being typed.</summary>
    private async Coroutine Explain(string tip)
    {
        await Wait.Until(() => _moment == Moment.Reading && UI_Dialogue.Instance is { IsLineWhole: true });
        if (UI_AdvancedTutorials.Instance is { } tutorials)
            await tutorials.DisplayTutorialINotAlreadySeen(tip, 0);
    }

    /// <summary>Kept outside the scene, which is loaded again after each failure.</summary>
    private sealed class Attempts
    {
        public int Failed { get; set; }
    }
}
