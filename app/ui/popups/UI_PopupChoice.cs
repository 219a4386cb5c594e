/*
 * Asks for one of three answers and runs the callback that belongs to it. Display stores the
 * callbacks and texts and lets Ask show the popup; a button then goes through Answer, which closes
 * it before the callback runs. Calling Display while a question is open replaces its callbacks, so
 * the earlier ones are not called.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A question with three buttons: two choices and "Cancel".</summary>
internal sealed class UI_PopupChoice : Popup, ISingleton<UI_PopupChoice>
{
    internal readonly Label _choice1Label = new();
    internal readonly Label _choice2Label = new();
    internal readonly Label _choice3Label = new();
    private CallbackEventHandler? _callbackChoice1;
    private CallbackEventHandler? _callbackChoice2;
    private CallbackEventHandler? _callbackCancel;

    public static UI_PopupChoice? Instance => Services.Find<UI_PopupChoice>();

    public static SceneObject Template()
    {
        var choice = new UI_PopupChoice();
        var first = Theme.Button("Choice1", choice.Choice1, ButtonKind.Primary, words: choice._choice1Label);
        var buttons = Theme.Column("Buttons", Theme.CardGap,
            first,
            Theme.Button("Choice2", choice.Choice2, words: choice._choice2Label),
            Theme.Button("Cancel", choice.Cancel, ButtonKind.Words, words: choice._choice3Label));
        return Build(choice, IconName.Lamp, buttons, first);
    }

    /// <param name="btn3">Null for "Cancel".</param>
    public void Display(CallbackEventHandler? c1, CallbackEventHandler? c2, CallbackEventHandler? c3, string text, string btn1, string btn2, string? btn3)
    {
        (_callbackChoice1, _callbackChoice2, _callbackCancel) = (c1, c2, c3);
        _choice1Label.Text = btn1;
        _choice2Label.Text = btn2;
        // Only null gives the translated word; an empty text is used as it is.
        _choice3Label.Text = btn3 ?? i18n.Translate("CANCEL");
        Ask(text);
    }

    public void Choice1() => Answer(_callbackChoice1);

    public void Choice2() => Answer(_callbackChoice2);

    public void Cancel() => Answer(_callbackCancel);

    /// <summary>
    /// Leaving by the back key runs the third callback, so the caller hears of that too.
    /// </summary>
    protected override void Dismiss() => Cancel();
}
