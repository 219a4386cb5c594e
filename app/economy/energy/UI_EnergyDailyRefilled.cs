using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says that there is new energy for all books.</summary>
internal sealed class UI_EnergyDailyRefilled : VantorUI, IOnly<UI_EnergyDailyRefilled>
{
    internal required MotionPlayer _animation;
    private Action? _callback;

    public static UI_EnergyDailyRefilled? Instance => Services.Find<UI_EnergyDailyRefilled>();

    public static SceneObject Template()
    {
        var flame = Look.Image(IconName.DailyEnergy, 120, Look.Saltlight.Accent);
        var player = new MotionPlayer { Clip = new MotionClip("fill", 1.2f) { Scale = { { 0, 0.7f }, { 0.4f, 1.08f }, { 0.8f, 1 } } } };
        flame.Components.Add(player);
        var popup = new UI_EnergyDailyRefilled { _animation = player, _displayInterfaceBackground = true, IsHeard = true };
        var ok = Look.Button("OK", popup.UI_ClickOnOk, ButtonKind.Lit).Saying("OK").Sized(width: 320).With(new WayOn());
        var panel = Popup.Panel(null, flame, Look.Text("", Look.Question).Saying("AIO_ENERGY_DAILY_REFILL"), Look.Buttons(ok));
        return Popup.Stage(popup, panel, Order.Questions).With(new Tappable(popup.UI_ClickOnBackground));
    }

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

    /// <summary>Only the button closes it.</summary>
    public void UI_ClickOnBackground() { }

    public void UI_ClickOnOk()
    {
        _callback?.Invoke();
        Hide();
    }
}
