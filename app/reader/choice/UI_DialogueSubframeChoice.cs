/*
 * Runs the frame with two answers and passes the reader's decision on to HistoireGoogleFU. Setting
 * either text calls HandleDisplayState, which shows the frame once both texts are there; Show then
 * picks the sprites for the current screen and starts the input delay. A decision comes either
 * from a click, through Choose, or from the timer, through OnTimeIsOver. LoadSprites starts on the
 * first frame and fetches the pressed sprite for normal scenes in the background.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Two answers and, for some choices, a timer.</summary>
internal sealed partial class UI_DialogueSubframeChoice : VantorUI
{
    private const float FadeTime = 0.2f;

    internal Label _label1 = null!;
    internal Button _button1 = null!;
    internal Label _label2 = null!;
    internal Picture _jewel = null!;
    internal Picture _jewelBorder = null!;
    internal Button _button2 = null!;
    internal required DialogueChoiceTimerBar _timerBarWidget;
    internal Picture[] _imagesChoice = [];

    /// <summary>Overlays that fill an answer while it is pressed.</summary>
    internal Picture[] _imagesChoicePressed = [];
    internal Label[] _labels = [];
    internal Sprite? _spriteBackgroundDefaultChoice;
    internal Sprite? _spriteBackgroundDefaultChoicePressed;
    internal Sprite? _spriteBackgroundSecretSceneChoice;
    internal Sprite? _spriteBackgroundSecretSceneChoicePressed;
    internal Picture? _avatarImageComponent;

    /// <summary>
    /// Show starts it again each time, and Choose ignores clicks until it is over.
    /// </summary>
    private readonly InputDelay _inputDelay = new();
    /// <summary>
    /// The parts of the last expression given to SetTimer. OnTimeIsOver takes the phrase from the
    /// last one, so they must be stored before the timer starts.
    /// </summary>
    private string[] _timerExpressions = [];

    /// <summary>
    /// Setting the first of two empty texts keeps the frame hidden, and the second one shows it.
    /// Changing a text while both are set runs Show again, which also restarts the input delay.
    /// </summary>
    public string? Choice1
    {
        get => _label1.Text;
        set
        {
            _label1.Text = value;
            HandleDisplayState();
        }
    }

    public string? Choice2
    {
        get => _label2.Text;
        set
        {
            _label2.Text = value;
            HandleDisplayState();
        }
    }

    public override void Show()
    {
        // An answer that was pressed when the frame was last shown would otherwise still look
        // filled.
        foreach (var image in _imagesChoicePressed)
            image.Fill = 0;
        UpdateSprites();
        UpdateAvatar();
        base.Show();
        _inputDelay.Begin();
    }

    /// <summary>Shows the frame if both answers have a text, and hides it otherwise.</summary>
    public void HandleDisplayState()
    {
        if (string.IsNullOrEmpty(Choice1) || string.IsNullOrEmpty(Choice2))
            Hide();
        else
            Show();
    }

    /// <summary>
    /// Each assignment already hides the frame through HandleDisplayState. The timer needs its own
    /// call, since that method doesn't touch it.
    /// </summary>
    public void Clear()
    {
        Choice1 = null;
        Choice2 = null;
        HideTimer();
    }

    /// <param name="expression">"timer,SECONDS,PHRASE", with the phrase to go to when the time is over. Null or "" hides the timer.</param>
    public void SetTimer(string? expression)
    {
        if (string.IsNullOrEmpty(expression))
        {
            HideTimer();
            return;
        }
        // For example, "timer,8,120" becomes "timer", "8" and "120": the bar runs for 8 seconds,
        // and then phrase 120 is next. With another first word no timer is started.
        _timerExpressions = expression.Split(',');
        if (_timerExpressions is ["timer", var seconds, ..])
            _timerBarWidget.DisplayTimer(MathAndConversions.FloatParse(seconds), OnTimeIsOver);
    }

    public void EnableChoices(bool bEnable)
    {
        // A running timer could still decide while the buttons are off, so it is stopped, too.
        // Enabling the buttons doesn't bring it back; that takes another call of SetTimer.
        if (!bEnable)
            HideTimer();
        _button1.Interactable = bEnable;
        _button2.Interactable = bEnable;
    }

    /// <param name="sprite">Null if the heroine has no picture.</param>
    public void SetAvatar(Sprite? sprite)
    {
        if (_avatarImageComponent is not { } avatar)
            return;
        avatar.Sprite = sprite;
        // Alpha 0 hides the picture while there is no sprite. UpdateAvatar switches it through
        // Enabled instead, so the two don't overwrite each other.
        avatar.Color = Color.White.WithAlpha(sprite == null ? 0 : 1);
    }

    public void UI_ClickOnChoice1() => Choose(0);

    public void UI_ClickOnChoice2() => Choose(1);

    public void Debug_LaunchTimer()
    {
        float duration = float.Lerp(6, 12, Random.Shared.NextSingle());
        Log.Debug($"Launching a timer : {duration} seconds");
        // The callback only writes to the log, so the story stays where it is.
        _timerBarWidget.DisplayTimer(duration, static () => Log.Debug("Timer finished"));
    }

    protected override void OnFirstFrame() => StartRoutine(nameof(LoadSprites), LoadSprites());

    private void Choose(int answer)
    {
        // A quick tap that was meant for the previous line must not pick an answer that has just
        // appeared.
        if (!_inputDelay.IsOver)
            return;
        UI_MenuButton.CloseStatic();
        HistoireGoogleFU.GetInstance()?.ClickOnChoix(answer);
        HideTimer();
    }

    private void HideTimer()
    {
        _timerBarWidget.StopTimer();
        _timerBarWidget.Hide();
    }

    private void OnTimeIsOver()
    {
        // The phrase must be a whole number, as ClickTimer takes it as an int.
        if (!int.TryParse(_timerExpressions[^1], CultureInfo.InvariantCulture, out int phrase))
            return;
        HideTimer();
        HistoireGoogleFU.GetInstance()?.ClickTimer(phrase);
    }

    private void UpdateSprites()
    {
        // The type comes from the first row of the current screen, and is Normal if there is no
        // row. It is read at each Show, because the same frame serves both kinds of scenes.
        bool isSecret = DialogueController.Instance.TypeScreen == ScreenType.SecretScene;
        _imagesChoice.DisplayAsyncSprite(isSecret ? _spriteBackgroundSecretSceneChoice : _spriteBackgroundDefaultChoice, null, 1, FadeTime);
        _imagesChoicePressed.DisplayAsyncSprite(
            isSecret ? _spriteBackgroundSecretSceneChoicePressed : _spriteBackgroundDefaultChoicePressed, null, 1, FadeTime);
        foreach (var label in _labels)
        {
            label.Color = isSecret ? DialogueController.SecretSceneTextColor : DialogueController.DefaultTextColor;
            label.ForceRefreshComponent(0);
        }
        // Without a universe or its assets the jewel's pictures stay as they are.
        if (Progression.Instance.CurrentUniverse?.Assets is not { } assets)
            return;
        assets.SetAsyncSpriteJewelChoice(_jewel, null);
        assets.SetAsyncSpriteJewelBorder(_jewelBorder, null);
    }

    private void UpdateAvatar()
    {
        // Modes 0 and 1 show the avatar; from 2 on it is hidden.
        if (_avatarImageComponent is { } avatar)
            avatar.Enabled = Accessibility.Instance.AvatarDisplayMode < 2;
    }

    /// <summary>
    /// Waits until a universe is chosen, as the file's path contains its name. The callback only
    /// stores the sprite, so the answers get it the next time UpdateSprites runs.
    /// </summary>
    private async Coroutine LoadSprites()
    {
        await Wait.Frame;
        await Wait.Until(static () => Progression.Instance.CurrentUniverse != null);
        if (Progression.Instance.CurrentUniverse is not { } universe)
            return;
        universe.Assets?.GetAsyncSprite(
            AssetsFilesService.Instance.GetAssetFilePathFormat("universe_choice_background", universe.MachineName),
            sprite => _spriteBackgroundDefaultChoicePressed = sprite);
    }
}
