/*
 * Takes the current line from DialogueController and spreads it over a name card, a text panel, a
 * pair of answers and an input field. UpdateUI is the entry: it chooses by dialogue type what is
 * filled and what is cleared, and hands ordinary lines to a coroutine that types them. That
 * coroutine, the clicks and StopTyping share _typeWriterEnabled, while _rawMainText holds the text
 * to type. StopTyping has to run before other code sets or hides the text, or the coroutine would
 * write over it.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The text part of the reading screen: the line, its speaker, the answers and the field for a name.</summary>
internal sealed partial class UI_Dialogue : VantorUI, ISingleton<UI_Dialogue>
{
    /// <summary>
    /// Pause per pass of the typing loop, not per letter: a pass may reveal no letter or several.
    /// </summary>
    private const double SecondsBetweenLetters = 0.02;

    internal required UI_DialogueSubframeNameCard _speakerUI;
    internal required UI_DialogueSubframe _mainDialogue;
    internal required UI_DialogueSubframeChoice _choiceDialogue;
    internal required UI_DialogueSubframeInput _inputUI;

    /// <summary>The arrow that is shown when the line is complete.</summary>
    internal VantorUI? _nextUI;
    internal TweenUICollection? _vignetteCanvasTweener;

    /// <summary>Decoration that is shown in secret scenes only.</summary>
    internal SceneObject? _secretSceneDetails;
    private readonly RevealedText _revealed = new();
    private readonly InputDelay _inputDelay = new(0.4);
    private float _typeWriterCharsPerSecond = 20;
    private string _rawMainText = "";
    /// <summary>
    /// Both state and signal: clearing it makes the typing loop end, after which the coroutine
    /// shows the whole line.
    /// </summary>
    private bool _typeWriterEnabled;

    public static UI_Dialogue? Instance => Services.Find<UI_Dialogue>();

    public bool TypeWriterInProgress => _typeWriterEnabled;

    private static bool IsSecret => DialogueController.Instance.TypeScreen == ScreenType.SecretScene;

    /// <summary>The whole text is visible, and neither an answer nor a name is asked for.</summary>
    public bool IsLineWhole => _mainDialogue.IsShown && !_typeWriterEnabled && !_choiceDialogue.IsShown && !_inputUI.IsShown;

    /// <summary>Shows the current line.</summary>
    public void UpdateUI()
    {
        _inputDelay.Begin();
        var line = DialogueController.Instance;
        bool isAsked = line.TypeDialogue == DialogueController.DialogueType.Input && line.GetMainPhrase() == "";
        if (!isAsked)                            // otherwise the previous line stays, as it contains the question
        {
            SetSpeakerText(line.GetSpeakingCharacterName());
            _rawMainText = line.GetMainPhrase();
        }
        // The speaker and _rawMainText are already replaced here, but the panels below are not
        // touched.
        if (line.GetPhrases() is not { Count: > 0 } phrases)
        {
            Log.Error("no phrases");
            return;
        }
        UpdateVignettingState();
        UpdateHierarchyBasedOnScreenType();
        switch (line.TypeDialogue)
        {
            // The pattern matches exactly two phrases, one for each answer.
            case DialogueController.DialogueType.Choice when phrases is [var first, var second]:
                ShowChoice(line, first, second);
                break;
            case DialogueController.DialogueType.Choice:
                break;
            case DialogueController.DialogueType.Input:
                StopTyping();
                SetChoicesClear();
                _nextUI?.Hide();
                // A panel that is still open from the question keeps its look; only a hidden one
                // has to be styled.
                if (!_mainDialogue.IsShown)
                    UpdateMainDialogueUI();
                // An empty text would hide the panel on which the field lies, so a blank keeps it
                // open.
                SetMainDialogueText(_rawMainText == "" ? " " : _rawMainText);
                // The dollar signs are only markers: "$hero$" looks up the name stored under
                // "hero".
                ShowInputDialogue(GetTypedName(line.HistoireDB.GetFirstRow()!._VAR.Replace("$", "")));
                break;
            default:
                SetInputDialogueClear();
                HideInputDialogue();
                SetChoicesClear();
                StartRoutine(nameof(StartTypeWriterEffectOnMainText), StartTypeWriterEffectOnMainText());
                break;
        }
    }

    /// <summary>Completes the line that is being typed, or goes on to the next one.</summary>
    public void UI_ClickOnDialogue()
    {
        UI_MenuButton.CloseStatic();             // the next line waits as long as anything lies over the story
        if (_inputUI.IsShown)
            return;                              // the field's own button leads on
        // The first click only ends the typing loop; with the line complete, a click moves the
        // story on.
        if (_typeWriterEnabled)
            _typeWriterEnabled = false;
        else
            HistoireGoogleFU.GetInstance()?.ClickOnPnjTexte();
    }

    /// <summary>Ignores the second click of a double click, which would skip the line that the first one has brought.</summary>
    private void Tap()
    {
        // A tap during typing works at once, as it only completes the line. Going on has to wait
        // for the delay that UpdateUI restarted.
        if (_typeWriterEnabled || _inputDelay.IsOver)
            UI_ClickOnDialogue();
    }

    /// <summary>Removes the current line before the next one is shown.</summary>
    public void Clear()
    {
        // Clearing the flag alone would not do: the coroutine would still run its last steps and
        // bring the text back.
        StopTyping();
        SetSpeakerText(null);
        SetMainDialogueText(null);
        SetChoicesClear();
        HideInputDialogue();
    }

    public void EnableChoices(bool bEnable) => _choiceDialogue.EnableChoices(bEnable);

    /// <summary>
    /// Reading changes the field: the getter trims the name and writes it back.
    /// </summary>
    public string? GetInputDialogueText() => _inputUI.TextInput;

    public void SetInputDialogueClear() => _inputUI.Clear();

    public void ShowInputDialogue(string defaultValue)
    {
        // Show selects the field and removes an old error mark; Suggest then selects the name in
        // it.
        _inputUI.Show();
        _inputUI.Suggest(defaultValue);
    }

    public void HideInputDialogue() => _inputUI.Hide();

    /// <summary>Call when a menu over the story has closed. If the reader was typing a name, she can continue.</summary>
    public void ContinueTyping()
    {
        if (_inputUI is { IsShown: true, _inputPro: { } field })
            Selection.Current = field.Owner;
    }

    /// <summary>
    /// Null or an empty name hides the card. A new name appears after a short pause, the same name
    /// at once.
    /// </summary>
    public void SetSpeakerText(string? text) => _speakerUI.Text = text;

    public void SetMainDialogueText(string? text) => _mainDialogue.Text = text;

    public void SetChoice1Text(string? text) => _choiceDialogue.Choice1 = text;

    public void SetChoice2Text(string? text) => _choiceDialogue.Choice2 = text;

    public void SetChoiceTimerExpression(string? text) => _choiceDialogue.SetTimer(text);

    public void SetChoicesClear()
    {
        _choiceDialogue.Clear();
        _choiceDialogue.SetTimer(null);
    }

    public void UpdateMainDialogueUI() => _mainDialogue.UpdateUI();

    protected override void OnCreate()
    {
        base.OnCreate();
        OnAccessibilityChangeEventHandler();
    }

    protected override void OnFirstFrame()
    {
        // The event reports later changes only, so the handler is also called once for the present
        // heroine.
        Progression.Instance.OnMainCharacterChange += OnMainCharacterChange;
        WhenDestroyed(() => Progression.Instance.OnMainCharacterChange -= OnMainCharacterChange);
        OnMainCharacterChange();
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        var choices = Accessibility.Instance;
        var speeds = choices.GetIntList("typewriter_speeds");
        // With speeds 10, 20, 40, mode 1 gives 20; mode -1 or 3 is outside the list and takes the
        // single default.
        int speed = choices.TypeWriterSpeedMode is >= 0 and var mode && mode < speeds.Count ? speeds[mode] : choices.GetInt("typewriter_speed");
        // Below 1 the former speed stays. At zero the typing loop would never reach the end of the
        // text by itself.
        if (speed >= 1)
            _typeWriterCharsPerSecond = speed;
    }

    private static string GetTypedName(string token) => SavesManager.Instance.GetCurrentActiveProfile()?.GetTypedName(token) ?? "";

    private void ShowChoice(DialogueController line, string first, string second)
    {
        StopTyping();
        EnableChoices(true);
        SetInputDialogueClear();
        HideInputDialogue();
        SetMainDialogueText(null);
        // Rows and phrases are paired by position: row 0 belongs to the first answer.
        var rows = line.HistoireDB.Rows;
        SetChoice1Text(InfluenceOf(rows.GetAt(0).Value) + first);
        SetChoice2Text(InfluenceOf(rows.GetAt(1).Value) + second);
        SetChoiceTimerExpression(line.GetMainType());
    }

    /// <summary>In test builds, what an answer adds to the score for the secret scene.</summary>
    private static string InfluenceOf(HistoireDBRow row)
    {
        if (row._INFLUENCE == 0 || ConfigSettings.Settings is not { testBuild: true, debugToolsOnTest: true })
            return "";
        // An influence of -2 puts "(-2) " in the loss colour before the answer, 3 puts "(3) " in
        // the gain colour.
        return $"<color={(row._INFLUENCE < 0 ? Theme.Loss : Theme.Gain)}>({row._INFLUENCE})</color> ";
    }

    /// <summary>
    /// Leaves the text as far as it was typed, so the caller has to replace or hide it.
    /// </summary>
    private void StopTyping()
    {
        StopRoutine(nameof(StartTypeWriterEffectOnMainText));
        _typeWriterEnabled = false;
    }

    private async Coroutine StartTypeWriterEffectOnMainText()
    {
        _revealed.Begin(_rawMainText);
        _typeWriterEnabled = true;
        // A blank opens the panel without showing a letter; an empty string would hide it.
        SetMainDialogueText(" ");
        UpdateMainDialogueUI();
        _nextUI?.Hide();
        float elapsed = Host.FrameLength;
        // At 20 characters per second, a text of 40 ends once elapsed exceeds 2. The length
        // includes tags.
        while (_typeWriterEnabled && elapsed * _typeWriterCharsPerSecond <= _rawMainText.Length)
        {
            int letters = (int)(elapsed * _typeWriterCharsPerSecond);
            if (_revealed.Length < letters)
            {
                SetMainDialogueText(_revealed.RevealTo(letters));
                // If 5 letters were due but a tag took the text to 12, elapsed becomes 0.6 at
                // speed 20. Otherwise typing would stall until the time caught up.
                elapsed = _revealed.Length / _typeWriterCharsPerSecond;  // tags are revealed at once
            }
            await Wait.Seconds(SecondsBetweenLetters);
            await Wait.Until(ReadyForMessage.OverStory);
            // Adds one frame per pass, however long the waits took, so the text doesn't leap ahead
            // after a menu closes.
            elapsed += Host.FrameLength / 0.9f;
        }
        _nextUI?.Show();
        // Reached at the natural end and after a click alike. An empty line hides the panel here.
        SetMainDialogueText(_rawMainText);
        _typeWriterEnabled = false;
    }

    private void UpdateHierarchyBasedOnScreenType() => _secretSceneDetails?.Active = IsSecret;

    private void UpdateVignettingState()
    {
        if (_vignetteCanvasTweener is not { } vignette)
            return;
        // The last direction played serves as the state, so the vignette moves only when the scene
        // type changes, not on each line.
        bool isShown = vignette.LastPlayMode == TweenUICollection.PlayMode.Forward;
        if (IsSecret && !isShown)
            vignette.PlayForward();
        else if (!IsSecret && isShown)
            vignette.PlayReverse();
    }

    private void OnMainCharacterChange() => StartRoutine(nameof(LoadAvatar), LoadAvatar());

    private async Coroutine LoadAvatar()
    {
        await Wait.Frame;
        if (Progression.Instance is not { CurrentBook: not null, MainCharacter: { } heroine })
            return;
        // Removes the old picture first, so it isn't seen during loading and doesn't remain if the
        // new heroine has none.
        SetAvatar(null);
        if (heroine.AvatarSpritePath is { } path)
            SetAvatar(await TextureContentHandler.GetResource(path, ConfigSettings.Settings.appName));
    }

    private void SetAvatar(Sprite? sprite)
    {
        _mainDialogue.SetAvatar(sprite);
        _choiceDialogue.SetAvatar(sprite);
    }
}
