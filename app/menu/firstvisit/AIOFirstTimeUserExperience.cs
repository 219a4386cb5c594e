using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leads a new reader to her first story, or to the library. It lies over the menus and holds the pages of all steps.</summary>
internal sealed class AIOFirstTimeUserExperience : AIOFTUESubPage, ISingleton<AIOFirstTimeUserExperience>
{
    private const string Frame = "FTUE", FirstQuestion = "step_2";

    /// <summary>Shown first.</summary>
    internal required AIOFTUESubPage _mainPage;

    internal readonly List<FTUEItem> _listItems = [];

    private readonly SavesRetrieverHelper _savesRetriever = new();
    private bool _isOpening;

    public static AIOFirstTimeUserExperience? Instance => Services.Find<AIOFirstTimeUserExperience>();

    /// <summary>The reader is no new one any more.</summary>
    public static bool AlreadyLaunched => MyPrefs.GetInt(VantorPrefs.FTUE_VISITED) != 0;

    public static SceneObject Template()
    {
        var start = AIOFTUEStartPage.Template();
        var visit = new AIOFirstTimeUserExperience { _id = "ftue", _addNavigationHistory = false, _mainPage = start.Get<AIOFTUESubPage>()! };
        var built = Build(visit, nameof(AIOFirstTimeUserExperience), start, Question(2), Question(3));
        (built.Get<Canvas>()!.Order, built.Get<Canvas>()!.OverridesOrder) = (ZOrder.FirstVisit, true);
        return built;
    }

    /// <summary>Who has a save already goes on to the library with it.</summary>
    public override void Show()
    {
        if (IsShown)
        {
            ShowDefaultPage();                   // the way back from the first question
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

    /// <param name="pageId">That of a step in "ui_ftue".</param>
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

    /// <summary>Opens the first chapter at once. The scene of the story takes the place of the visit. Of two cards that are pressed the first counts.</summary>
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

    /// <summary>An account brings its save.</summary>
    public void ImportSave()
    {
        StopFollowingSaves();
        TrackFTUEData("Import", 1);
        _savesRetriever.RetrieveSaveId(OnSaveRetrievedHandler, askToLinkNetwork: true, continueWillCreateNewId: false, cancelWillTryAgain: false);
    }

    /// <summary>To the library, as somebody new.</summary>
    public void Skip(int step)
    {
        StopFollowingSaves();
        TrackFTUEData("Skip", step);
        _savesRetriever.RetrieveSaveId(OnSaveRetrievedHandler, askToLinkNetwork: false, continueWillCreateNewId: true, cancelWillTryAgain: true);
    }

    public void OnSaveRetrievedHandler(bool error)
    {
        if (!error)
            VantorRoutineHost.Start(CloseFTUEAndLaunchGameRoutine());      // the page itself is gone before the end
    }

    /// <summary>The largest number of a step.</summary>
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
        using var cover = LoadingManager.Instance.Cover();       // or the menus would be seen without a page
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
            TrackFTUEData(profile.IsLinkedAndConnected() ? "Import : Save Imported" : "Import : Save Not Imported", 2);
        Hide();
        await Wait.Seconds(Theme.ArriveTime);
        AIO_LoadProgression.Instance?.ManualStart();     // which opens the library
    }

    /// <summary>Who signs in on the way brings a save; but each way out sets one, too.</summary>
    private void StopFollowingSaves() => SavesManager.Instance.onSwitchActiveProfile -= ImportSave;
}
