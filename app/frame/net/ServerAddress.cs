namespace Corvelle;

internal static class ServerAddress
{
    /// <summary>Returns an absolute http or https address that ends in "/", so that paths can be appended; null if the text is anything else.</summary>
    public static string? Read(string? text)
    {
        if (!Uri.TryCreate(text, UriKind.Absolute, out var address) || (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps))
            return null;
        return text!.EndsWith('/') ? text : $"{text}/";
    }
}
