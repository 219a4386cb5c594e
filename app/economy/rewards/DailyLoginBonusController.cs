using Corvelle.Engine;

namespace Corvelle;

/// <summary>The present for coming back each day.</summary>
internal sealed class DailyLoginBonusController
{
    public NotificationsHandler NotificationsHandler { get; } = new();

    /// <summary>What the server told last.</summary>
    public Json Bonus { get; private set; } = Json.None;

    public void DeserializeConnectJSON(Json answer) => Bonus = answer["dlb"];
}
