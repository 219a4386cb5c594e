namespace Corvelle;

/// <summary>Links a save to the reader's account of the social network.</summary>
internal sealed class FBLinker : VantorComponent
{
    /// <summary>The reader has signed in; says whether that joins the account to the current save.</summary>
    public event Action<bool> onLogIn { add { } remove { } }

    /// <summary>Nobody is signed in: also when a sign-in came to nothing.</summary>
    public event Callback? onLogOut;

    public static FBLinker Instance => Lasting<FBLinker>();

    /// <summary>The last sign-in was to join the account to the current save.</summary>
    public bool isLinkedConnection { get; private set; }

    /// <summary>The network's own start is over.</summary>
    public bool initCompleted { get; private set; }

    public bool IsLogged() => false;

    public string? GetUserId() => null;

    /// <summary>The network knows no accounts here, so this ends like a sign-in that was broken off.</summary>
    public void LogIn(bool isLinkedConnection)
    {
        this.isLinkedConnection = isLinkedConnection;
        onLogOut?.Invoke();
    }

    protected override void OnCreate() => StartRoutine(FacebookInitManager.WaitForInit(() => initCompleted = true));
}
