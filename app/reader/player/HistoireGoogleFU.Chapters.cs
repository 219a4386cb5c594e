using Corvelle.Engine;

namespace Corvelle;

/// <summary>What follows the last line of a chapter.</summary>
internal sealed partial class HistoireGoogleFU
{
    /// <summary>The end that was reported last. It is kept because a failed report is repeated with the same reward.</summary>
    private ChapterEnd? _chapterEnd;

    private async Coroutine EndChapter()
    {
        var chapter = Progression.Instance.CurrentChapter;
        var end = _chapterEnd != null && _chapterEnd.Chapter == chapter ? _chapterEnd : new ChapterEnd(chapter, _curReward);
        _chapterEnd = end;
        switch (await end.Finish())
        {
            case AfterChapter.NextChapter:
                LaunchNextChapter();
                break;
            case AfterChapter.KnownChapter:
                Progression.Instance.GetNextChapter()?.ConfirmPlayChapter(() => RecordEnd(end), ClearLoading);
                break;
            case AfterChapter.EndOfSideStory:
                await EndSideStory();
                break;
            case AfterChapter.EndOfStory:
                EndStory();
                break;
            case AfterChapter.ServerScreen:
                ShowServerScreen();
                break;
        }
    }

    /// <summary>Called from outside this component's routines, so the report is started as one of them. Otherwise it wouldn't end with the scene.</summary>
    private async Coroutine<bool> RecordEnd(ChapterEnd end)
    {
        var record = end.Record();
        await Wait.For(StartRoutine(record));
        if (!record.Result && Alive(this))
            ShowServerScreen();
        return record.Result;
    }

    private void ShowServerScreen()
    {
        ClearLoading();
        Reload();
    }

    /// <summary>Opens the next chapter without leaving the scene.</summary>
    private static void LaunchNextChapter()
    {
        if (Progression.Instance.GetNextChapter() is not { } next)
            return;
        MyGPGS.Instance.UnlockChapter(next.AbsoluteConfigId);
        MyPrefs.SetInt(VantorPrefs.PLAYER_CHAPTER, next.AbsoluteConfigId);
        Progression.Instance.CurrentChapter = next;
        next.PlayAsNextChapter();
    }

    private void EndStory()
    {
        UI_EndGame.Instance?.Show();
        EndStep();
    }

    private async Coroutine EndSideStory()
    {
        int index = Progression.GetCurrentStory();
        var story = Progression.Instance.GetStory(index);
        story?.ProgressionStatus = SideStory.ProgressionType.Completed;
        TrackingSpooler.Instance.TrackCustomEvent(
            TrackingEvents.SIDESTORY_STOP, new() { ["velamyID"] = index, ["status"] = $"{SideStory.ProgressionType.Completed}" },
            trackCurrentBookAndSeason: true);
        Progression.SetCurrentStory(0, reload: true);
        if (IsMultiStory)
        {
            Log.Debug("Chapter finished", "Sending back to Home");
            SceneService.Instance.LoadScene(SceneType.HOME, Pointer.AwaitPause);
        }
        else
        {
            await Wait.Seconds(2);
            UI_Chapters.Instance?.ShowAfter(story);
        }
        EndStep();
    }
}
