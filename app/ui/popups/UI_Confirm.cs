using Corvelle.Engine;

namespace Corvelle;

/// <summary>A question with yes and no. A second question takes the place of the first.</summary>
internal sealed class UI_Confirm : Popup, ISingleton<UI_Confirm>
{
    internal readonly Label _yesLabel = new();
    internal readonly Label _noLabel = new();
    private SceneObject _yesButton = null!;
    private SceneObject _noButton = null!;
    private CallbackEventHandler? _callbackYes;
    private CallbackEventHandler? _callbackNo;

    private bool? _safeAnswer;

    public static UI_Confirm? Instance => Services.Find<UI_Confirm>();

    public static SceneObject Template()
    {
        var confirm = new UI_Confirm();
        confirm._yesButton = Theme.Button("Yes", confirm.Yes, ButtonKind.Primary, words: confirm._yesLabel);
        confirm._noButton = Theme.Button("No", confirm.No, words: confirm._noLabel);
        return Build(confirm, IconName.Lamp, Theme.Buttons(confirm._noButton, confirm._yesButton), confirm._yesButton);
    }

    /// <summary>The popup still exists and can be shown.</summary>
    public bool IsReady() => Alive(_mainTextLabel.Owner);

    public void Display(CallbackEventHandler? callbackYes, string confirmText) => Display(callbackYes, null, confirmText);

    public void Display(CallbackEventHandler? callbackYes, CallbackEventHandler? callbackNo, string confirmText) =>
        Display(callbackYes, callbackNo, confirmText, i18n.Translate("OUI"), i18n.Translate("NON"));

    /// <param name="safeAnswer">
    /// Set this if the other answer loses something for good: then both Enter and Escape give the safe one.
    /// If it is null, Enter means yes and Escape means no.
    /// </param>
    public void Display(
        CallbackEventHandler? callbackYes, CallbackEventHandler? callbackNo, string confirmText, string btn1, string btn2, bool? safeAnswer = null)
    {
        _mainButton = safeAnswer == false ? _noButton : _yesButton;
        if (Selection.Current == _yesButton || Selection.Current == _noButton)
            Selection.Current = _mainButton;     // an answer to the previous question was selected
        (_callbackYes, _callbackNo, _safeAnswer) = (callbackYes, callbackNo, safeAnswer);
        _yesLabel.Text = btn1;
        _noLabel.Text = btn2;
        Ask(confirmText);
    }

    /// <summary>Asks a question and waits for the answer; null if it was closed without one, or if the scene doesn't have this popup.</summary>
    /// <param name="safeAnswer">As for <see cref="Display(CallbackEventHandler?, CallbackEventHandler?, string, string, string, bool?)"/>.</param>
    public static async Coroutine<bool?> GetAnswer(string confirmText, string btn1, string btn2, bool? safeAnswer = null)
    {
        bool? answer = null;
        Instance?.Display(() => answer = true, () => answer = false, confirmText, btn1, btn2, safeAnswer);
        await Wait.Until(() => answer != null || Instance is not { IsShown: true });
        return answer;
    }

    public void Yes() => Answer(_callbackYes);

    public void No() => Answer(_callbackNo);

    protected override void Dismiss()
    {
        if (_safeAnswer == true)
            Yes();
        else
            No();
    }
}
