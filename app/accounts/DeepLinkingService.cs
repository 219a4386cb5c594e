namespace Corvelle;

/// <summary>Hands links into the app to those who can follow them.</summary>
internal sealed class DeepLinkingService : VantorComponent
{
    /// <summary>A link without its scheme.</summary>
    public event Action<string>? OnDeepLink;

    public static DeepLinkingService Instance => Lasting<DeepLinkingService>();

    public void OpenDeepLink(string? link)
    {
        if (link != null)
            OnDeepLink?.Invoke(link);
    }
}
