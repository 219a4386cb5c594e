using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the social network up once, for whoever asks first.</summary>
internal sealed class FacebookInitManager
{
    private bool _isInitializing;
    private bool _isDoneInitializing;

    public static bool IsInitialized => SocialNetwork.Instance.IsInitialized;

    /// <summary>Ends when the network is ready.</summary>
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
        if (!IsInitialized)
            SocialNetwork.Instance.Init();
        await Wait.Until(() => IsInitialized);
        _isInitializing = false;
        _isDoneInitializing = true;
        SocialNetwork.Instance.ActivateApp();
    }
}
