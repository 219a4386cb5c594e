namespace Corvelle;

/// <summary>Sign-in with Apple. This platform doesn't support it: the manager is never initialized, and the sign-in button removes itself.</summary>
internal sealed class AppleSignInManager : VantorComponent, INetworkAccountManager
{
    private string? _userId = MyPrefs.GetString(VantorPrefs.APPLE_USER_ID, null);
    private string? _userFullName = MyPrefs.GetString(VantorPrefs.APPLE_USER_FULLNAME, null);
    private string? _userEmail = MyPrefs.GetString(VantorPrefs.APPLE_USER_EMAIL, null);

    public event Action<bool> onLogIn { add { } remove { } }

    public event Callback onLogOut { add { } remove { } }

    public static AppleSignInManager Instance => GetOrCreate<AppleSignInManager>("AppleSignInLinkerObject");

    /// <summary>True if the last sign-in was meant to link the account to the current save.</summary>
    public bool _isLinkedConnection { get; private set; } = true;

    public bool IsSupported() => false;

    public string GetNetworkName() => "Apple";

    public bool IsInitialized() => false;

    public bool IsLogged() => false;

    public string? GetUserId() => _userId;

    public string? GetUserName() => _userFullName;

    public string? GetUserEmail() => _userEmail;

    public bool IsManageMultipleAccount() => false;

    public void LogIn(bool isLink) => _isLinkedConnection = isLink;

    public void LogOut() { }

    public string GetUserAccessToken() => "";

    public string GetUserAccessTokenInfos() => "";

    public void SetUserAccessTokenInfos(string? accessToken) { }

    public NetworkAccountInfos GetUserInfos() => new(_userId, _userFullName, _userEmail, "");

    public void SetUserInfos(NetworkAccountInfos userInfos) => (_userId, _userFullName, _userEmail) = (userInfos.id, userInfos.name, userInfos.email);
}
