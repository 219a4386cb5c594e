using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says that the energy is used up, and leads to more.</summary>
internal sealed class UI_OutOfEnergy : VantorUI, IOnly<UI_OutOfEnergy>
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
            IsHeard = true,
        };
        var flame = Look.Image(IconName.Energy, 120, Color.White);
        var breath = new MotionClip("breath", 1.2f) { Scale = { { 0, 0.7f }, { 0.4f, 1.08f }, { 0.8f, 1 } } };
        popup._animator = new MotionPlayer { Clip = breath };
        flame.Components.Add(popup._animator);
        var more = Look.Button("More", popup.UI_ClickOnOk, ButtonKind.Lit).Saying("MORE_ENERGY").With(new PressedBy(Key.Enter));
        var panel = Popup.Panel(null, flame,
            Look.Text("", Look.Question).Saying("PAS_ASSEZ_ENERGIE"),
            Look.Buttons(Look.Button("Later", popup.Hide).Saying("LATER"), more));
        return Popup.Stage(popup, panel, Order.Questions);
    }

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

    public void UI_ClickOnOk()
    {
        _callback?.Invoke();
        Hide();
    }
}
