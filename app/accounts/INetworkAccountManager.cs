namespace Corvelle;

/// <summary>A network outside that a reader can sign in with.</summary>
internal interface INetworkAccountManager
{
    public string GetNetworkName();

    /// <summary>Its own start is over.</summary>
    public bool IsInitialized();

    public bool IsLogged();

    public string? GetUserId();

    public string? GetUserName();

    public string? GetUserEmail();

    /// <summary>Several accounts can be signed in at once.</summary>
    public bool IsManageMultipleAccount();

    /// <param name="isLink">The account is joined to the current save; else the app changes to the account's own.</param>
    public void LogIn(bool isLink);

    public void LogOut();

    /// <summary>What proves to the game server that the account is the reader's.</summary>
    public string GetUserAccessToken();

    /// <summary>The whole token as JSON text, for <see cref="SetUserAccessTokenInfos"/>.</summary>
    public string GetUserAccessTokenInfos();

    public void SetUserAccessTokenInfos(string? accessToken);

    public NetworkAccountInfos GetUserInfos();

    /// <summary>Signs in again as somebody from before.</summary>
    public void SetUserInfos(NetworkAccountInfos userInfos);
}
