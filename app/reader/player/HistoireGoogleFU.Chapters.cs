using Corvelle.Engine;

namespace Corvelle;

/// <summary>The ways from scene to scene and from chapter to chapter.</summary>
internal sealed partial class HistoireGoogleFU
{
    /// <summary>From this chapter of a season on there may be an ad before the next.</summary>
    private const int FirstChapterWithAds = 3;
    private const double EndCardTime = 4;

    /// <summary>The reader has read the last line of a chapter.</summary>
    private async Steps EndChapter()
    {
        var (progression, finished) = (Progression.Instance, Progression.Instance.CurrentChapter);
        if (!IsMultiStory && finished is { AbsoluteConfigId: 1, Season: { SeasonIndex: 1, HasChapterZero: true } })
            TrackingSpooler.Instance.TrackTutorialCompleted();
        if (finished == null || progression.GetNextChapter() is not { IsReleased: true } next)
        {
            await EndLastChapter();
            return;
        }
        TrackingSpooler.Instance.TrackProgress(finished.AbsoluteConfigId);
        if (next.HasAlreadyBeenPlayed)
            next.ConfirmPlayChapter(RecordEnd, ClearLoading);
        else
            await RecordEnd(isRecorded =>
            {
                if (isRecorded)
                    LaunchNextChapter(next);
            });
    }

    /// <summary>Nothing follows: it was a side story, or the last chapter that is out.</summary>
    private async Steps EndLastChapter()
    {
        int story = Progression.GetCurrentStory();
        bool isRecorded = !IsMultiStory && story == 0;
        if (!isRecorded)
            await RecordEnd(recorded => isRecorded = recorded);
        if (!isRecorded)
            return;
        if (story == 0)
            EndStory();
        else
            await EndSideStory(story);
    }

    private async Steps EndSideStory(int story)
    {
        Progression.Instance.GetStory(story)?.ProgressionStatus = SideStory.ProgressionType.Completed;
        TrackingSpooler.Instance.TrackCustomEvent(
            "velamy.stop", new() { ["velamyID"] = story, ["status"] = $"{SideStory.ProgressionType.Completed}" }, trackCurrentBookAndSeason: true);
        Progression.SetCurrentStory(0, reload: true);
        if (IsMultiStory)
        {
            Log(LogLevel.DEBUG, "Chapter finished", "Sending back to Home");
            GoHome();
        }
        else
        {
            await Wait.Seconds(2);
            UI_Chapters.Instance?.Show();
            UI_Chapters.Instance?.SelectTabSideStory();
        }
        _nextInProgress = false;
    }

    /// <summary>Tells the server that the chapter is over. When that fails, the reader can try again.</summary>
    private Steps RecordEnd(Action<bool> callback) => SetChapterCompletedOnServer(isRecorded =>
    {
        if (!isRecorded)
        {
            Log(LogLevel.ERROR, "chapter completed failed", $"{Progression.Instance.CurrentChapterAbsoluteId}");
            ClearLoading();
        }
        callback(isRecorded);
    }, _curReward);

    /// <param name="callback">Gets whether it was recorded. In the multi-story app a failure ends in the screen as the server has it, and tells nobody.</param>
    private async Steps SetChapterCompletedOnServer(Action<bool> callback, Json? reward)
    {
        await Wait.Frame;
        var form = new RequestForm();
        AddSideStory(form);
        if (!IsMultiStory)
        {
            form["id"] = SavesManager.Instance.GetSaveId();
        }
        else
        {
            if (reward != null)
            {
                await ShowEndCard();
                await ShowRewards(reward, isDoubled =>
                {
                    if (isDoubled)
                        form["ad"] = "1";
                });
            }
            if (Progression.Instance.CurrentBook?.GetJIDFromSave() is { Length: > 0 } jid)
                form["id"] = jid;
        }
        Json? answer = null;
        await Ask(ConfigSettings.URL.CHAPTER_COMPLETED, form, addBook: true, result => answer = result);
        bool isRecorded = answer?["ok"].Int == 1;
        if (isRecorded)
            Progression.Instance.SetChapterStatus(Progression.Instance.CurrentChapter, Chapter.ProgressionType.COMPLETED);
        if (isRecorded || !IsMultiStory)
            callback(isRecorded);
        else
            await Reconnect();
    }

    private static async Steps ShowEndCard()
    {
        if (UI_NewChapter.Instance is not { } card)
            return;
        card.SetChapterEnd(Progression.Instance.CurrentChapter);
        card.Show();
        await Wait.Seconds(EndCardTime);
        card.Hide();
    }

    /// <summary>Tells the reader, as often as it takes until the server is there again, and shows where she is.</summary>
    private async Steps Reconnect()
    {
        ConnectAnswer? answer = null;
        while (answer == null)
        {
            bool isClosed = false;
            UI_Alert.StaticDisplay(() => isClosed = true, Translate("ERROR_OCCURED"));
            await Wait.Until(() => isClosed);
            Action uncover = LoadingManager.Instance.Cover().Dispose;
            answer = await ConnectAnswer.Ask(SavesManager.Instance.GetSaveId(), addBook: false);
            if (answer != null)
            {
                Energie.GetInstance()?.DisplayNRJ(answer.SharedEnergy, 0, 0);
                CurrencyManager.Instance.SetRequestResultCurrencyValues(answer.Balances);
                TrackingSpooler.Instance.TrackCurrencies();
            }
            uncover();
        }
        _nextInProgress = false;
        if (Alive(this))
            Reload();
    }

    /// <param name="callback">Gets none when there was no answer.</param>
    private static async Steps Ask(ConfigSettings.URL action, RequestForm form, bool addBook, Action<Json?> callback)
    {
        bool isAnswered = false;
        void Take(Json? answer)
        {
            callback(answer);
            isAnswered = true;
        }
        GetWWWCrypt.POST(ConfigSettings.GetURLFor(action), form, Take, () => Take(null), addBook);
        await Wait.Until(() => isAnswered);
    }

    /// <summary>Opens the next chapter without leaving the scene.</summary>
    private void LaunchNextChapter(Chapter next)
    {
        MyGPGS.Instance.UnlockChapter(next.AbsoluteConfigId);
        MyPrefs.SetInt(VantorPrefs.PLAYER_CHAPTER, next.AbsoluteConfigId);
        Progression.Instance.CurrentChapter = next;
        _nextChapterInProgress = true;
        next.PlayAsNextChapter();
    }

    /// <param name="left">The line that the reader comes from.</param>
    private static async Steps DetectChangeSceneAndLaunchUI(HistoireDBRow left)
    {
        if (left._NEXT != EndOfScene)
            return;
        UI_Loader.Instance?.Hide();
        UI_TransitionScene.Instance?.Show();
        await Wait.Seconds(SceneChangeTime);
        Texture.FreeUnused();
    }

    /// <summary>The current chapter is the new one already.</summary>
    private static async Steps DetectChangeChapterAndLaunchUI(HistoireDBRow left)
    {
        if (!EndsChapter(left) || Progression.Instance.CurrentChapter is not { } chapter)
            return;
        if (chapter.RelativeSeasonId >= FirstChapterWithAds)
            DisplayAndTrackInsterstialAd();
        if (!IsMultiStory && chapter.AbsoluteConfigId >= 2)
            OfferAccount();
        UI_Loader.Instance?.Hide();
        if (UI_NewChapter.Instance is { } card)
        {
            card.SetChapter(chapter);
            card.Show();
        }
        Texture.FreeUnused();
        await Wait.Seconds(1);
    }

    private static void DisplayAndTrackInsterstialAd() => TrackingSpooler.Instance.TrackIVAd("chapterEnd", nameof(HistoireGoogleFU));

    /// <summary>Offers to keep the save with an account. Nothing waits for the reader's answer.</summary>
    private static void OfferAccount()
    {
        // This one lies in the bare store: it belongs to the device, not to a save.
        var store = PreferenceStore.Instance;
        if (Config.GetInstance() is not { FBConnectAvailable: true } || FBLinker.Instance.GetUserId() != null || AppleSignInManager.Instance.IsLogged()
            || store.GetInt(VantorPrefs.PLAYER_DONT_ASK_CONNECT) == 1)
            return;
        void Connect() => UI_Settings.Instance?.ShowAccount();
        UI_Confirm.Instance?.Display(
            Connect,
            () => UI_PopupChoice.Instance?.Display(
                null, Connect, () => store.Set(VantorPrefs.PLAYER_DONT_ASK_CONNECT, 1),
                Translate("EXPLI_CONNECTION_CONFIRM"), Translate("OUI"), Translate("CONNECT"), Translate("DONT_ASK")),
            Translate("EXPLI_CONNECTION"), Translate("CONNECT"), Translate("CHAPTER_CONTINUE"));
    }
}
