using Corvelle.Engine;

namespace Corvelle;

/// <summary>Signs readers in to the social network and out of it, and stores the account signed in last.</summary>
internal sealed class FBLinker : VantorComponent, INetworkAccountManager
{
    private string? _userId;
    private string? _userFullName;
    private string? _userEmail;

    /// <summary>
    /// Raised after a sign-in; the argument is true if the account shall be linked to
    /// the current save. Raised twice if the app starts with a signed-in account whose id isn't stored.
    /// </summary>
    public event Action<bool>? onLogIn;

    /// <summary>Raised when nobody is signed in, also after a sign-in that failed or was cancelled.</summary>
    public event Callback? onLogOut;

    public static FBLinker Instance => GetOrCreate<FBLinker>("FacebookLinkerObject");

    public static bool IsReady => Social.IsInitialized;

    /// <summary>True once the network is initialized.</summary>
    public bool _initCompleted { get; private set; }

    /// <summary>True if the last sign-in was meant to link the account to the current save.</summary>
    public bool _isLinkedConnection { get; private set; } = true;

    private static SocialNetwork Social => SocialNetwork.Instance;

    public string GetNetworkName() => "Facebook";

    public bool IsInitialized() => _initCompleted;

    public bool IsLogged() => Social.IsLoggedIn;

    public string? GetUserId() => _userId is { Length: > 0 } ? _userId : Social.UserId;

    public string? GetUserName() => _userFullName;

    public string? GetUserEmail() => _userEmail;

    public bool IsManageMultipleAccount() => false;

    /// <summary>Signs in. A reader who is already signed in is signed out first.</summary>
    public void LogIn(bool isLink)
    {
        _isLinkedConnection = isLink;
        Social.LogOut();
        Social.LogIn(OnLogInResult);
    }

    public void LogOut()
    {
        Social.LogOut();
        Complete();
    }

    public string GetUserAccessToken() => Social.Token;

    public string GetUserAccessTokenInfos() => Social.TokenInfos;

    public void SetUserAccessTokenInfos(string? accessToken)
    {
        if (!string.IsNullOrEmpty(accessToken))
            Social.Restore(accessToken);
    }

    public NetworkAccountInfos GetUserInfos() => new(GetUserId(), _userFullName, _userEmail, GetUserAccessTokenInfos());

    public void SetUserInfos(NetworkAccountInfos userInfos)
    {
        Remember(userInfos.id, userInfos.name, userInfos.email);
        SetUserAccessTokenInfos(userInfos.accessToken);
    }

    protected override void OnCreate()
    {
        Social.Panel = SignInPanel.Open;
        _userId = MyPrefs.GetString(VantorPrefs.FB_USER_ID, null);
        _userFullName = MyPrefs.GetString(VantorPrefs.FB_USER_FULLNAME, null);
        _userEmail = MyPrefs.GetString(VantorPrefs.FB_USER_EMAIL, null);
        StartRoutine(FacebookInitManager.WaitForInit(Complete));
    }

    private void OnLogInResult(Json result)
    {
        if (Social.IsLoggedIn)
        {
            Social.AskForAccount(OnAccountReceived);
            return;
        }
        if (result["cancelled"].Flag == true)
            Log.Warning("fb - FBLinker - log in cancelled !");
        else
        {
            Log.Warning($"fb - FBLinker - failed to log in: {result}");
            UI_Alert.StaticDisplay(null, i18n.Translate("ERROR_OCCURED"));
        }
        Complete();
    }

    private void OnAccountReceived(Json account)
    {
        if (Social.UserId != _userId)
            (_userFullName, _userEmail) = (null, null);
        Remember(Social.UserId, account["name"].Text ?? _userFullName, account["email"].Text ?? _userEmail);
        Complete();
    }

    private void Remember(string? id, string? name, string? email)
    {
        (_userId, _userFullName, _userEmail) = (id, name, email);
        MyPrefs.SetString(VantorPrefs.FB_USER_ID, id);
        MyPrefs.SetString(VantorPrefs.FB_USER_FULLNAME, name);
        MyPrefs.SetString(VantorPrefs.FB_USER_EMAIL, email);
    }

    private void Complete()
    {
        _initCompleted = true;
        if (!Social.IsLoggedIn)
        {
            onLogOut?.Invoke();
            return;
        }
        if (string.IsNullOrEmpty(_userId))
            Social.AskForAccount(OnAccountReceived);
        onLogIn?.Invoke(_isLinkedConnection);
    }
}
