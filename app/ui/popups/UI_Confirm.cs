using Corvelle.Engine;

namespace Corvelle;

/// <summary>A question with yes and no. A second question takes the place of the first.</summary>
internal sealed class UI_Confirm : Popup, ISingleton<UI_Confirm>
{
    internal readonly Label _yesLabel = new();
    internal readonly Label _noLabel = new();
    private CallbackEventHandler? _callbackYes;
    private CallbackEventHandler? _callbackNo;

    public static UI_Confirm? Instance => Services.Find<UI_Confirm>();

    public static SceneObject Template()
    {
        var confirm = new UI_Confirm();
        var yes = Theme.Button("Yes", confirm.Yes, ButtonKind.Primary, words: confirm._yesLabel);
        return Build(confirm, IconName.Lamp, Theme.Buttons(Theme.Button("No", confirm.No, words: confirm._noLabel), yes), yes);
    }

    /// <summary>The popup still exists and can be shown.</summary>
    public bool IsReady() => Alive(_mainTextLabel.Owner);

    public void Display(CallbackEventHandler? callbackYes, string confirmText) => Display(callbackYes, null, confirmText);

    public void Display(CallbackEventHandler? callbackYes, CallbackEventHandler? callbackNo, string confirmText) =>
        Display(callbackYes, callbackNo, confirmText, i18n.Translate("OUI"), i18n.Translate("NON"));

    public void Display(CallbackEventHandler? callbackYes, CallbackEventHandler? callbackNo, string confirmText, string btn1, string btn2)
    {
        (_callbackYes, _callbackNo) = (callbackYes, callbackNo);
        _yesLabel.Text = btn1;
        _noLabel.Text = btn2;
        Ask(confirmText);
    }

    /// <summary>Asks a question and waits for the answer; null if it was closed without one, or if the scene doesn't have this popup.</summary>
    public static async Coroutine<bool?> GetAnswer(string confirmText, string btn1, string btn2)
    {
        bool? answer = null;
        Instance?.Display(() => answer = true, () => answer = false, confirmText, btn1, btn2);
        await Wait.Until(() => answer != null || Instance is not { IsShown: true });
        return answer;
    }

    public void Yes() => Answer(_callbackYes);

    public void No() => Answer(_callbackNo);

    protected override void Dismiss() => No();
}
