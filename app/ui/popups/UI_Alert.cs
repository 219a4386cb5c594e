using Corvelle.Engine;

namespace Corvelle;

/// <summary>One message and an OK button. While it is open, or while its scene is being replaced, further alerts are dropped.</summary>
internal sealed class UI_Alert : Popup, ISingleton<UI_Alert>
{
    internal readonly Label _okLabel = new();
    internal CallbackEventHandler? callback;

    public static UI_Alert? Instance => Services.Find<UI_Alert>();

    public static SceneObject Template()
    {
        var alert = new UI_Alert();
        var ok = Theme.Button("OK", alert.Yes, ButtonKind.Primary, words: alert._okLabel).Sized(width: 320);
        return Build(alert, IconName.Lamp, Theme.Buttons(ok), ok);
    }

    /// <summary>Without an alert in the scene the callback runs at once.</summary>
    public static void StaticDisplay(CallbackEventHandler? callback, string confirmText)
    {
        if (Instance is { } alert)
        {
            alert.Display(callback, confirmText);
            return;
        }
        Log.Error("Trying to display UI_Alert but instance = null");
        callback?.Invoke();
    }

    /// <summary>Shows a message as soon as no other one is open, and waits until the reader has closed it.</summary>
    public static async Coroutine Say(string confirmText)
    {
        bool isRead = false;
        await Wait.Until(ReadyForMessage.AfterMessage);
        StaticDisplay(() => isRead = true, confirmText);
        await Wait.Until(() => isRead);
    }

    public void Display(CallbackEventHandler? callback, string confirmText)
    {
        if (IsShown || SceneService.Instance.IsLeaving)
            return;
        this.callback = callback;
        _okLabel.Text = i18n.Translate("OK");
        Ask(confirmText);
    }

    public void Yes()
    {
        RemoveFromHistory();
        Hide();
        callback?.Invoke();
    }

    protected override void Dismiss() => Yes();
}
