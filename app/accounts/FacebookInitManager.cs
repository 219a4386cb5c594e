/*
 * Lets callers share one initialization: the first call to WaitForInit runs Init, calls during it
 * wait, and later ones go straight to their callback.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Initializes the social network once, when it is first needed.</summary>
internal sealed class FacebookInitManager
{
    private bool _isInitializing;
    private bool _isDoneInitializing;

    public static bool IsInitialized => SocialNetwork.Instance.IsInitialized;

    /// <summary>Completes when the network is initialized.</summary>
    public static async Coroutine WaitForInit(Action callback)
    {
        var shared = Services.Get<FacebookInitManager>();
        if (shared._isInitializing)
            await Wait.Until(() => !shared._isInitializing);
        else if (!shared._isDoneInitializing)
            await shared.Init();
        callback();
    }

    private async Coroutine Init()
    {
        _isInitializing = true;
        // An already initialized network isn't initialized again, but the flags and ActivateApp
        // still follow.
        if (!IsInitialized)
            SocialNetwork.Instance.Init();
        await Wait.Until(() => IsInitialized);
        // Ends the wait of callers that arrived during initialization.
        _isInitializing = false;
        _isDoneInitializing = true;
        SocialNetwork.Instance.ActivateApp();
    }
}
