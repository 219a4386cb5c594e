/*
 * Shows a text from the server in a popup with a single OK button, which dismisses it with the
 * answer null; the text can be replaced through a property at any time.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>News from the game server.</summary>
internal sealed class UI_Actus : Popup, ISingleton<UI_Actus>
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
        var close = Theme.Button("Close", news.Dismiss, ButtonKind.Primary).Localized("OK").Sized(width: 320);
        return Build(news, IconName.Lamp, Theme.Buttons(close), close);
    }

    public override void Show()
    {
        // Tested before the base call, so that a repeated Show of the open popup adds no second
        // entry to the history.
        if (!IsShown)
            AddToHistory();
        base.Show();
    }

    protected override void Dismiss() => Answer(null);
}
