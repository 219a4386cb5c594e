namespace Corvelle.Engine;

/// <summary>
/// The social network that readers may sign in with. On a desktop it is simulated: a panel of the program asks for the
/// account. Initialising it takes one frame. The sign-in persists when the program is restarted.
/// </summary>
public sealed class SocialNetwork : IStartable
{
    private const string TokenKey = "social_network_token";

    private Json _token = Json.None;

    public static SocialNetwork Instance => Services.Get<SocialNetwork>();

    /// <summary>Asks the reader for an account and hands over its token, or an object with "cancelled".</summary>
    public Action<Action<Json>>? Panel { get; set; }

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn => _token.HasValue;

    public string? UserId => _token["id"].Text;

    /// <summary>Proves to a server that the account is the reader's; empty when nobody has signed in.</summary>
    public string Token => _token["token"].Text ?? "";

    /// <summary>The whole token as JSON text, which <see cref="Restore"/> takes back.</summary>
    public string TokenInfos => _token.ToString();

    public void Start() => Keep(Json.Parse(ProtectedStore.Instance.Get(TokenKey), "The social network's token"));

    public void Init() => MainThread.Post(() => IsInitialized = true);

    /// <summary>Requests the link with which the app was opened from within the network. On a desktop the result is always null.</summary>
    public void FetchAppLink(Action<string?> answer) => MainThread.Post(() => answer(null));

    /// <summary>Tells the network that the app was opened.</summary>
    public void ActivateApp() => PlatformLog.Info(nameof(SocialNetwork), "The app was opened.");

    /// <param name="answered">Gets what the panel has answered.</param>
    public void LogIn(Action<Json> answered)
    {
        if (Panel == null)
            answered(new Json { ["cancelled"] = true });
        else
        {
            Panel(answer =>
            {
                Keep(answer);
                answered(answer);
            });
        }
    }

    /// <summary>Takes effect immediately, so that no further request is sent with the old account.</summary>
    public void LogOut()
    {
        _token = Json.None;
        ProtectedStore.Instance.Set(TokenKey, null);
    }

    /// <summary>Signs in again with a token from before. One that can't be read changes nothing.</summary>
    public void Restore(string tokenInfos) => Keep(Json.Parse(tokenInfos, "A token of the social network"));

    /// <summary>Passes the "name" and "email" of the current account to the callback.</summary>
    public void AskForAccount(Action<Json> callback) =>
        MainThread.Post(() => callback(new Json { ["name"] = _token["name"], ["email"] = _token["email"] }));

    private void Keep(Json token)
    {
        if (token["id"].Text is not { Length: > 0 } || token["token"].Text is not { Length: > 0 } || TokenInfos == token.ToString())
            return;
        _token = token;
        ProtectedStore.Instance.Set(TokenKey, TokenInfos);
    }
}
