using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reads a story automatically, until the energy runs out or the reader has to decide. Each scene has its own, created at its first use.</summary>
internal sealed class Autobot : VantorComponent, ISingleton<Autobot>
{
    /// <summary>The name that is entered where a story asks for one.</summary>
    private const string TypedName = "Robin";

    private const float Fast = 0.25f, Normal = 0.5f, Slow = 0.75f;

    internal float _timeInterval = 0.2f;
    internal float _timeIntervalMin = 0.001f;
    internal float _timeIntervalMax = 2;
    private ChoiceType _choiceType;
    private SecretSceneChoiceType _secretSceneChoiceType = SecretSceneChoiceType.ALWAYS_NON_UNLOCK;
    private bool _isAutoClosePopup = true;
    private HistoireGoogleFU? _story;

    /// <summary>Raised when the automatic reading has started (true) or stopped (false).</summary>
    public event Action<bool>? OnChangeStateEvent;

    public enum ChoiceType { RANDOM, ALWAYS_1ST, ALWAYS_2ND, NONE, BEST, WORST }

    public enum SecretSceneChoiceType { ALWAYS_UNLOCK, ALWAYS_NON_UNLOCK, NONE }

    public enum SpeedMode { VERY_FAST, FAST, NORMAL, SLOW, VERY_SLOW }

    public static Autobot Instance => GetOrCreateInScene<Autobot>();

    public bool IsPlaying { get; private set; }

    /// <summary>Whether popups are closed automatically. Otherwise the reading stops at the first one.</summary>
    public bool IsAutoClosePopup { get => _isAutoClosePopup; set => Set(ref _isAutoClosePopup, value); }

    /// <summary>Seconds before each step. The preferences store only the <see cref="Speed"/> that this corresponds to.</summary>
    public float TimeInterval { get => _timeInterval; set => Set(ref _timeInterval, value); }

    public float TimeIntervalPercent
    {
        get => (_timeInterval - _timeIntervalMin) / (_timeIntervalMax - _timeIntervalMin);
        set => TimeInterval = _timeIntervalMin + (_timeIntervalMax - _timeIntervalMin) * value;
    }

    public SpeedMode Speed
    {
        get => TimeIntervalPercent switch
        {
            < 0.2f => SpeedMode.VERY_FAST,
            < 0.4f => SpeedMode.FAST,
            < 0.6f => SpeedMode.NORMAL,
            < 0.8f => SpeedMode.SLOW,
            >= 0.8f => SpeedMode.VERY_SLOW,
            _ => SpeedMode.NORMAL,
        };
        set => TimeIntervalPercent = value switch
        {
            SpeedMode.VERY_FAST => 0,
            SpeedMode.FAST => Fast,
            SpeedMode.NORMAL => Normal,
            SpeedMode.SLOW => Slow,
            SpeedMode.VERY_SLOW => 1,
            _ => TimeIntervalPercent,
        };
    }

    public ChoiceType ChoiceMode { get => _choiceType; set => Set(ref _choiceType, value); }

    public SecretSceneChoiceType SecretSceneChoiceMode { get => _secretSceneChoiceType; set => Set(ref _secretSceneChoiceType, value); }

    /// <summary>The end of the story or the offer of a bonus story is shown: the reader has to decide how to continue.</summary>
    private static bool NeedsPerson => AIOUnlockVelamy.Instance is { IsShown: true } || UI_EndGame.Instance is { IsShown: true };

    public void PlayAutobot()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        OnChangeStateEvent?.Invoke(true);
        Log.Debug("Autobot Started", $"Going next every {_timeInterval} seconds");
        GoToNextStep();
    }

    /// <summary>Stops the reading. A step that has already begun is still completed.</summary>
    public void StopAutobot()
    {
        IsPlaying = false;
        OnChangeStateEvent?.Invoke(false);
        Log.Debug("Autobot Stopped");
    }

    public void GoToNextStep() => StartRoutine(GoToNextStepRoutine());

    /// <summary>Loads the settings. OnFirstFrame would be too late: the caller may change one setting at once, which stores all of them.</summary>
    protected override void OnCreate()
    {
        _isAutoClosePopup = MyPrefs.GetInt(VantorPrefs.AUTOBOT_AUTO_CLOSE_POPUP, 1) > 0;
        _choiceType = Kept(VantorPrefs.AUTOBOT_CHOICE_MODE, ChoiceType.RANDOM);
        _secretSceneChoiceType = Kept(VantorPrefs.AUTOBOT_SECRETSCENE_CHOICE_MODE, SecretSceneChoiceType.ALWAYS_UNLOCK);
        Speed = Kept(VantorPrefs.AUTOBOT_SPEED, SpeedMode.NORMAL);
    }

    protected override void OnFirstFrame() => _story = HistoireGoogleFU.GetInstance();

    private static T Kept<T>(string key, T standard) where T : struct, Enum
    {
        var kept = (T)(object)MyPrefs.GetInt(key, (int)(object)standard);
        return Enum.IsDefined(kept) ? kept : standard;
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        MyPrefs.SetInt(VantorPrefs.AUTOBOT_AUTO_CLOSE_POPUP, _isAutoClosePopup ? 1 : 0);
        MyPrefs.SetInt(VantorPrefs.AUTOBOT_SPEED, (int)Speed);
        MyPrefs.SetInt(VantorPrefs.AUTOBOT_CHOICE_MODE, (int)_choiceType);
        MyPrefs.SetInt(VantorPrefs.AUTOBOT_SECRETSCENE_CHOICE_MODE, (int)_secretSceneChoiceType);
    }

    private async Coroutine GoToNextStepRoutine()
    {
        await Wait.Seconds(_timeInterval);
        await Wait.Until(static () => Services.Find<AdPanel>() == null);       // steps behind an ad wouldn't be visible
        if (!IsPlaying || Energie.GetInstance() is not { } energy)
            return;
        bool isHome = SceneService.GetCurrentSceneType() != SceneType.GAME;
        if (energy.TotalEnergy == 0 || !isHome && NeedsPerson)
        {
            StopAutobot();
            return;
        }
        if (isHome)
            return;
        if (TakeGift() || GiveName())
            GoToNextStep();
        else if (_story?.CurrentScreenDBRow?.TypeDialogue == DialogueType.Choice)
            HandleNormalChoiceResult();
        else if (_story?.CurrentScreenDBRow?.TypeDialogue != DialogueType.Cutscene)
            ReadOn();
        ClosePopups();
    }

    /// <summary>Opens a gift in one step and takes it in the next.</summary>
    private static bool TakeGift()
    {
        if (AIORewardDisplay.Instance is not { IsShown: true } gift)
            return false;
        gift.UI_UserHasChosen();
        gift.UI_GiftPageContinue();
        return true;
    }

    /// <summary>Enters a name if a line of the story or the page for the heroine's name asks for one.</summary>
    private bool GiveName()
    {
        if (AIOAvatarSettings.Instance is { IsShown: true } page)
        {
            Fill(page._firstNameInput);
            Fill(page._lastNameInput);
            page.ModifyTokensWithInputFields();
            return true;
        }
        if (UI_Dialogue.Instance is not { _inputUI: { IsShown: true } field })
            return false;
        Fill(field);
        _story?.SubmitInputPnjTexte();
        return true;
    }

    private static void Fill(UI_DialogueSubframeInput field)
    {
        if (field.TextInput is "")
            field.TextInput = TypedName;
    }

    private void HandleNormalChoiceResult()
    {
        switch (_choiceType)
        {
            case ChoiceType.RANDOM:
                _story!.ClickOnChoix(Random.Shared.Next(2));
                break;
            case ChoiceType.ALWAYS_1ST:
                _story!.ClickOnChoix(0);
                break;
            case ChoiceType.ALWAYS_2ND:
                _story!.ClickOnChoix(1);
                break;
            case ChoiceType.BEST:
                _story!.ClickOnBestChoice();
                break;
            case ChoiceType.WORST:
                _story!.ClickOnWorstChoice();
                break;
        }
        GoToNextStep();
    }

    private void ReadOn()
    {
        if (UI_SecretSceneSelector.Instance is { IsShown: true } selector)
            StartRoutine(HandleSecretSceneChoice(selector, selector.IsOpen, selector.GoToSecretScene));
        else if (AIOUnlockSecretScene.Instance is { IsShown: true } door)
            StartRoutine(HandleSecretSceneChoice(door, door.IsSuccess, door.UI_PlaySecretScene));
        else if (UI_UnlockedImage.Instance is { IsShown: true } picture)
            StartRoutine(Close(picture, 0.5));
        else if (UI_NewChapter.Instance is { IsShown: true } card)
            StartRoutine(Close(card, 1));
        else
        {
            _story?.ClickOnPnjTexte();
            GoToNextStep();
        }
    }

    /// <param name="isOpen">Whether the secret scene can be entered. If not, the server would refuse the request and the app would reload the scene.</param>
    private async Coroutine HandleSecretSceneChoice(VantorUI screen, bool isOpen, Action takeSecretScene)
    {
        if (screen.IsShown)
            await Wait.Seconds(4);
        if (_secretSceneChoiceType == SecretSceneChoiceType.NONE)
            return;
        if (_secretSceneChoiceType == SecretSceneChoiceType.ALWAYS_UNLOCK && isOpen)
        {
            takeSecretScene();
            await Wait.Seconds(2.5);
        }
        else
            _story?.ClickOnPnjTexte();
        await Wait.Seconds(0.5);
        screen.Hide();
        await Wait.Seconds(1);
        GoToNextStep();
    }

    private async Coroutine Close(VantorUI screen, double secondsAfter)
    {
        await Wait.Seconds(1);
        screen.Hide();
        await Wait.Seconds(secondsAfter);
        GoToNextStep();
    }

    private void ClosePopups()
    {
        Close(UI_AdvancedTutorials.Instance, 0, static card => card.Hide());
        Close(UI_Confirm.Instance, 0.5, static popup => popup.No());
        Close(UI_Alert.Instance, 0.5, static popup => popup.Yes());
    }

    private void Close<T>(T? popup, double seconds, Action<T> close) where T : VantorUI
    {
        if (popup is not { IsShown: true })
            return;
        if (_isAutoClosePopup)
            StartRoutine(CloseIn(seconds, popup, close));
        else
            StopAutobot();
    }

    /// <summary>Closes a popup after a delay. Several steps may have started this for the same popup: only the first one closes it.</summary>
    private static async Coroutine CloseIn<T>(double seconds, T popup, Action<T> close) where T : VantorUI
    {
        await Wait.Seconds(seconds);
        if (popup.IsShown)
            close(popup);
    }
}
