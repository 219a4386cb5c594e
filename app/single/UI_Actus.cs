using Corvelle.Engine;

namespace Corvelle;

/// <summary>News from the game server.</summary>
internal sealed class UI_Actus : Popup, IOnly<UI_Actus>
{
    public static UI_Actus? Instance => Services.Find<UI_Actus>();

    public string Text
    {
        get => _mainTextLabel.Text;
        set => _mainTextLabel.Text = value;
    }

    public static SceneObject Template()
    {
        var news = new UI_Actus();
        var close = Look.Button("Close", news.Dismiss, ButtonKind.Lit).Saying("OK").Sized(width: 320);
        return Build(news, IconName.Lamp, Look.Buttons(close), close);
    }

    public override void Show()
    {
        if (!IsShown)
            Remember();
        base.Show();
    }

    protected override void Dismiss() => Answer(null);
}
