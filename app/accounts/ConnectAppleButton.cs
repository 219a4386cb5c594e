using Corvelle.Engine;

namespace Corvelle;

/// <summary>Button that signs the reader in with Apple. It removes itself if the platform doesn't support this.</summary>
internal sealed class ConnectAppleButton : VantorUI
{
    internal readonly Label _label = new();

    /// <summary>True to link the account to the current save, false to switch to the account's own save.</summary>
    internal bool _isLinker;

    protected override bool IsPart => true;

    private static AppleSignInManager Linker => AppleSignInManager.Instance;

    public static SceneObject Template(bool isLinker)
    {
        var connect = new ConnectAppleButton { _isLinker = isLinker };
        return Theme.Button("Apple", connect.Toggle, words: connect._label).With(connect);
    }

    public void Toggle() => Linker.LogIn(_isLinker);

    public static void Logout() => Linker.LogOut();

    protected override void OnFirstFrame()
    {
        if (!Linker.IsSupported())
        {
            Owner.Destroy();
            return;
        }
        Linker.onLogIn += OnLogIn;
        WhenDestroyed(() => Linker.onLogIn -= OnLogIn);
        Linker.onLogOut += Refresh;
        WhenDestroyed(() => Linker.onLogOut -= Refresh);
        if (Linker.IsInitialized())
            Refresh();
    }

    protected override void OnLocalizeEventHandler() => _label.Text = i18n.Translate("SIGN_IN").Replace("{NETWORK}", Linker.GetNetworkName());

    private void OnLogIn(bool isLink) => Refresh();

    private void Refresh()
    {
        OnLocalizeEventHandler();
        Show();
    }
}
