using Corvelle.Engine;

namespace Corvelle;

/// <summary>What follows when a reader has read the last line of a chapter.</summary>
internal enum AfterChapter
{
    NextChapter,

    /// <summary>The reader has read the next chapter before, and is asked whether she wants to read it again.</summary>
    KnownChapter,
    EndOfSideStory,
    EndOfStory,

    /// <summary>The server didn't record the end, so the screen that it has stored is shown again.</summary>
    ServerScreen,
}

/// <summary>The end of a chapter: shows its card, gives the reward that was earned in it, and reports both to the server.</summary>
/// <param name="chapter">Null in a side story.</param>
internal sealed class ChapterEnd(Chapter? chapter, Json? reward)
{
    private const double CardTime = 4;

    /// <summary>Whether an ad has doubled the reward; null until the reader has taken it.</summary>
    private bool? _isDoubled;

    /// <summary>
    /// Whether the reward may be missing from the balances, because a report of this end has failed. The server adds the reward
    /// when a report arrives, and its response may have been lost.
    /// </summary>
    private bool _areBalancesUncertain;

    private static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    public Chapter? Chapter => chapter;

    public async Coroutine<AfterChapter> Finish()
    {
        if (!IsMultiStory && chapter is { AbsoluteConfigId: 1, Season: { SeasonIndex: 1, HasChapterZero: true } })
            TrackingSpooler.Instance.TrackTutorialCompleted();
        if (chapter != null && Progression.Instance.GetNextChapter() is { IsReleased: true } next)
        {
            TrackingSpooler.Instance.TrackProgress(chapter.AbsoluteConfigId);
            if (next.HasAlreadyBeenPlayed)
                return AfterChapter.KnownChapter;
            return await Record() ? AfterChapter.NextChapter : AfterChapter.ServerScreen;
        }
        bool isSideStory = Progression.GetCurrentStory() != 0;
        if ((IsMultiStory || isSideStory) && !await Record())
            return AfterChapter.ServerScreen;
        return isSideStory ? AfterChapter.EndOfSideStory : AfterChapter.EndOfStory;
    }

    /// <summary>Gives the reward and reports the end of the chapter to the server.</summary>
    /// <returns>False when the report failed. By then the reader has been told, and the server can be reached again.</returns>
    public async Coroutine<bool> Record()
    {
        await Wait.Frame;
        var form = new RequestForm { ["chapitre"] = $"{chapter?.AbsoluteConfigId ?? 1}" };
        if (Progression.GetCurrentStory() is > 0 and var story)
            form["story"] = $"{story}";
        if (!IsMultiStory)
            form["id"] = SavesManager.Instance.GetSaveId();
        else if (Progression.Instance.CurrentBook?.GetJIDFromSave() is { Length: > 0 } jid)
            form["id"] = jid;
        if (IsMultiStory && reward != null && (_isDoubled ??= await GiveReward(reward)))
            form["ad"] = "1";

        if (await VantorRoutineHost.Finish(Tell(form)))
            return true;
        await Reconnect();
        _areBalancesUncertain = _isDoubled != null;
        return false;
    }

    private async Coroutine<bool> Tell(RequestForm form)
    {
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_COMPLETED, form);
        if (answer?["ok"].Int != 1)
        {
            if (answer != null)                  // else the request has logged its failure
                Log.Error("chapter completed failed", $"{chapter?.AbsoluteConfigId}");
            return false;
        }
        Progression.Instance.SetChapterStatus(chapter, Chapter.ProgressionType.COMPLETED);
        if (_areBalancesUncertain && await Connect() is { } present)
            TakeBalances(present);
        _areBalancesUncertain = false;
        return true;
    }

    /// <returns>Whether an ad has doubled the reward.</returns>
    private async Coroutine<bool> GiveReward(Json earned)
    {
        if (UI_NewChapter.Instance is { } card)
        {
            card.SetChapterEnd(chapter);
            card.Show();
            await Wait.Seconds(CardTime);
            card.Hide();
        }
        return await AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(earned);
    }

    private static Coroutine<ConnectAnswer?> Connect() => ConnectAnswer.Ask(SavesManager.Instance.GetSaveId(), addBook: false);

    /// <summary>Shows the error and connects again until that succeeds. In the multi-story app, then takes over the balances from the server.</summary>
    private static async Coroutine Reconnect()
    {
        ConnectAnswer? answer = null;
        while (answer == null)
        {
            await UI_Alert.Say(ServerKeeper.Explain());
            using var cover = LoadingManager.Instance.Cover();
            answer = await Connect();
        }
        if (IsMultiStory)
            TakeBalances(answer);
    }

    private static void TakeBalances(ConnectAnswer answer)
    {
        // Only the shared energy: the answer doesn't contain that of the current book.
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy, answer.SharedEnergy);
        CurrencyManager.Instance.SetRequestResultCurrencyValues(answer.Balances);
        TrackingSpooler.Instance.TrackCurrencies();
    }
}
