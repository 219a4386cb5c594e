/*
 * Keeps a settings row in step with the sign-in state of GameNetworkManager. Clicks only ask the
 * manager to sign in or out and leave the row as it is. OnFrame compares the manager's state with
 * the copy in _authenticated and calls Refresh when they differ, so a sign-in that ends later, or
 * was started elsewhere, still reaches the row.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row of the settings that signs in to the system's game network, or out of it, and opens the achievements there.</summary>
internal sealed class ConnectGameNetworkButton : AIOSettingsSubPageButton
{
    internal string _connexionLocKey = "CONNECT";
    internal string _disconnexionLocKey = "DISCONNECT";
    internal string _googlePlayConnectLocKey = "SETTINGS_GPG_TITLE";

    internal readonly Label _connectButtonLabel = new();
    private SceneObject _achievementButton = null!;
    private bool _authenticated;

    private static GameNetworkManager Network => GameNetworkManager.Instance;

    public static SceneObject Template() => new ConnectGameNetworkButton().Build();

    public static void Toggle()
    {
        if (Network.IsLoggedIn)
            Network.SignOut();
        else
            Network.SignIn();
    }

    public static void ShowAchievementsList() => Network.ShowAchievements();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Refresh();
    }

    protected override void OnFrame()
    {
        if (Network.IsLoggedIn != _authenticated)
            Refresh();
    }

    protected override void OnLocalizeEventHandler()
    {
        _titleLabel.Text = i18n.Translate(_googlePlayConnectLocKey);
        _connectButtonLabel.Text = i18n.Translate(Network.IsLoggedIn ? _disconnexionLocKey : _connexionLocKey);
    }

    /// <summary>
    /// Stores the state first, so that OnFrame doesn't call this again until the next change. The
    /// words and the achievements button then follow from that state, and the page above, if there
    /// is one, updates its backgrounds.
    /// </summary>
    private void Refresh()
    {
        _authenticated = Network.IsLoggedIn;
        OnLocalizeEventHandler();
        _achievementButton.Active = _authenticated;
        Owner.GetAbove<AIOSettingsSubPage>()?.UpdateButtonsBackground();
    }

    private SceneObject Build()
    {
        // A click on the row itself doesn't sign out: it opens the achievements when signed in.
        // Signing out is left to the smaller button, through Toggle.
        _onClick = static () =>
        {
            if (Network.IsLoggedIn)
                ShowAchievementsList();
            else
                Network.SignIn();
        };
        _icon.Name = IconName.Cup;
        _achievementButton = Theme.IconButton("Achievements", IconName.Right, ShowAchievementsList, ButtonKind.Words, Theme.SmallHeight);
        var buttons = Theme.Row("Buttons", 0, Theme.Button("Connect", Toggle, ButtonKind.Words, words: _connectButtonLabel), _achievementButton)
            .With(new LayoutElement { FlexibleWidth = 0 });
        return Build(buttons);
    }
}
