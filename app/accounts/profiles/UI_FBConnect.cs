using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says what signing in is good for. The keys find its button at once, and the menu afterwards.</summary>
internal sealed class UI_FBConnect : VantorUI, IOnly<UI_FBConnect>
{
    private SceneObject _signIn = null!;

    public static UI_FBConnect? Instance => Services.Find<UI_FBConnect>();

    public static SceneObject Template()
    {
        var screen = new UI_FBConnect { _displayInterfaceBackground = true, _registerBackButtonOnShowHide = true, IsHeard = true };
        screen._signIn = ConnectFacebookButton.Template(isLinker: true);
        var panel = Popup.Panel(IconName.Account,
            Look.Text("", Look.Question).Saying("EXPLI_CONNECTION"), screen._signIn, Look.Button("Close", screen.Hide, ButtonKind.Words).Saying("CLOSE"));
        return Popup.Stage(screen, panel, Order.Popups);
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
