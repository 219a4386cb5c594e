using Corvelle.Engine;

namespace Corvelle;

/// <summary>What happens when the reader wants to read a chapter.</summary>
internal sealed partial class Chapter
{
    /// <summary>Opens the chapter after a question that depends on how far it was read.</summary>
    /// <param name="validateCallback">Runs after the reader has agreed. The chapter is opened only if it returns true.</param>
    /// <param name="cancelCallback">Called when the reader declines, but not for a chapter that she has never opened.</param>
    public void ConfirmPlayChapter(Func<Coroutine<bool>>? validateCallback = null, Action? cancelCallback = null)
    {
        switch (_progressionType)
        {
            case ProgressionType.LOCKED:
                AlertChapterNotAvailable();
                break;
            case ProgressionType.AVAILABLE:
                PlayAvailableChapter(validateCallback);
                break;
            case ProgressionType.IN_PROGRESS or ProgressionType.REPLAY_IN_PROGRESS:
                PlayInProgressChapter(validateCallback, cancelCallback);
                break;
            case ProgressionType.COMPLETED:
                PlayCompletedChapter(validateCallback, cancelCallback);
                break;
        }
    }

    public void Play()
    {
        switch (_progressionType)
        {
            case ProgressionType.NOT_RELEASED:
                AlertChapterNotReleased();
                break;
            case ProgressionType.LOCKED:
                AlertChapterNotAvailable();
                break;
            case ProgressionType.AVAILABLE or ProgressionType.IN_PROGRESS or ProgressionType.REPLAY_IN_PROGRESS:
                LaunchPlay(false);
                break;
            case ProgressionType.COMPLETED:
                LaunchReset();
                break;
        }
    }

    /// <summary>Opens the chapter right after the previous one, without leaving the scene.</summary>
    public void PlayAsNextChapter() => LaunchPlay(true);

    public string GetStartPlayingText(string locKey) =>
        i18n.Translate(locKey).ReplaceAll("{X}", DisplayName).ReplaceAll("{Y}", Season.DisplayName);

    private static void After(Func<Coroutine<bool>>? validateCallback, Action launch) =>
        VantorRoutineHost.Start(CallbackWaiter(validateCallback, launch));

    private static void Cancel(Action? cancelCallback)
    {
        cancelCallback?.Invoke();
        UI_Chapters.Instance?.Show();
    }

    private static async Coroutine CallbackWaiter(Func<Coroutine<bool>>? callback, Action toCallAfter)
    {
        if (callback == null || await callback())
            toCallAfter();
    }

    private static void AlertChapterNotAvailable() => UI_Alert.StaticDisplay(null, i18n.Translate("CHAPITRE_ORDRE"));

    private static void AlertChapterNotReleased() => UI_Alert.StaticDisplay(null, i18n.Translate("CHAPTER_NOT_AVAILABLE"));

    private void PlayAvailableChapter(Func<Coroutine<bool>>? validateCallback) =>
        UI_Confirm.Instance?.Display(() => After(validateCallback, () => LaunchPlay(false)), GetStartPlayingText("CHAPTER_AVAILABLE"));

    private void PlayInProgressChapter(Func<Coroutine<bool>>? validateCallback, Action? cancelCallback) =>
        UI_PopupChoice.Instance?.Display(
            () => After(validateCallback, () => LaunchPlay(false)), () => ConfirmReset(validateCallback, cancelCallback), () => Cancel(cancelCallback),
            GetStartPlayingText("CHAPTER_IN_PROGRESS"), i18n.Translate("CHAPTER_CONTINUE"), i18n.Translate("CHAPTER_RESET"), null);

    /// <summary>Asks for confirmation, as a new start loses the reader's position. If she declines, she is asked again whether to continue.</summary>
    private void ConfirmReset(Func<Coroutine<bool>>? validateCallback, Action? cancelCallback) => UI_Confirm.Instance?.Display(
        () => After(validateCallback, LaunchReset), () => PlayInProgressChapter(validateCallback, cancelCallback), i18n.Translate("CHAPTER_RESET_ASK"));

    private void PlayCompletedChapter(Func<Coroutine<bool>>? validateCallback, Action? cancelCallback) =>
        UI_Confirm.Instance?.Display(
            () => After(validateCallback, LaunchReset), () => Cancel(cancelCallback),
            GetStartPlayingText("CHAPTER_COMPLETED"), i18n.Translate("GDPR_BUTTON_OK"), i18n.Translate("CANCEL"));

    private void LaunchPlay(bool isNextChapter) =>
        new ChapterLaunch(this, replay: _progressionType == ProgressionType.REPLAY_IN_PROGRESS, reset: false, isNextChapter).Start();

    private void LaunchReset() => new ChapterLaunch(this, replay: true, reset: true, isNextChapter: false).Start();
}
