using Corvelle.Engine;

namespace Corvelle;

/// <summary>Goals that a reader reaches by reading.</summary>
internal sealed class AchievementsChallengesController
{
    public NotificationsHandler NotificationsHandler { get; } = new();

    /// <summary>What the server told last.</summary>
    public Json Challenges { get; private set; } = Json.None;

    public void DeserializeConnectJSON(Json answer) => Challenges = answer["chal"];
}
