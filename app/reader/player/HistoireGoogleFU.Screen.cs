using Corvelle.Engine;

namespace Corvelle;

/// <summary>Turns the server's answer into the line on the screen.</summary>
internal sealed partial class HistoireGoogleFU
{
    /// <summary>Seconds for which the title picture of the game covers a story that is being opened.</summary>
    private const float OpeningTime = 4;

    /// <summary>Replaces variables like "$boat" by the names that the reader has typed.</summary>
    public static string ReplaceTokensInString(string text)
    {
        var (book, heroine) = (Progression.Instance.CurrentBook, Progression.Instance.MainCharacter);
        if (string.IsNullOrWhiteSpace(text) || SavesManager.Instance.GetCurrentActiveProfile() is not { } profile)
            return text;
        var sources = new[] { heroine?.TargetBook ?? book, book?.BookGame.Seasons.FirstOrDefault()?.HostBook, book };
        var tokens = sources.Select(profile.GetTokens).FirstOrDefault(static names => names.Count > 0, []);
        return tokens.Aggregate(text, static (replaced, token) => replaced.ReplaceAll($"${token.Key}", token.Value));
    }

    /// <summary>Parses an answer that contains a screen, and shows it.</summary>
    private async Coroutine DeserializeStoryProgressJSONAndLaunchScreen(Json answer)
    {
        await LineStands;
        _curReward = answer["reward"].HasValue ? Json.Parse(answer["reward"].Text, "The reward of a screen") : null;
        if (Progression.Instance.CurrentBook is not { } book)
        {
            Log.Error("An error occured. There is no current book set.");
            GoHome();
            return;
        }
        var choice = await book.StoryTranslation.Settle(answer["langs"]);
        if (choice == LanguageChoice.Refused)
            GoHome();
        else if (choice == LanguageChoice.Chosen)
            SceneService.Instance.ReloadScene(null);
        else if (!_histoireDB.LoadJSONRequest(answer))
            await ReportUnreadable(answer);
        else if (!TakePosition(book, answer))
        {
            Log.Error("An error occured. Current Chapter or Current Season not found");
            GoHome();
        }
        else
        {
            Energie.GetInstance()?.SetFreeReading(answer["free"].Int ?? 0);
            await GameplayLoadScreenRoutine();
        }
    }

    private static async Coroutine ReportUnreadable(Json answer)
    {
        string dump = string.Concat(answer.Members.Select(static member => $"{member.Key} : {member.Value.Text}"));
        Log.Error("An error occured. Unable to parse JSON string.", dump);
        await UI_Alert.Say(ServerKeeper.Explain(testBuildNotes: $"Dictionary JSON couldn't be parsed \n {dump}"));
        GoHome();
    }

    private static SideStory? SideStoryOf(AbstractBook book) =>
        Progression.GetCurrentStory() is > 0 and var story ? Progression.Instance.GetStory(story) : book as SideStory;

    /// <summary>The chapter to which the rows of an answer belong; null in a side story.</summary>
    private static Chapter? ChapterOf(AbstractBook book, Json answer)
    {
        int number = answer["chapitre"].Int ?? 0;
        return SideStoryOf(book) != null ? null
            : book is Season season ? season.Game.GetChapterByChapterIndex(season.SeasonIndex, number)
            : book.BookGame.GetChapter(number);
    }

    /// <summary>Stores the position of the answer as the reader's current one.</summary>
    /// <returns>False when there is no such chapter.</returns>
    private static bool TakePosition(AbstractBook book, Json answer)
    {
        var progression = Progression.Instance;
        var sideStory = SideStoryOf(book);
        var chapter = ChapterOf(book, answer);
        if (sideStory == null && chapter == null)
            return false;
        sideStory?.ProgressionStatus = SideStory.ProgressionType.In_progress;
        progression.CurrentChapter = chapter;
        progression.SetCurrentProgressionValues(new(answer["scene"].Int ?? 0, answer["phrase"].Int ?? 0, answer["phrase2"].Int ?? 0));
        if (chapter != null)
            SavesManager.Instance.GetCurrentActiveProfile()?.SetChapter(chapter);
        return true;
    }

    /// <summary>Stages the current line and shows it.</summary>
    private async Coroutine GameplayLoadScreenRoutine()
    {
        _moment = Moment.Loading;
        _status = StatusType.Loading_Assets;
        SetPlayerHasLaunchedFirstStory();
        bool isFirst = _currentDBRow == null;
        if (isFirst)
            await FirstPhraseFadeOut();

        var place = Progression.Instance.ProgressionValues;
        if (FindRow(place.phraseId) is not { } row)
        {
            Log.Error("An error occured", $"Current DBRow is null for {KeyOf(place.phraseId)}, sending back to Home");
            GoHome();
            return;
        }
        _currentDBRow = row;
        Log.Debug(row._KEY, row._TEXT);
        await WaitForUserInputToken();
        DetectMainCharacterChangeAndUpdate(row);
        ReplaceTokens(row);
        await LoadScenery(row);
        await WaitForSceneryAssetsLoading();
        UI_Loader.Instance?.Hide();
        _status = StatusType.Assets_Loaded;

        await Wait.Until(ReadyForMessage.OverStory);    // the message about a purchase comes before the picture that was won with it
        await WonPicture.Show(row);
        if (UI_TransitionScene.Instance is { IsShown: true } transition)
            await transition.TurnUp();
        LaunchScenery(row);                      // the new stage is ready behind the chapter's title
        await Wait.Until(static () => UI_NewChapter.Instance is not { IsShown: true });
        await Wait.Until(static () => UI_AdvancedTutorials.Instance is not { IsShown: true });
        UI_Dialogue.Instance?.UpdateUI();
        if (!isFirst)
            UI_TransitionScene.Instance?.Hide();
        // From here on the reader can go on, so nothing below may be awaited.
        _moment = SecretPage.Prepare(row) ? Moment.AtDoor : Moment.Reading;
        bool isFirstLine = Progression.Instance.CurrentChapterAbsoluteId == 1 && place is { sceneId: 1, phraseId: 1 };
        if (IsMultiStory && isFirstLine && TipForBeginners() is { } tip)
            StartRoutine(Explain(tip));
    }

    /// <summary>The tip that explains what reading costs. There is none for a book that was bought, nor for free reading during the first visit.</summary>
    private static string? TipForBeginners() => Energie.GetInstance()?.SpendingType switch
    {
        null or Energie.EnergySpendingType.Premium => null,
        Energie.EnergySpendingType.Free => UserExperience.Instance.CurrentMode == UserExperience.Mode.FTUE ? null : "FREEREADING",
        _ => "DAILYENERGY",
    };

    private static string KeyOf(int phrase) =>
        HistoireDBRow.KeyOf(Progression.Instance.CurrentChapterAbsoluteId, Progression.Instance.ProgressionValues.sceneId, phrase);

    private HistoireDBRow? FindRow(int phrase) => _histoireDB.GetRow(KeyOf(phrase));

    private static HistoireDBRow ReplaceTokens(HistoireDBRow row)
    {
        (row._PNJ, row._TEXT) = (ReplaceTokensInString(row._PNJ_BASE), ReplaceTokensInString(row._TEXT_BASE));
        return row;
    }

    private static async Coroutine FirstPhraseFadeOut()
    {
        UI_TransitionPanel.Instance?.FadeInAndOut(OpeningTime, null);
        await Wait.Seconds(0.3);
        PanelLoader.GetInstance()?.hide();
    }

    /// <summary>Asks for the heroine's name if the book requires that for the current line.</summary>
    private static async Coroutine WaitForUserInputToken()
    {
        var progression = Progression.Instance;
        var sideStory = Progression.GetCurrentStory() is not 0 and var story ? progression.GetStory(story) : null;
        var book = Progression.GetCurrentStory() == 0 ? progression.GetCurrentSeason() : (AbstractBook?)sideStory;
        if (book is { DoNeedInputTokenFromPlayer: true } && AIOAvatarSettings.Instance is { } page)
        {
            page.Show();
            await Wait.Until(() => !Alive(page) || !page.IsShown);
        }
        sideStory?.ProgressionStatus = SideStory.ProgressionType.In_progress;
    }

    /// <summary>Uses the heroine that the line names, or the book's own again.</summary>
    private static void DetectMainCharacterChangeAndUpdate(HistoireDBRow row)
    {
        var progression = Progression.Instance;
        string text = row._MAINCHARACTER;
        var description = text == "" ? Json.None : Json.Parse(text.StartsWith('{') ? text : $"{{{text}}}", row._KEY);
        var heroine = progression.CurrentBook?.MainCharacter;
        if (description.HasValue && progression.CurrentBook is { } book)
        {
            heroine = new MainCharacter(book);
            heroine.DeserializeJSON(description);
        }
        progression.MainCharacter = heroine;
    }

    private static void SetPlayerHasLaunchedFirstStory()
    {
        if (!IsMultiStory || MyPrefs.GetInt(VantorPrefs.PLAYER_FIRST_STORY_LAUNCHED) != 0)
            return;
        MyPrefs.SetInt(VantorPrefs.PLAYER_FIRST_STORY_LAUNCHED, 1);
        TrackingSpooler.Instance.TrackTutorialCompleted();
    }
}
