using Corvelle.Engine;

namespace Corvelle;

/// <summary>Receives links into the app from the system and from the social network, and passes them on to the registered listeners.</summary>
internal sealed class DeepLinkingService : VantorComponent
{
    /// <summary>How links into the multi-story app begin.</summary>
    public const string AIOBaseSaveURL = "corvellemain://";

    /// <summary>Separators between the parameters of a link. New links are written with the first one.</summary>
    public static readonly char[] linkParamSeparators = ['&', ';'];

    private string _baseSaveURL = AIOBaseSaveURL;
    private string _lastDeepLinkURL = "";

    /// <summary>Raised with each new link, without its beginning.</summary>
    private event Action<string>? onNewDeepLink;

    public static DeepLinkingService Instance => GetOrCreate<DeepLinkingService>();

    /// <summary>The URL scheme of this app's own links.</summary>
    public static string Scheme => $"corvelle{ConfigSettings.Settings.appName.ToLowerInvariant()}";

    public string BaseSaveURL => _baseSaveURL;

    /// <summary>It is known whether the device has a save, and the social network was asked for a link.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>"a=1&amp;b=2" as pairs. What has no "=" is left out.</summary>
    public static IEnumerable<(string Key, string Value)> ReadParameters(string code) =>
        from piece in code.Split(linkParamSeparators)
        let parts = piece.Split('=')
        where parts.Length > 1
        select (parts[0], parts[1]);

    /// <summary>Adds a listener. If there already was a link, the listener is called with the last one at once.</summary>
    public void Register(Action<string>? listener)
    {
        if (listener == null)
            return;
        onNewDeepLink += listener;
        if (_lastDeepLinkURL != "" && UrlToLinkCode(_lastDeepLinkURL) is { } code)
            listener(code);
    }

    public void Unregister(Action<string>? listener) => onNewDeepLink -= listener;

    public void OpenDeepLink(string? code)
    {
        if (code != null)
            onNewDeepLink?.Invoke(code);
    }

    /// <summary>Returns a link without its beginning; null if it isn't for this app.</summary>
    public string? UrlToLinkCode(string url)
    {
        foreach (string beginning in new[] { _baseSaveURL, ConfigSettings.Settings.dynamicLinkPrefix })
        {
            if (url.StartsWith(beginning, StringComparison.Ordinal))
                return url[beginning.Length..];
        }
        return null;
    }

    /// <summary>The same link twice in a row counts once: the social network repeats it at each return to the app.</summary>
    public void OnDeepLinkActivated(string url)
    {
        if (url == _lastDeepLinkURL)
            return;
        _lastDeepLinkURL = url;
        string? code = UrlToLinkCode(url);
        if (code == null)
            Log.Warning("This link isn't for this app", url.Split('?')[0]);
        OpenDeepLink(code);
    }

    public void DeepLinkCallback(string? url)
    {
        if (url is { Length: > 0 })
            OnDeepLinkActivated(url);
    }

    protected override void OnCreate() => StartRoutine(InitRoutine());

    protected override void OnPause(bool paused)
    {
        if (!paused && IsInitialized)
            SocialNetwork.Instance.FetchAppLink(DeepLinkCallback);
    }

    private async Coroutine InitRoutine()
    {
        _baseSaveURL = $"{Scheme}://";
        AppLinks.Instance.Activated += OnDeepLinkActivated;
        WhenDestroyed(() => AppLinks.Instance.Activated -= OnDeepLinkActivated);
        _lastDeepLinkURL = AppLinks.Instance.LaunchAddress;       // listeners get this link when they register
        if (_lastDeepLinkURL != "" && UrlToLinkCode(_lastDeepLinkURL) == null)
            Log.Warning("The app was started with a link that isn't for it", _lastDeepLinkURL.Split('?')[0]);
        await FacebookInitManager.WaitForInit(static () => { });
        await Wait.Until(() => SavesManager.Instance.IsInitialized);
        SocialNetwork.Instance.FetchAppLink(DeepLinkCallback);
        IsInitialized = true;
    }
}
