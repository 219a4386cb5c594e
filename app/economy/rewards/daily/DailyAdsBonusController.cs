namespace Corvelle;

/// <summary>The present for watching a video each day.</summary>
internal sealed class DailyAdsBonusController
{
    public const string NOTIFICATION_AVAILABLE_NAME = "adreward_available";

    public enum Availability { Not_Available, User_Can_Not_Claim, User_Can_Claim }

    public NotificationsHandler NotificationsHandler { get; } = new();
}
