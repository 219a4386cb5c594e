using Corvelle.Engine;

namespace Corvelle;

/// <summary>Follows links to a web page ("url?").</summary>
internal sealed class ExternalURLDeepLinkManager
{
    public static ExternalURLDeepLinkManager Instance => Services.Get<ExternalURLDeepLinkManager>();
}
