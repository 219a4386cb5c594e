namespace Corvelle;

/// <summary>Signing in with Apple. This platform has no such thing: it never gets ready, tells nothing, and its button stays hidden.</summary>
internal sealed class AppleSignInManager : VantorComponent
{
    public event Action<bool> onLogIn { add { } remove { } }

    public event Callback onLogOut { add { } remove { } }

    public static AppleSignInManager Instance => Lasting<AppleSignInManager>();

    /// <summary>The next sign-in joins the account to the current save.</summary>
    public bool isLinkedConnection { get; set; }

    public string userId => "";

    public bool IsInitialized() => false;

    public bool IsSupported() => false;

    public bool IsLogged() => false;

    public string GetUserAccessToken() => "";
}
