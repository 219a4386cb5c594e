using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader does, told to the server: one step for a tap, an answer, a typed name.</summary>
internal sealed partial class HistoireGoogleFU
{
    private const string EndOfScene = "-1", EndOfStory = "-5";
    private const double SceneChangeTime = 2.5;

    /// <summary>What an answer has changed before the server accepted it.</summary>
    private (HistoireDBRow? Row, string? Next, ProgressionValues Place)? _beforeAnswer;

    /// <summary>Goes on from the line on the screen.</summary>
    public void ClickOnPnjTexte() => VantorRoutineHost.Start(GameplayLoopNextRoutine());

    /// <param name="pid">0 is the first answer, 1 the second.</param>
    public void ClickOnChoix(int pid)
    {
        if (_isLoadingAndPlayingScreen || _nextInProgress)
            return;
        RememberAnswered();
        var (progression, asked) = (Progression.Instance, _previousDBRow ?? _currentDBRow);
        var place = progression.ProgressionValues;
        if (pid == 1)
        {
            place = place with { phraseId = place.phrase2Id };
            progression.SetCurrentProgressionValues(place);
        }
        _currentDBRow = FindRow(place.phraseId);
        if (asked != null)
            TrackingSpooler.Instance.TrackProgressChoice(asked._CHAPITRE, asked._SCENE, asked._PHRASE, place.phraseId);
        ClickOnPnjTexte();
    }

    /// <summary>Gives the answer that counts more for the secret scene.</summary>
    public void ClickOnBestChoice() => ClickOnChoix(SecondAnswerCounts() > 0 ? 1 : 0);

    public void ClickOnWorstChoice() => ClickOnChoix(SecondAnswerCounts() < 0 ? 1 : 0);

    /// <summary>The time to choose is over.</summary>
    public void ClickTimer(int phraseId)
    {
        if (_nextInProgress || _currentDBRow is not { } row)
            return;
        RememberAnswered();
        row._NEXT = $"{phraseId}";
        ClickOnPnjTexte();
    }

    /// <summary>Opens the secret scene. When the server refuses, the next tap tries it again.</summary>
    public void ClickOnSecretScene(int phraseId)
    {
        if (_nextInProgress || _currentDBRow is not { } row)
            return;
        row._NEXT = $"{phraseId}";
        var place = Progression.Instance.ProgressionValues;
        TrackingSpooler.Instance.TrackSecretSceneOpen(Progression.Instance.CurrentChapterAbsoluteId, place.sceneId, place.phraseId);
        _rater.Arm();
        ClickOnPnjTexte();
    }

    /// <summary>Keeps the name that the reader has typed, and goes on.</summary>
    public void SubmitInputPnjTexte()
    {
        if (_nextInProgress || UI_Dialogue.Instance is not { } dialogue || dialogue.GetInputDialogueText() is not { Length: > 0 } text)
            return;
        SaveInput(_currentDBRow?._VAR ?? "", text);
        dialogue.SetInputDialogueClear();
        ClickOnPnjTexte();
    }

    /// <summary>Goes on with a screen that was opened from elsewhere.</summary>
    public void SetANewPhrase(Json answer)
    {
        OnReloadEvent?.Invoke();
        StartRoutine(GameplayLoopNextCallback(answer));
    }

    /// <summary>The step is over without a new line: the screen is again as the server sent it.</summary>
    public void ClearLoading()
    {
        if (_beforeAnswer is var (row, next, place))
        {
            _currentDBRow = row;
            row?._NEXT = next!;
            Progression.Instance.SetCurrentProgressionValues(place);
            _beforeAnswer = null;
        }
        UI_Dialogue.Instance?.EnableChoices(true);
        UI_Loader.Instance?.Hide();
        UI_TransitionScene.Instance?.Hide();
        _nextInProgress = _isLoadingAndPlayingScreen = false;
    }

    private void RememberAnswered() => _beforeAnswer = (_currentDBRow, _currentDBRow?._NEXT, Progression.Instance.ProgressionValues);

    private int SecondAnswerCounts()
    {
        var place = Progression.Instance.ProgressionValues;
        return (FindRow(place.phrase2Id)?._INFLUENCE ?? 0).CompareTo(FindRow(place.phraseId)?._INFLUENCE ?? 0);
    }

    private static void SaveInput(string varName, string varValue) =>
        SavesManager.Instance.GetCurrentActiveProfile()?.SetToken(
            Progression.Instance.CurrentBook?.HostBook, varName.Replace("$", ""), varValue.Replace("$", "").Trim());

    /// <summary>One step, from what the reader did to the request. It outlives the scene.</summary>
    private async Steps GameplayLoopNextRoutine()
    {
        if (_nextInProgress || !Alive(this))
            return;
        _nextInProgress = true;
        _status = StatusType.Next_Requested;
        if (Progression.Instance.CurrentChapter is { } chapter)
            SavePosition(chapter);

        if (_currentDBRow is not { } row)
            ClearLoading();
        else if (_secretSceneOnNext)
            await OpenSecretPage();
        else if (row._NEXT == EndOfStory)
            EndStory();
        else if (EndsChapter(row))
            await EndChapter();
        else if (Progression.Instance.CurrentGame is not { IsGameConnected: true })
        {
            ClearLoading();
            UI_Alert.StaticDisplay(null, Translate("CONNEXION_EN_COURS"));
        }
        else
        {
            _nextSceneInProgress |= row._NEXT == EndOfScene;
            await (row.TypeStartWith("seq") ? LeaveSequence() : Leave());
        }
    }

    private static bool EndsChapter(HistoireDBRow row) => row._NEXT is "-2" or "-3";

    private void EndStory()
    {
        UI_EndGame.Instance?.Show();
        _nextInProgress = false;
    }

    private async Steps OpenSecretPage()
    {
        if (!IsMultiStory)
        {
            UI_SecretSceneSelector.Instance?.Show();
        }
        else
        {
            if (UI_AdvancedTutorials.Instance is { } tutorials)
                await tutorials.DisplayTutorialINotAlreadySeen("SECRETSCENES", 0);
            AIOUnlockSecretScene.Instance?.Show();
        }
        _nextInProgress = _secretSceneOnNext = false;
    }

    private async Steps Leave()
    {
        UI_Loader.Instance?.Show();
        Spend(isDoubled: false);
        return;
    }

    /// <summary>A part of the chapter is over: a pause, then what the reader has earned in it.</summary>
    private async Steps LeaveSequence()
    {
        UI_Loader.Instance?.Hide();
        UI_TransitionScene.Instance?.Show();
        await Wait.Seconds(SceneChangeTime);
        Texture.FreeUnused();
        if (_curReward is { } reward)
            await ShowRewards(reward, Spend);
        else
            Spend(isDoubled: false);
    }

    private static Steps ShowRewards(Json reward, Action<bool> callback) =>
        AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(CurrencyManager.DeserializeRewardsFromJSON(reward), reward["ad"].Int == 1, callback);

    private void Spend(bool isDoubled)
    {
        if (Alive(this))
            Energie.GetInstance()?.Decrease(isDoubled, answer => StartRoutine(GameplayLoopNextCallback(answer)));
    }

    /// <summary>From an accepted step to its new screen.</summary>
    private async Steps GameplayLoopNextCallback(Json answer)
    {
        _beforeAnswer = null;
        if (answer["ok"].Text == "0")
        {
            _nextInProgress = false;
            return;
        }
        _nextInProgress = true;
        _status = StatusType.Next_Received;
        if (_currentDBRow is { } left)
        {
            if (Energie.GetInstance() is { TotalEnergy: 0 })
                await Wait.Until(static () => UI_Alert.Instance is not { IsShown: true } && UI_Shop.Instance is not { IsShown: true });
            await DetectChangeSceneAndLaunchUI(left);
            await DetectChangeChapterAndLaunchUI(left);
        }
        _previousDBRow = _currentDBRow;
        await DeserializeStoryProgressJSONAndLaunchScreen(answer);

        TrackStepEventTrackingData();
        NoteChapterBeingRead();
        _rater.DetectRaterAndLaunchUI();
        _nextInProgress = false;
        _status = StatusType.All_Loaded;
        TellNewScreen();
    }

    private void TrackStepEventTrackingData()
    {
        if (_currentDBRow is not { TypeDialogue: DialogueType.Dialogue } || _previousDBRow is { TypeDialogue: DialogueType.PreChoice or DialogueType.Choice })
            return;
        var (progression, place) = (Progression.Instance, Progression.Instance.ProgressionValues);
        var paid = Energie.GetInstance()?.SpendingType ?? Energie.EnergySpendingType.Unknown;
        TrackingSpooler.Instance.TrackProgress(progression.CurrentChapterAbsoluteId, place.sceneId, place.phraseId, $"{paid}");
    }

    private static void NoteChapterBeingRead()
    {
        if (Progression.Instance is not { CurrentBook: not SideStory, CurrentChapter: { } chapter })
            return;
        chapter.ProgressionStatus = chapter.HasBeenCompleted ? Chapter.ProgressionType.REPLAY_IN_PROGRESS : Chapter.ProgressionType.IN_PROGRESS;
        chapter.Season.SetLastChapterPlayed(chapter, DateParser.UnixTimestampFromCurrentTime());
    }

    private void TellNewScreen()
    {
        foreach (bool isNew in new[] { _nextChapterInProgress, _nextSceneInProgress })
        {
            if (isNew)
                OnNewSceneEvent?.Invoke();
        }
        _nextChapterInProgress = _nextSceneInProgress = false;
        OnNewScreenEvent?.Invoke();
    }
}
