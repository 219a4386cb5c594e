using Corvelle.Engine;

namespace Corvelle;

/// <summary>The platform's own service for players.</summary>
internal sealed class GameNetworkManager
{
    public static GameNetworkManager Instance => Services.Get<GameNetworkManager>();

    /// <param name="progress">In per cent.</param>
    public void UpdateAchievementProgress(string achievementId, double progress) =>
        LogManager.Instance.Log(nameof(GameNetworkManager), LogLevel.DEBUG, $"No service for {achievementId}", $"{progress:0} %");
}
