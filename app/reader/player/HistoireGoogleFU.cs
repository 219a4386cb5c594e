using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Plays a story: gets each screen from the game server, puts it on the stage and into words, and tells the server what the reader did.
/// No story is kept on the device. There is no player outside the game scene.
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

    /// <summary>What the reader's next tap meets.</summary>
    private enum Moment
    {
        /// <summary>A line that leads on.</summary>
        Reading,

        /// <summary>A line with the door to a secret scene behind it.</summary>
        AtDoor,

        /// <summary>Nothing: what she did last isn't answered yet.</summary>
        Stepping,

        /// <summary>Nothing: a line is on its way.</summary>
        Loading,
    }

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

    private bool IsBusy => _moment is Moment.Stepping or Moment.Loading;

    /// <summary>Whatever comes while a line is on its way is shown after it.</summary>
    private Wait LineStands => Wait.Until(() => _moment != Moment.Loading);

    /// <summary>Shows the screen where the reader is.</summary>
    public void GetStoryProgressOnServer() => StartRoutine(ShowStoryProgress());

    /// <summary>Shows the current screen anew, as the server has it.</summary>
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

    /// <summary>Free reading has just ended: the reader learns what energy is. A story that she has bought meanwhile takes none.</summary>
    private void OnEnergySpendingTypeChangedHandler(Energie.EnergySpendingType from, Energie.EnergySpendingType to)
    {
        if (from == Energie.EnergySpendingType.Free && to is not (Energie.EnergySpendingType.Free or Energie.EnergySpendingType.Premium))
            StartRoutine(Explain("DAILYENERGY"));
    }

    /// <summary>A tip comes when the line is whole, and covers no question.</summary>
    private async Coroutine Explain(string tip)
    {
        await Wait.Until(() => _moment == Moment.Reading && UI_Dialogue.Instance is { IsLineWhole: true });
        if (UI_AdvancedTutorials.Instance is { } tutorials)
            await tutorials.DisplayTutorialINotAlreadySeen(tip, 0);
    }

    /// <summary>Outlives the scene, which is loaded anew after a failure.</summary>
    private sealed class Attempts
    {
        public int Failed { get; set; }
    }
}
