using Corvelle.Engine;

namespace Corvelle;

/// <summary>Follows links to a place in the app ("goto?").</summary>
internal sealed class DPGotoManager
{
    public static DPGotoManager Instance => Services.Get<DPGotoManager>();
}
