using Corvelle.Engine;

namespace Corvelle;

/// <summary>Popup that explains why to sign in. Its button is selected when it opens, and the menu button when it closes.</summary>
internal sealed class UI_FBConnect : VantorUI, ISingleton<UI_FBConnect>
{
    private SceneObject _signIn = null!;

    public static UI_FBConnect? Instance => Services.Find<UI_FBConnect>();

    public static SceneObject Template()
    {
        var screen = new UI_FBConnect { _displayInterfaceBackground = true, _registerBackButtonOnShowHide = true, PlaysSounds = true };
        screen._signIn = ConnectFacebookButton.Template(isLinker: true);
        var panel = Popup.Panel(IconName.Account,
            Theme.Text("", Theme.Question).Localized("EXPLI_CONNECTION"), screen._signIn,
            Theme.Button("Close", screen.Hide, ButtonKind.Words).Localized("CLOSE"));
        return Popup.Stage(screen, panel, ZOrder.Popups);
    }

    public override void Show()
    {
        base.Show();
        Selection.Current = _signIn;
    }

    public override void Hide()
    {
        base.Hide();
        Selection.Current = UI_MenuButton.Instance?.Owner;
    }
}
