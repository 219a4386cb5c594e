namespace Corvelle;

/// <summary>Signing in with Apple. This platform has no such thing: it never gets ready, tells nothing, and its button stays hidden.</summary>
internal sealed class AppleSignInManager : VantorComponent
{
    public event Action<bool> onLogIn { add { } remove { } }

    public event Callback onLogOut { add { } remove { } }

    public static AppleSignInManager Instance => Lasting<AppleSignInManager>();

    public bool IsInitialized() => false;

    public bool IsSupported() => false;
}
