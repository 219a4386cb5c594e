using Corvelle.Engine;

namespace Corvelle;

/// <summary>What follows when a reader has read the last line of a chapter.</summary>
internal enum AfterChapter
{
    NextChapter,

    /// <summary>She has read the next one before: she says whether she wants to read it again.</summary>
    KnownChapter,
    EndOfSideStory,
    EndOfStory,

    /// <summary>The end wasn't recorded: she goes on where the server has her.</summary>
    ServerScreen,
}

/// <summary>The end of a chapter: its card, the gift that was earned in it, and the word to the server.</summary>
/// <param name="chapter">None in a side story.</param>
internal sealed class ChapterEnd(Chapter? chapter, Json? reward)
{
    private const double CardTime = 4;

    /// <summary>Whether a video has doubled the gift; none before the reader has taken it.</summary>
    private bool? _isDoubled;

    /// <summary>The balances that came after a failure were without the gift.</summary>
    private bool _isGiftLost;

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

    /// <summary>Gives what was earned and tells the server that the chapter is over.</summary>
    /// <returns>False when it wasn't recorded. The reader has been told, and the server is there again.</returns>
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
        _isGiftLost = _isDoubled != null;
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
        if (_isGiftLost)
            RewardsManager.ConsumeRewards(CurrencyManager.DeserializeRewardsFromJSON(reward!), _isDoubled == true);
        _isGiftLost = false;
        return true;
    }

    /// <returns>Whether a video has doubled it.</returns>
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

    /// <summary>Tells the reader, as often as it takes until the server is there again, and takes over what it says she has.</summary>
    private static async Coroutine Reconnect()
    {
        ConnectAnswer? answer = null;
        while (answer == null)
        {
            await UI_Alert.Say(ServerKeeper.Explain());
            using var cover = LoadingManager.Instance.Cover();
            answer = await ConnectAnswer.Ask(SavesManager.Instance.GetSaveId(), addBook: false);
        }
        if (!IsMultiStory)
            return;
        // Only what all books share: nothing is said here about the energy of this one.
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy, answer.SharedEnergy);
        CurrencyManager.Instance.SetRequestResultCurrencyValues(answer.Balances);
        TrackingSpooler.Instance.TrackCurrencies();
    }
}
