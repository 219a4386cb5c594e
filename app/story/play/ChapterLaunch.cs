using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens a chapter of a season.</summary>
/// <param name="replay">Whether the launch is tracked as a replay.</param>
/// <param name="isNextChapter">Whether the reader comes directly from the previous chapter. Then the scene isn't reloaded.</param>
internal sealed class ChapterLaunch(Chapter chapter, bool replay, bool reset, bool isNextChapter) : StoryLaunch(chapter.Season, reset)
{
    /// <summary>The story player of the current scene; null in the library.</summary>
    private readonly HistoireGoogleFU? _player = HistoireGoogleFU.GetInstance();

    protected override AbstractBook Book => chapter.Season.HostBook;

    protected override int ChapterNumber => chapter.Season.IsHostBook ? PrefetchedChapter : chapter.AbsoluteConfigId;

    protected override int PrefetchedChapter => chapter.Season.HasChapterZero ? chapter.RelativeSeasonId + 1 : chapter.RelativeSeasonId;

    /// <summary>If the reader has read on with another device, the server may answer with a later season, which is opened instead.</summary>
    protected override async Coroutine StartBook(Json answer)
    {
        var present = FindPresent(answer);
        if (present.Season.HostBook != Book)
        {
            new ChapterLaunch(present, replay, reset: false, isNextChapter: false).Start();
            return;
        }
        await ReloadSceneRoutine(answer);
        TrackChapterPlayData();
    }

    protected override async Coroutine<bool> GetTokens(string jid)
    {
        var profile = SavesManager.Instance.GetCurrentActiveProfile();
        if (profile == null || profile.GetTokens(Book).Count > 0)
            return true;
        if (await ConnectAnswer.Ask(jid, Book) is not { } answer)
            return false;
        profile.SetTokens(Book, answer.Names);
        return true;
    }

    protected override void Fail(string? testBuildNotes = null)
    {
        if (_player == null)
            base.Fail(testBuildNotes);
        else
            _player.StartRoutine(TellAndLeave(ServerKeeper.Explain(testBuildNotes)));
    }

    /// <summary>Opens the library or requests the line again, because a completed chapter that is still on the screen offers no way to go on.</summary>
    protected override void Leave()
    {
        base.Leave();
        if (isNextChapter && IsMultiStory)
        {
            SceneService.Instance.LoadScene(SceneType.HOME, null);
            return;
        }
        _player?.ClearLoading();
        _player?.Reload();
    }

    /// <summary>The chapter to which the server's answer belongs.</summary>
    private Chapter FindPresent(Json answer)
    {
        var game = chapter.Season.Game;
        var season = game.GetBook(answer["bk"].Int ?? 0) as Season ?? chapter.Season;
        return game.GetChapterByChapterIndex(season.SeasonIndex, answer["chapitre"].Int ?? 0) ?? chapter;
    }

    private async Coroutine TellAndLeave(string text)
    {
        await UI_Alert.Say(text);
        Leave();
    }

    private async Coroutine ReloadSceneRoutine(Json answer)
    {
        var choice = await Book.StoryTranslation.Settle(answer["langs"]);
        if (choice == LanguageChoice.Refused)
        {
            Leave();
            return;
        }
        if (choice == LanguageChoice.Chosen)
        {
            var translated = await AskServer(await FindPlayer());
            if (!IsOpened(translated))
            {
                Fail();
                return;
            }
            answer = translated;
        }
        if (isNextChapter)
        {
            HistoireGoogleFU.GetInstance()?.SetANewPhrase(answer);
            ShowTitle(FindPresent(answer));
            return;
        }
        await OpenScene(IsMultiStory ? null : answer);
        if (IsReset && chapter.AbsoluteConfigId != 1)
            ShowTitle(chapter);
    }

    private static void ShowTitle(Chapter opened)
    {
        UI_Loader.Instance?.Hide();
        if (UI_NewChapter.Instance is not { } title)
            return;
        title.SetChapter(opened);
        title.Show();
    }

    private void TrackChapterPlayData()
    {
        var tracking = TrackingSpooler.Instance;
        var progression = Progression.Instance;
        var season = chapter.Season;
        if (replay)
        {
            tracking.TrackCustomEvent(TrackingEvents.CHAPTER_REPLAY, new()
            {
                ["replayChapter"] = chapter.AbsoluteConfigId,
                ["replaySeason"] = season.SeasonIndex,
                ["replayBook"] = season.Game.DisplayName,
                ["replayMode"] = IsReset ? "reset" : "continue",
                ["progressChapter"] = progression.CurrentChapterAbsoluteId,
                ["progressScene"] = progression.ProgressionValues.sceneId,
                ["progressPhrase"] = progression.ProgressionValues.phraseId,
            }, trackCurrentBookAndSeason: true, book: season);
        }
        tracking.TrackCustomEvent(TrackingEvents.BOOK_START, new() { ["type"] = $"{season.Type}" },
            trackCurrentEnergy: true, trackCurrentBookAndSeason: true, book: season);
    }
}
