/*
 * Asks a question and runs the caller's action on yes: Display keeps the action and shows the
 * popup, and Yes runs it.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A question with yes and no.</summary>
internal sealed class UI_Confirm : VantorUI
{
    private Action? _callbackYes;

    public static UI_Confirm? Instance => Services.Find<UI_Confirm>();

    public void Display(Action? callbackYes, string confirmText)
    {
        _callbackYes = callbackYes;
        LogManager.Instance.Log(nameof(UI_Confirm), LogLevel.DEBUG, "Display Confirm popup", confirmText);
        Show();
    }

    public void Yes()
    {
        // Comes before the action, so that a question which the action displays isn't hidden
        // again.
        Hide();
        _callbackYes?.Invoke();
    }

    protected override void OnFirstFrame() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
