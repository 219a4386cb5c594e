namespace Corvelle.Engine;

/// <summary>The network that readers may sign in with. On a desktop nothing has to be set up: it is ready one frame after it was asked for.</summary>
public sealed class SocialNetwork
{
    public static SocialNetwork Instance => Services.Get<SocialNetwork>();

    public bool IsInitialized { get; private set; }

    public void Init() => MainThread.Post(() => IsInitialized = true);

    /// <summary>Asks for the link that the app was opened with from within the network. On a desktop nobody hands one over.</summary>
    public void FetchAppLink(Action<string?> answer) => MainThread.Post(() => answer(null));

    /// <summary>Tells the network that the app was opened.</summary>
    public void ActivateApp() => PlatformLog.Info(nameof(SocialNetwork), "The app was opened.");
}
