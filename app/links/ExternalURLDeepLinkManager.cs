/*
 * Registers for link codes and opens what follows "url?" as an address; codes that begin otherwise
 * are ignored.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Follows links to a web page ("url?").</summary>
internal sealed class ExternalURLDeepLinkManager : IStartable
{
    private const string ExternUrlFix = "url?";

    public static ExternalURLDeepLinkManager Instance => Services.Get<ExternalURLDeepLinkManager>();

    /// <summary>
    /// A link that came before this call is delivered at once.
    /// </summary>
    public void Start() => DeepLinkingService.Instance.Register(DeepLinkReceived);

    public void DeepLinkReceived(string code)
    {
        if (code.StartsWith(ExternUrlFix, StringComparison.Ordinal))
            UrlOpener.Instance.Open(code[ExternUrlFix.Length..]);
    }
}
