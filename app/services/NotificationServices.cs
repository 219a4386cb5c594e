using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the app tells its reader while it isn't open.</summary>
internal static class NotificationServices
{
    public enum Channel { APP, CONTENT, SPECIAL_OFFERS }

    /// <param name="days">After today.</param>
    /// <param name="notBeforeHourOfTheDay">On the reader's clock.</param>
    public static double GetSecondsUntilNotification(int days, int notBeforeHourOfTheDay)
    {
        var now = Clock.LocalNow;
        return (now.Date.AddDays(days).AddHours(notBeforeHourOfTheDay) - now).TotalSeconds;
    }
}
