/*
 * Offers one button that signs in or out, and a second one for achievements that is visible while
 * signed in. Toggle only makes the request to MyGPGS; OnFrame compares the sign-in state with the
 * one last displayed and calls Refresh when they differ. Thus a sign-in that completes later, or
 * is changed elsewhere, also reaches the buttons.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Signs the reader in to the system's game network, or out of it. While she is signed in, there is a button for the achievements.</summary>
internal sealed class ConnectGPGSButton : VantorUI
{
    internal string _connexionLocKey = "CONNECT";
    internal string _disconnexionLocKey = "DISCONNECT";
    internal readonly Label _label = new();
    internal readonly VantorUI _achievementButton = new();
    /// <summary>
    /// The state that the buttons currently display, not the source of truth, which is MyGPGS.
    /// </summary>
    private bool _authenticated;

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var connect = new ConnectGPGSButton();
        var achievements = Theme.Button("Achievements", ShowAchievementsList).Localized("ACHIEVEMENTS").With(connect._achievementButton);
        return Theme.Row(nameof(ConnectGPGSButton), Theme.CardGap, Theme.Button("Connect", Toggle, words: connect._label), achievements).With(connect);
    }

    public static void Toggle()
    {
        if (MyGPGS.Instance.IsAuth)
            MyGPGS.Instance.SignOut();
        else
            MyGPGS.Instance.SignIn(null);
    }

    public static void ShowAchievementsList() => MyGPGS.Instance.ShowAchievements();

    /// <summary>
    /// Needed even when signed out: _authenticated starts as false, so OnFrame would see no
    /// difference and the label would not be set from there.
    /// </summary>
    protected override void OnFirstFrame() => Refresh();

    protected override void OnFrame()
    {
        if (MyGPGS.Instance.IsAuth != _authenticated)
            Refresh();
    }

    protected override void OnLocalizeEventHandler() =>
        _label.Text = i18n.Translate(MyGPGS.Instance.IsAuth ? _disconnexionLocKey : _connexionLocKey);

    private void Refresh()
    {
        // Stored first, so that OnFrame doesn't call Refresh again in the next frame for the same
        // change.
        _authenticated = MyGPGS.Instance.IsAuth;
        OnLocalizeEventHandler();
        if (_authenticated)
            _achievementButton.Show();
        else
            _achievementButton.Hide();
    }
}
