/*
 * Builds a popup with an animated flame and an OK button, and reports the confirmation through a
 * callback. Show(callback) stores the callback and calls the parameterless Show, which starts the
 * flame; Hide stops it. OK invokes the callback first and closes the popup afterwards.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells the reader that the daily energy of all books is full again.</summary>
internal sealed class UI_EnergyDailyRefilled : VantorUI, ISingleton<UI_EnergyDailyRefilled>
{
    internal required MotionPlayer _animation;
    private Action? _callback;

    public static UI_EnergyDailyRefilled? Instance => Services.Find<UI_EnergyDailyRefilled>();

    public static SceneObject Template()
    {
        var flame = Theme.Image(IconName.DailyEnergy, 120, Theme.Saltlight.Accent);
        // The flame grows from 0.7 past its full size to 1.08, then settles at 1.
        var player = new MotionPlayer { Clip = new MotionClip("fill", 1.2f) { Scale = { { 0, 0.7f }, { 0.4f, 1.08f }, { 0.8f, 1 } } } };
        flame.Components.Add(player);
        var popup = new UI_EnergyDailyRefilled { _animation = player, _displayInterfaceBackground = true, PlaysSounds = true };
        var ok = Theme.Button("OK", popup.UI_ClickOnOk, ButtonKind.Primary).Localized("OK").Sized(width: 320).With(new ContinueKeys());
        var panel = Popup.Panel(null, flame, Theme.Text("", Theme.Question).Localized("AIO_ENERGY_DAILY_REFILL"), Theme.Buttons(ok));
        return Popup.Stage(popup, panel, ZOrder.Questions).With(new Tappable(popup.UI_ClickOnBackground));
    }

    /// <summary>
    /// Replaces the callback of an earlier showing, even with null, in which case OK only closes
    /// the popup.
    /// </summary>
    public void Show(Action? callback)
    {
        _callback = callback;
        Show();
    }

    public override void Show()
    {
        base.Show();
        _animation.Play();
    }

    public override void Hide()
    {
        base.Hide();
        _animation.Stop();
    }

    /// <summary>Does nothing, because only the button closes the popup.</summary>
    public void UI_ClickOnBackground() { }

    public void UI_ClickOnOk()
    {
        _callback?.Invoke();
        Hide();
    }
}
