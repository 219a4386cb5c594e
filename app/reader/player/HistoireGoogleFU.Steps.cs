using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reports to the server what the reader does: each tap, answer or typed name is one step.</summary>
internal sealed partial class HistoireGoogleFU
{
    private const string EndOfScene = "-1", EndOfStory = "-5";

    /// <summary>The state before the last answer, to restore when the server doesn't accept it.</summary>
    private (HistoireDBRow? Row, string? Next, ProgressionValues Place)? _beforeAnswer;

    /// <summary>Goes on to the next line.</summary>
    public void ClickOnPnjTexte() => StartRoutine(GameplayLoopNextRoutine());

    /// <param name="pid">0 is the first answer, 1 the second.</param>
    public void ClickOnChoix(int pid)
    {
        if (IsBusy)
            return;
        RememberStateBeforeAnswer();
        var progression = Progression.Instance;
        var asked = _previousDBRow ?? _currentDBRow;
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

    /// <summary>Gives the answer that adds more to the score for the secret scene.</summary>
    public void ClickOnBestChoice() => ClickOnChoix(SecondAnswerCounts() > 0 ? 1 : 0);

    public void ClickOnWorstChoice() => ClickOnChoix(SecondAnswerCounts() < 0 ? 1 : 0);

    /// <summary>The time to choose is over.</summary>
    public void ClickTimer(int phraseId)
    {
        if (IsBusy || _currentDBRow is not { } row)
            return;
        RememberStateBeforeAnswer();
        row._NEXT = $"{phraseId}";
        ClickOnPnjTexte();
    }

    /// <summary>Opens the secret scene. When the server refuses, the next tap tries it again.</summary>
    public void ClickOnSecretScene(int phraseId)
    {
        if (IsBusy || _currentDBRow is not { } row)
            return;
        row._NEXT = $"{phraseId}";
        var place = Progression.Instance.ProgressionValues;
        TrackingSpooler.Instance.TrackSecretSceneOpen(Progression.Instance.CurrentChapterAbsoluteId, place.sceneId, place.phraseId);
        _rater.Arm();
        ClickOnPnjTexte();
    }

    /// <summary>Goes on without opening the secret scene.</summary>
    public void PassBy() => StartRoutine(PassDoor());

    /// <summary>Marks the secret scene of the current line as paid, so that its page doesn't show the price again.</summary>
    public void OpenDoor()
    {
        if (_histoireDB.GetFirstRow() is not { } row)
            return;
        row._SECRET_SCENE_BOUGHT = true;
        if (_moment == Moment.AtDoor)
            SecretPage.Prepare(row);
    }

    /// <summary>Stores the name that the reader has typed, and goes on.</summary>
    public void SubmitInputPnjTexte()
    {
        if (IsBusy || UI_Dialogue.Instance is not { } dialogue || dialogue.GetInputDialogueText() is not { Length: > 0 } text)
            return;
        SaveInput(_currentDBRow?._VAR ?? "", text);
        dialogue.SetInputDialogueClear();
        ClickOnPnjTexte();
    }

    /// <summary>Shows a screen that was requested outside this player, such as the first one of the next chapter.</summary>
    public void SetANewPhrase(Json answer)
    {
        OnReloadEvent?.Invoke();
        StartRoutine(GameplayLoopNextCallback(answer));
    }

    /// <summary>Ends a step that brought no new line, and restores the screen as it was before.</summary>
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
        EndStep();
    }

    private async Coroutine PassDoor()
    {
        var line = _currentDBRow;
        await Wait.Seconds(0.5);
        if (_currentDBRow == line)               // otherwise a tap has already led on
            ClickOnPnjTexte();
    }

    private void EndStep()
    {
        if (_moment == Moment.Stepping)
            _moment = Moment.Reading;
    }

    private void RememberStateBeforeAnswer() => _beforeAnswer = (_currentDBRow, _currentDBRow?._NEXT, Progression.Instance.ProgressionValues);

    private int SecondAnswerCounts()
    {
        var place = Progression.Instance.ProgressionValues;
        return (FindRow(place.phrase2Id)?._INFLUENCE ?? 0).CompareTo(FindRow(place.phraseId)?._INFLUENCE ?? 0);
    }

    private static void SaveInput(string varName, string varValue) =>
        SavesManager.Instance.GetCurrentActiveProfile()?.SetToken(
            Progression.Instance.CurrentBook?.BookOfNames, varName.Replace("$", ""), varValue.Replace("$", "").Trim());

    /// <summary>One step, from the reader's tap to the next line. It ends when she leaves the story, but its request is still completed.</summary>
    private async Coroutine GameplayLoopNextRoutine()
    {
        if (IsBusy)
            return;
        bool isAtDoor = _moment == Moment.AtDoor;
        _moment = Moment.Stepping;
        _status = StatusType.Next_Requested;
        if (Progression.Instance.CurrentChapter is { } chapter)
            SavesManager.Instance.GetCurrentActiveProfile()?.SetChapter(chapter);

        if (_currentDBRow is not { } row)
        {
            ClearLoading();
        }
        else if (isAtDoor)
        {
            await SecretPage.Show();
            EndStep();
        }
        else if (row._NEXT == EndOfStory)
        {
            EndStory();
        }
        else if (EndsChapter(row))
        {
            await EndChapter();
        }
        else if (Progression.Instance.CurrentGame is not { IsGameConnected: true })
        {
            ClearLoading();
            UI_Alert.StaticDisplay(null, i18n.Translate("CONNEXION_EN_COURS"));
        }
        else
        {
            bool isDoubled = false;
            if (row.TypeStartWith("seq"))
                isDoubled = await EndSequence();
            else
                UI_Loader.Instance?.Show();
            // The rest is a separate routine. It is stepped after the routines that it starts at once to load pictures, so it sees them end in the same frame.
            if (Energie.GetInstance() is { } energy && await VantorRoutineHost.Finish(energy.Decrease(isDoubled)) is { } answer)
                StartRoutine(GameplayLoopNextCallback(answer));
        }
    }

    private static bool EndsChapter(HistoireDBRow row) => row._NEXT is "-2" or "-3";

    /// <summary>Ends a part of the chapter: a pause, then the reward that was earned in it.</summary>
    /// <returns>Whether an ad has doubled the reward.</returns>
    private async Coroutine<bool> EndSequence()
    {
        await Passage.Pause();
        return _curReward is { } reward && await AIORewardDisplay.DisplayInGameRewardsAndWaitForClosing(reward);
    }

    /// <summary>Shows the screen that the server has sent for a step.</summary>
    private async Coroutine GameplayLoopNextCallback(Json answer)
    {
        _beforeAnswer = null;
        if (answer["ok"].Text == "0")
        {
            EndStep();
            return;
        }
        // If this app's save was transferred to the multi-story app, the copy there lacks this step.
        SaveTransferService.StandaloneSynchronizationStatus = SaveTransferService.StandaloneSyncStatus.Player_Id_Not_Synced;
        await LineStands;
        _moment = Moment.Stepping;
        _status = StatusType.Next_Received;
        var left = _currentDBRow;
        if (left != null)
        {
            // ReadyForMessage.OverStory doesn't cover a shop that is just opening.
            if (Energie.GetInstance() is { TotalEnergy: 0 })
                await Wait.Until(static () => ReadyForMessage.OverStory() && UI_Shop.Instance is not { IsShown: true });
            if (left._NEXT == EndOfScene && !left.TypeStartWith("seq"))          // EndSequence has already paused after a "seq" line
                await Passage.Pause();
            else if (EndsChapter(left) && Progression.Instance.CurrentBook is { } book && ChapterOf(book, answer) is { } chapter)
                await Passage.ToChapter(chapter);
        }
        bool isNewScene = left != null && (left._NEXT == EndOfScene || EndsChapter(left));
        await _rater.DetectRaterAndLaunchUI(isNewScene);
        _previousDBRow = left;
        await DeserializeStoryProgressJSONAndLaunchScreen(answer);
        EndStep();

        TrackStepEventTrackingData();
        NoteChapterBeingRead();
        _status = StatusType.All_Loaded;
        if (isNewScene)
            OnNewSceneEvent?.Invoke();
        OnNewScreenEvent?.Invoke();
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
}
