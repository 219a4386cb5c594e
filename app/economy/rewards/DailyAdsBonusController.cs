namespace Corvelle;

/// <summary>The present for watching a video each day.</summary>
internal sealed class DailyAdsBonusController
{
    public NotificationsHandler NotificationsHandler { get; } = new();
}
