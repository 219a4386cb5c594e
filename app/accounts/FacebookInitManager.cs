using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the social network up once, for whoever asks first.</summary>
internal sealed class FacebookInitManager
{
    private bool _isInitializing;
    private bool _isDoneInitializing;

    public static bool IsInitialized => SocialNetwork.Instance.IsInitialized;

    /// <summary>Ends when the network is ready.</summary>
    public static IEnumerator<Wait> WaitForInit(Action callback)
    {
        var shared = Services.Get<FacebookInitManager>();
        if (shared._isInitializing)
            yield return Wait.Until(() => !shared._isInitializing);
        else if (!shared._isDoneInitializing)
            yield return Wait.For(shared.Init());
        callback();
    }

    private IEnumerator<Wait> Init()
    {
        _isInitializing = true;
        if (!IsInitialized)
            SocialNetwork.Instance.Init();
        yield return Wait.Until(() => IsInitialized);
        _isInitializing = false;
        _isDoneInitializing = true;
        SocialNetwork.Instance.ActivateApp();
    }
}
