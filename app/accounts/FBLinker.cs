using Corvelle.Engine;

namespace Corvelle;

/// <summary>Signs readers in and out of the social network, and remembers who it was.</summary>
internal sealed class FBLinker : VantorComponent, INetworkAccountManager
{
    private string? _userId;
    private string? _userFullName;
    private string? _userEmail;

    /// <summary>Somebody is signed in; says whether that joins the account to the current save. The first time it may come twice.</summary>
    public event Action<bool>? onLogIn;

    /// <summary>Nobody is signed in: also when a sign-in came to nothing.</summary>
    public event Callback? onLogOut;

    public static FBLinker Instance => GetOrCreate<FBLinker>("FacebookLinkerObject");

    public static bool IsReady => Social.IsInitialized;

    /// <summary>The network's own start is over.</summary>
    public bool _initCompleted { get; private set; }

    /// <summary>The last sign-in was to join the account to the current save.</summary>
    public bool _isLinkedConnection { get; private set; } = true;

    private static SocialNetwork Social => SocialNetwork.Instance;

    public string GetNetworkName() => "Facebook";

    public bool IsInitialized() => _initCompleted;

    public bool IsLogged() => Social.IsLoggedIn;

    public string? GetUserId() => _userId is { Length: > 0 } ? _userId : Social.UserId;

    public string? GetUserName() => _userFullName;

    public string? GetUserEmail() => _userEmail;

    public bool IsManageMultipleAccount() => false;

    /// <summary>Who was signed in leaves first.</summary>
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
