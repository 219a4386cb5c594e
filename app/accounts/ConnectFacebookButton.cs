using Corvelle.Engine;

namespace Corvelle;

/// <summary>Signs the reader in to the social network.</summary>
internal sealed class ConnectFacebookButton : VantorUI
{
    internal readonly Label _label = new();

    /// <summary>True to link the account to the current save, false to switch to the account's own save.</summary>
    internal bool _isLinker;

    protected override bool IsPart => true;

    public static SceneObject Template(bool isLinker, ButtonKind kind = ButtonKind.Plain)
    {
        var connect = new ConnectFacebookButton { _isLinker = isLinker };
        return Theme.Button("Facebook", connect.Toggle, kind, IconName.Account, connect._label).With(connect);
    }

    public void Toggle() => FBLinker.Instance.LogIn(_isLinker);

    protected override void OnFirstFrame() => OnLocalizeEventHandler();

    protected override void OnLocalizeEventHandler() => _label.Text = i18n.Translate("SIGN_IN").Replace("{NETWORK}", "Facebook");
}
