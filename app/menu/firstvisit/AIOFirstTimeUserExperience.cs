using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leads a new reader to her first story, or to the library. It covers the menus, and is the root of the pages with the steps.</summary>
internal sealed class AIOFirstTimeUserExperience : AIOFTUESubPage, ISingleton<AIOFirstTimeUserExperience>
{
    private const string Frame = "FTUE", FirstQuestion = "step_2";

    /// <summary>The page that is shown first.</summary>
    internal required AIOFTUESubPage _mainPage;

    internal readonly List<FTUEItem> _listItems = [];

    private readonly SavesRetrieverHelper _savesRetriever = new();
    private bool _isOpening;

    public static AIOFirstTimeUserExperience? Instance => Services.Find<AIOFirstTimeUserExperience>();

    /// <summary>Whether the reader has completed a first visit before.</summary>
    public static bool AlreadyLaunched => MyPrefs.GetInt(VantorPrefs.FTUE_VISITED) != 0;

    public static SceneObject Template()
    {
        var start = AIOFTUEStartPage.Template();
        var visit = new AIOFirstTimeUserExperience { _id = "ftue", _addNavigationHistory = false, _mainPage = start.Get<AIOFTUESubPage>()! };
        var built = Build(visit, nameof(AIOFirstTimeUserExperience), start, Question(2), Question(3));
        built.Get<Canvas>()!.Order = ZOrder.FirstVisit;
        built.Get<Canvas>()!.OverridesOrder = true;
        return built;
    }

    /// <summary>Shows the first page. If there is a save already, continues to the library with it.</summary>
    public override void Show()
    {
        if (IsShown)
        {
            ShowDefaultPage();                   // the reader has gone back from the first question
            return;
        }
        if (SavesManager.Instance.GetSaveId() != "")
        {
            ImportSave();
            return;
        }
        StopFollowingSaves();
        SavesManager.Instance.onSwitchActiveProfile += ImportSave;
        StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    public override void Hide()
    {
        base.Hide();
        _currentPage?.Hide();
        MyPrefs.SetInt(VantorPrefs.FTUE_VISITED, 1);
        StopFollowingSaves();
    }

    public void ShowDefaultPage()
    {
        if (CloseOpenPage())
            base.Show();
        ShowFirst(_mainPage);
    }

    /// <param name="pageId">The ID of a step in "ui_ftue".</param>
    public void ShowPage(string pageId)
    {
        if (_listItems.Count == 0)
            return;
        if (_listItems.Find(item => item.ID == pageId) is { } found)
            ShowPage($"step_{found.PageIndex}", new() { ["page"] = found });
        else
            Log.Error($"item not found for : {pageId}");
        if (pageId == FirstQuestion)
            TrackFTUEData("Play", 1);
    }

    public void Begin() => ShowPage(FirstQuestion);

    /// <summary>Opens the first chapter of a game, which replaces the current scene. Presses on other cards are ignored meanwhile.</summary>
    public void PlayGame(Game game)
    {
        if (_isOpening)
            return;
        _isOpening = true;
        StopFollowingSaves();
        _savesRetriever.RetrieveSaveId(error =>
        {
            _isOpening = false;
            if (error || game.Seasons is not [{ FirstPlayableChapter: { } chapter }, ..])
                return;
            MyPrefs.SetInt(VantorPrefs.FTUE_VISITED, 1);
            UserExperience.Instance.CurrentMode = UserExperience.Mode.FTUE;
            TrackFTUEData($"Play game {game.DisplayName}", 3);
            chapter.Play();
        }, askToLinkNetwork: false, continueWillCreateNewId: true, cancelWillTryAgain: true);
    }

    /// <summary>Continues to the library with the reader's save. If there is none, she is first asked to sign in, to get that of her account.</summary>
    public void ImportSave()
    {
        StopFollowingSaves();
        TrackFTUEData("Import", 1);
        _savesRetriever.RetrieveSaveId(OnSaveRetrievedHandler, askToLinkNetwork: true, continueWillCreateNewId: false, cancelWillTryAgain: false);
    }

    /// <summary>Continues to the library with a new save.</summary>
    public void Skip(int step)
    {
        StopFollowingSaves();
        TrackFTUEData("Skip", step);
        _savesRetriever.RetrieveSaveId(OnSaveRetrievedHandler, askToLinkNetwork: false, continueWillCreateNewId: true, cancelWillTryAgain: true);
    }

    public void OnSaveRetrievedHandler(bool error)
    {
        if (!error)
            VantorRoutineHost.Start(CloseFTUEAndLaunchGameRoutine());      // not on this object, because it is hidden before the routine ends
    }

    /// <summary>The highest number of a step.</summary>
    public int GetNumberOfStep() => _listItems.Count == 0 ? 0 : _listItems.Max(static item => item.PageIndex);

    public void TrackFTUEData(string input, int step) =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.FTUE_STEP, new() { ["step"] = step, ["ftue_choice"] = input });

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopFollowingSaves();
    }

    private async Coroutine ShowDelayed()
    {
        if (_listItems.Count == 0 && !await LoadSteps())
        {
            await UI_Alert.Say(i18n.Translate("ERROR_OCCURED"));
            Skip(1);
            return;
        }
        NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
        base.Show();
        ShowDefaultPage();
    }

    private async Coroutine<bool> LoadSteps()
    {
        using var cover = LoadingManager.Instance.Cover();
        var document = await ConfigFilesService.Instance.GetConfigJSON("ui_ftue");
        if (!document.HasValue)
        {
            Log.Error("Cannot find the json file for FTUE");
            return false;
        }
        _listItems.AddRange(document.GetValueOrDefaultForBuildVersion("pages").Items.Select(static step => new FTUEItem(step)));
        return true;
    }

    private async Coroutine CloseFTUEAndLaunchGameRoutine()
    {
        using var cover = LoadingManager.Instance.Cover();       // otherwise the menus would be visible without a page
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
            TrackFTUEData(profile.IsLinkedAndConnected() ? "Import : Save Imported" : "Import : Save Not Imported", 2);
        Hide();
        await Wait.Seconds(Theme.ArriveTime);
        AIO_LoadProgression.Instance?.ManualStart();     // which opens the library
    }

    /// <summary>Stops importing saves that are activated. Needed before leaving the first visit, because each way out activates a save itself.</summary>
    private void StopFollowingSaves() => SavesManager.Instance.onSwitchActiveProfile -= ImportSave;
}
