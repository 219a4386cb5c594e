namespace Corvelle;

/// <summary>An external network whose accounts readers can sign in with.</summary>
internal interface INetworkAccountManager
{
    public string GetNetworkName();

    /// <summary>True once the network is initialized.</summary>
    public bool IsInitialized();

    public bool IsLogged();

    public string? GetUserId();

    public string? GetUserName();

    public string? GetUserEmail();

    /// <summary>True if several accounts can be signed in at once.</summary>
    public bool IsManageMultipleAccount();

    /// <param name="isLink">True to link the account to the current save, false to switch to the account's own save.</param>
    public void LogIn(bool isLink);

    public void LogOut();

    /// <summary>Token that proves to the game server that the account belongs to the reader.</summary>
    public string GetUserAccessToken();

    /// <summary>The whole token as JSON text, for <see cref="SetUserAccessTokenInfos"/>.</summary>
    public string GetUserAccessTokenInfos();

    public void SetUserAccessTokenInfos(string? accessToken);

    public NetworkAccountInfos GetUserInfos();

    /// <summary>Signs in again with account data that was stored earlier.</summary>
    public void SetUserInfos(NetworkAccountInfos userInfos);
}
