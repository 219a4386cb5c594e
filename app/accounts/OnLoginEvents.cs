namespace Corvelle;

/// <summary>Calls one of two actions, depending on whether the reader is signed in to any network: when it is created, and after each change.</summary>
internal sealed class OnLoginEvents : VantorUI
{
    internal Action? _onLoginEvent;
    internal Action? _onLogoutEvent;

    protected override bool IsPart => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        var (apple, facebook) = (AppleSignInManager.Instance, FBLinker.Instance);
        apple.onLogIn += Check;
        WhenDestroyed(() => apple.onLogIn -= Check);
        apple.onLogOut += Check;
        WhenDestroyed(() => apple.onLogOut -= Check);
        facebook.onLogIn += Check;
        WhenDestroyed(() => facebook.onLogIn -= Check);
        facebook.onLogOut += Check;
        WhenDestroyed(() => facebook.onLogOut -= Check);
        Check();
    }

    private void Check(bool isLink) => Check();

    private void Check()
    {
        if (AppleSignInManager.Instance.IsLogged() || FBLinker.Instance.IsLogged())
            _onLoginEvent?.Invoke();
        else
            _onLogoutEvent?.Invoke();
    }
}
