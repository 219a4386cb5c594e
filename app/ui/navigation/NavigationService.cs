using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps track of the open screens, grouped in frames, and handles the back key.</summary>
internal sealed class NavigationService : VantorComponent
{
    public const string DEFAULT_FRAME = "AIO_Library";
    public const string SETTINGS_FRAME = "AIOSettings";
    public const string SHOP_FRAME = "AIO_Shop";

    private const string Home = "NavigationHistoryService";

    /// <summary>Seconds after a press of the back key in which another one is ignored.</summary>
    private const float LockTime = 0.3f;

    /// <summary>Raised when another frame becomes the current one, or when the entries of the current one change.</summary>
    public event Action<NavigationFrame>? OnNavigationFrameChanged;

    public static NavigationService Instance =>
        Services.Find<NavigationService>() ?? Scenes.Find(Home)?.Get<NavigationService>() ?? GetOrCreate<NavigationService>(Home);

    public List<NavigationFrame> Frames { get; } = [];

    /// <summary>The frames that were left, the most recent one last. Settings and shop open on top of other frames and are never included.</summary>
    public List<NavigationFrame> PreviousFrames { get; } = [];

    public NavigationFrame? CurrentFrame { get; private set; }

    public VantorUI? CurrentUI => CurrentFrame?.HistoryList.LastOrDefault()?.UI;

    /// <summary>True for a moment after the back key was pressed; it is ignored meanwhile.</summary>
    public bool IsBackLocked { get; private set; }

    /// <summary>Off while a screen must not be left.</summary>
    public bool IsBackEnable { get; set; } = true;

    public static bool IsFrameToIncludeInPreviousList(NavigationFrame? frame) => frame is { Name: not (SETTINGS_FRAME or SHOP_FRAME) };

    /// <summary>Makes a frame the current one, new if there is none of that name.</summary>
    /// <param name="hidePrevious">The pages of the frame that is left disappear.</param>
    public NavigationFrame SelectFrame(string frameName, bool hidePrevious)
    {
        Forget(frameName, PreviousFrames);
        if (IsFrameToIncludeInPreviousList(CurrentFrame) && PreviousFrames.LastOrDefault() != CurrentFrame)
            PreviousFrames.Add(CurrentFrame!);
        if (Frames.Find(frame => frame.Name == frameName) is not { } next)
        {
            next = new NavigationFrame(frameName);
            Frames.Add(next);
            if (hidePrevious)
                CurrentFrame?.HideAll();
            MakeCurrent(next);
            TellChange(next);
        }
        else if (next != CurrentFrame)
        {
            if (hidePrevious && CurrentFrame != null)
            {
                CurrentFrame.HideAll();
                TellChange(next);
            }
            MakeCurrent(next);
        }
        return next;
    }

    public void SelectPreviousFrame(bool clearCurrentFrame, bool hideCurrent)
    {
        if (PreviousFrames.LastOrDefault() is not { } previous)
            return;
        if (clearCurrentFrame)
            CurrentFrame?.ClearAllHistory(keepfirst: true);
        ReturnTo(previous.Name, hideCurrent);
        PreviousFrames.Remove(previous);
    }

    public void RemoveFrame(string frameName)
    {
        Forget(frameName, Frames);
        Forget(frameName, PreviousFrames);
        if (CurrentFrame?.Name == frameName)
            MakeCurrent(null);
    }

    /// <summary>Removes a frame that was opened on top of another one, and shows the last page of that one again.</summary>
    public void LeaveFrame(string frameName)
    {
        bool wasCurrent = CurrentFrame?.Name == frameName;
        RemoveFrame(frameName);
        if (wasCurrent)
            SelectFrame(PreviousFrames.LastOrDefault()?.Name ?? NavigationFrame.Screens, hidePrevious: false).ExecuteLastHistory();
    }

    public void AddHistory(VantorUI? page, UIParameters? parameters)
    {
        if (CurrentFrame == null)
        {
            Log.Error("There is no navigation frame selected", "cannot add history");
            SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        }
        CurrentFrame!.AddHistory(page, parameters);
    }

    /// <param name="actionOnBack">What going back does instead of hiding the page.</param>
    public void AddHistory(VantorUI? page, Action actionOnBack)
    {
        var parameters = new UIParameters();
        parameters.SetCustomHideAction(actionOnBack);
        AddHistory(page, parameters);
    }

    public void AddHistory(Action actionOnBack) => AddHistory(null, actionOnBack);

    public void RemoveHistory(VantorUI? page, UIParameters? parameters)
    {
        if (CurrentFrame is not { CanGoBack: true } frame)
            return;
        frame.RemoveHistory(page, parameters);
        TellChange(frame);
    }

    /// <summary>Removes an answered popup from the history of whichever frame contains it.</summary>
    public void RemoveAnswered(VantorUI popup, UIParameters parameters)
    {
        foreach (var frame in Frames.Where(frame => frame.HistoryList.Any(entry => entry.IsEqual(popup, parameters))).ToArray())
        {
            frame.RemoveHistory(popup, parameters);
            TellChange(frame);
        }
    }

    /// <summary>Back to the first page of the frame.</summary>
    public void ClearAndExecuteFirstHistory()
    {
        CurrentFrame?.ClearAllHistory(keepfirst: true);
        CurrentFrame?.ExecuteLastHistory();
    }

    /// <summary>Removes all frames, for example before another scene is loaded.</summary>
    public void Reset()
    {
        Frames.Clear();
        PreviousFrames.Clear();
        MakeCurrent(null);
    }

    /// <summary>Goes one step back: closes a page or a frame, or asks whether to leave the story or the app.</summary>
    public void GoBack()
    {
        if (!IsBackEnable || IsBackLocked)
            return;
        VantorRoutineHost.Start(LockBackButton());
        if (CurrentFrame is { CanGoBack: true } frame)
            frame.GoBack();
        else if (!ConfigSettings.Settings.aioBuild)
            CloseApp();
        else if (SceneService.GetCurrentSceneType() == SceneType.GAME)
            LeaveFrameOfGame();
        else
            LeaveFrameOfHome();
    }

    /// <summary>Asks whether to leave the story, and goes home.</summary>
    /// <param name="leaving">Called before the story is left.</param>
    public void ReturnToMain(Action? leaving = null) => Confirm("AIO_EXIT_GAME", () =>
    {
        leaving?.Invoke();
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.BOOK_STOP,
            trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        SceneService.Instance.LoadScene(SceneType.HOME, null);
        UserExperience.Instance.CurrentMode = UserExperience.Mode.Normal;
    });

    public void CloseApp() => Confirm("QUITTER_JEU", () => Host.Current.Quit());

    protected override void OnCreate() => KeepOnlyFirst(this);

    /// <summary>Handles the back key after all controls, because one of them may use the key itself.</summary>
    protected override void OnAfterFrame()
    {
        if (Input.WasPressed(Key.Escape))
            GoBack();
    }

    private static void Forget(string frameName, List<NavigationFrame> frames)
    {
        if (frames.Find(frame => frame.Name == frameName) is { } found)
            frames.Remove(found);
    }

    /// <summary>Runs an action once the reader has confirmed it, or at once in a scene without a confirmation popup.</summary>
    private static void Confirm(string question, Action yes)
    {
        if (UI_Confirm.Instance is { } popup)
            popup.Display(yes.Invoke, i18n.Translate(question));
        else
            yes();
    }

    private void LeaveFrameOfGame()
    {
        if (CurrentFrame is null or { Name: NavigationFrame.Screens })
        {
            ReturnToMain();
            return;
        }
        var left = CurrentFrame;
        left.HideAll();
        if (CurrentFrame == left)                // otherwise the page, when it was hidden, has returned to the frame below
            SelectFrame(NavigationFrame.Screens, hidePrevious: false).ExecuteLastHistory();
    }

    private void LeaveFrameOfHome()
    {
        switch (CurrentFrame?.Name)
        {
            case DEFAULT_FRAME when AIOLibrary.Instance is { IsSelected: true, IsShown: false }:
                break;                           // the library is about to appear, and would cover the question
            case null or "GDPRConsent" or "FTUE" or DEFAULT_FRAME:
                CloseApp();
                break;
            case SETTINGS_FRAME or SHOP_FRAME when PreviousFrames.Count > 0:
                SelectPreviousFrame(clearCurrentFrame: true, hideCurrent: true);
                break;
            default:
                ReturnTo(DEFAULT_FRAME, hideCurrent: true);
                break;
        }
    }

    /// <summary>Shows the last page of a frame. If the frame is empty, because its tab was left before a page had opened, the library is shown.</summary>
    private void ReturnTo(string frameName, bool hideCurrent)
    {
        if (SelectFrame(frameName, hideCurrent) is { BackCount: > 0 } frame)
            frame.ExecuteLastHistory();
        else
            AIOTabbar.Instance?.ShowLibrary();
    }

    private void MakeCurrent(NavigationFrame? frame)
    {
        CurrentFrame?.OnNavigationFrameChangeEvent -= TellChange;
        CurrentFrame = frame;
        CurrentFrame?.OnNavigationFrameChangeEvent += TellChange;
    }

    private void TellChange(NavigationFrame frame) => OnNavigationFrameChanged?.Invoke(frame);

    private async Coroutine LockBackButton()
    {
        IsBackLocked = true;
        await Wait.Seconds(LockTime);
        IsBackLocked = false;
    }
}
