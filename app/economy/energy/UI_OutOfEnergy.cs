/*
 * Builds a popup with two buttons: More runs the stored callback and closes, Later closes without
 * running it. What More leads to is decided by the caller, who passes the action to
 * Show(callback). The parameterless Show then displays the popup and plays the clip of the flame.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells the reader that her energy is used up, with a button that opens the shop.</summary>
internal sealed class UI_OutOfEnergy : VantorUI, ISingleton<UI_OutOfEnergy>
{
    internal MotionPlayer? _animator;
    private Action? _callback;

    public static UI_OutOfEnergy? Instance => Services.Find<UI_OutOfEnergy>();

    public static SceneObject Template()
    {
        var popup = new UI_OutOfEnergy
        {
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            PlaysSounds = true,
        };
        var flame = Theme.Image(IconName.Energy, 120, Color.White);
        var breath = new MotionClip("breath", 1.2f) { Scale = { { 0, 0.7f }, { 0.4f, 1.08f }, { 0.8f, 1 } } };
        popup._animator = new MotionPlayer { Clip = breath };
        flame.Components.Add(popup._animator);
        var more = Theme.Button("More", popup.UI_ClickOnOk, ButtonKind.Primary).Localized("MORE_ENERGY").With(new PressedBy(Key.Enter));
        var panel = Popup.Panel(null, flame,
            Theme.Text("", Theme.Question).Localized("PAS_ASSEZ_ENERGIE"),
            Theme.Buttons(Theme.Button("Later", popup.Hide).Localized("LATER"), more));
        return Popup.Stage(popup, panel, ZOrder.Questions);
    }

    /// <summary>
    /// The callback is stored before the popup appears, so a press on More finds the one meant for
    /// this showing.
    /// </summary>
    public void Show(Action? callback)
    {
        _callback = callback;
        Show();
    }

    public override void Show()
    {
        base.Show();
        _animator?.Play();
    }

    /// <summary>
    /// The callback runs while the popup is still shown; a null callback leaves only the closing.
    /// </summary>
    public void UI_ClickOnOk()
    {
        _callback?.Invoke();
        Hide();
    }
}
