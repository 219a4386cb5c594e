/*
 * Hands each call straight on to one of four subframes and keeps no text itself. No call touches
 * more than one subframe, so a caller that moves to another line has to replace or clear the
 * speaker, text, choices and input one by one.
 */
namespace Corvelle;

/// <summary>Shows lines on screens that have no story player.</summary>
internal sealed class UI_DialogueWrapper : VantorUI
{
    /// <summary>
    /// Whoever creates the wrapper must set all four, as no method checks for null.
    /// </summary>
    internal required UI_DialogueSubframe _speakerUI;
    internal required UI_DialogueSubframe _mainDialogue;
    internal required UI_DialogueSubframeChoice _choiceDialogue;
    internal required UI_DialogueSubframeInput _inputUI;

    public void SetSpeakerText(string? text) => _speakerUI.Text = text;

    public void SetMainDialogueText(string? text) => _mainDialogue.Text = text;

    public void SetChoice1Text(string? text) => _choiceDialogue.Choice1 = text;

    public void SetChoice2Text(string? text) => _choiceDialogue.Choice2 = text;

    public void SetChoicesClear() => _choiceDialogue.Clear();

    public void ShowInputDialogue(string defaultValue)
    {
        _inputUI.Show();
        _inputUI.Suggest(defaultValue);
    }

    public void HideInputDialogue() => _inputUI.Hide();

    public void SetInputDialogueClear() => _inputUI.Clear();

    public string? GetInputDialogueText() => _inputUI.TextInput;
}
