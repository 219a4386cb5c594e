using Corvelle.Engine;

namespace Corvelle;

/// <summary>Follows links to a place in the app ("goto?").</summary>
internal sealed class DPGotoManager
{
    public static DPGotoManager Instance => Services.Get<DPGotoManager>();

    /// <summary>No place has a link yet.</summary>
    public void DeepLinkReceived(string link) => LogManager.Instance.Log(nameof(DPGotoManager), LogLevel.WARNING, "No place is known for this link", link);
}
