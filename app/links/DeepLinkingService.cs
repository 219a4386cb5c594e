using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes links into the app, wherever they come from, and hands what they say to those who can follow them.</summary>
internal sealed class DeepLinkingService : VantorComponent
{
    /// <summary>How links into the app with the whole library begin.</summary>
    public const string AIOBaseSaveURL = "corvellemain://";

    /// <summary>Between the parameters of a link. Writers use the first.</summary>
    public static readonly char[] linkParamSeparators = ['&', ';'];

    private string _baseSaveURL = AIOBaseSaveURL;
    private string _lastDeepLinkURL = "";

    /// <summary>A link without its beginning.</summary>
    private event Action<string>? onNewDeepLink;

    public static DeepLinkingService Instance => GetOrCreate<DeepLinkingService>();

    /// <summary>That of this app's own links.</summary>
    public static string Scheme => $"corvelle{ConfigSettings.Settings.appName.ToLowerInvariant()}";

    public string BaseSaveURL => _baseSaveURL;

    /// <summary>It is known who reads, and the social network was asked.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>"a=1&amp;b=2" as pairs. What has no "=" is left out.</summary>
    public static IEnumerable<(string Key, string Value)> ReadParameters(string code) =>
        from piece in code.Split(linkParamSeparators)
        let parts = piece.Split('=')
        where parts.Length > 1
        select (parts[0], parts[1]);

    /// <summary>Who comes late still hears of the last link.</summary>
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

    /// <summary>What follows the beginning of a link; none when it isn't for this app.</summary>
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
        _lastDeepLinkURL = AppLinks.Instance.LaunchAddress;       // whoever registers hears of it
        if (_lastDeepLinkURL != "" && UrlToLinkCode(_lastDeepLinkURL) == null)
            Log.Warning("The app was started with a link that isn't for it", _lastDeepLinkURL.Split('?')[0]);
        await FacebookInitManager.WaitForInit(static () => { });
        await Wait.Until(() => SavesManager.Instance.IsInitialized);
        SocialNetwork.Instance.FetchAppLink(DeepLinkCallback);
        IsInitialized = true;
    }
}
