using Corvelle.Engine;

namespace Corvelle;

/// <summary>The platform's own service for players.</summary>
internal sealed class GameNetworkManager
{
    public static GameNetworkManager Instance => Services.Get<GameNetworkManager>();
}
