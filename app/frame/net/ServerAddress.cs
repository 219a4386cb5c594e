namespace Corvelle;

internal static class ServerAddress
{
    /// <summary>An absolute http address that paths can be put behind, so ending in "/"; none for anything else.</summary>
    public static string? Read(string? text)
    {
        if (!Uri.TryCreate(text, UriKind.Absolute, out var address) || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps))
            return null;
        return text!.EndsWith('/') ? text : $"{text}/";
    }
}
