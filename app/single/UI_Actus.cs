using Corvelle.Engine;

namespace Corvelle;

/// <summary>News from the game server.</summary>
internal sealed class UI_Actus : VantorUI
{
    private const float Width = 1080;

    internal readonly Label _label = new() { Style = Look.Question };

    public static UI_Actus? Instance => Services.Find<UI_Actus>();

    public string Text
    {
        get => _label.Text;
        set => _label.Text = value;
    }

    public static SceneObject Template()
    {
        var news = new UI_Actus
        {
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _soundOnShow = InterfaceSounds.Open,
            _soundOnHide = InterfaceSounds.Close,
        };
        var close = Look.Button("Close", news.Hide, ButtonKind.Lit).Saying("OK").Sized(width: 320);
        return Popup.Stage(news, Popup.Panel(IconName.Lamp, Look.Words(news._label, "News"), Look.Buttons(close)).Sized(width: Width), Order.Popups);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
