/*
 * Keeps the text of a sign-in button, and the visibility of the achievements button beside it, in
 * step with the sign-in state that MyGPGS reports. Template builds both buttons and attaches the
 * component to their row. A click runs Toggle, which only requests the change; OnFrame compares
 * the reported state with the one last drawn and calls Refresh when they differ.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button that signs in to and out of the game service, with a second one that opens the list of achievements.</summary>
internal sealed class MyGPGSBtn : VantorComponent
{
    internal SceneObject? listBtn;
    internal Label? _textLabel;
    private bool _authenticated;

    public static MyGPGSBtn? Instance => Services.Find<MyGPGSBtn>();

    public static SceneObject Template()
    {
        var button = new MyGPGSBtn { _textLabel = new() };
        button.listBtn = Theme.Button("Achievements", button.ShowAchievementsList).Localized("ACHIEVEMENTS");
        return Theme.Row(nameof(MyGPGSBtn), Theme.CardGap, Theme.Button("SignIn", button.Toggle, words: button._textLabel), button.listBtn).With(button);
    }

    public static MyGPGSBtn? GetInstance() => Instance;

    public void Toggle()
    {
        if (MyGPGS.Instance.IsAuth)
        {
            MyGPGS.Instance.SignOut();
            listBtn?.Active = false;
        }
        else
            MyGPGS.Instance.SignIn(() => listBtn?.Active = true);
    }

    public void ShowAchievementsList() => MyGPGS.Instance.ShowAchievements();

    protected override void OnFirstFrame()
    {
        Services.Set(this);
        _textLabel ??= Owner.Find("Text")?.Get<Label>();
        Owner.Active = true;
        Log.Debug($"START GPGS authenticated? {MyGPGS.Instance.IsAuth}");
        // Needed for a signed-out reader: _authenticated starts as false, so OnFrame would see no
        // difference and leave the label without its "CONNECT" text.
        Refresh();
    }

    protected override void OnFrame()
    {
        if (_authenticated != MyGPGS.Instance.IsAuth)
            Refresh();
    }

    protected override void OnLocalizeEventHandler() => Refresh();

    private void Refresh()
    {
        _authenticated = MyGPGS.Instance.IsAuth;
        _textLabel?.Text = i18n.Translate(_authenticated ? "DISCONNECT" : "CONNECT");
        listBtn?.Active = _authenticated;
    }
}
