using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reminders that take the place of an earlier one of the same name.</summary>
internal static class DeviceLocalNotification
{
    private const string Icon = "notify";

    /// <param name="doSchedule">Else the earlier one is only cancelled.</param>
    /// <param name="playerprefKey">Names the reminder, and keeps its id.</param>
    /// <param name="title">Empty: the message is the title, too.</param>
    public static async Coroutine LocalScheduleWithAutoCancellingFromPrefs(
        bool doSchedule, string playerprefKey, int sec, string msg, NotificationServices.Channel channel, bool sound, string title)
    {
        await Wait.Until(static () => NotificationServices.Instance is { Initialized: true });
        CancelNotification(MyPrefs.GetInt(playerprefKey));
        if (doSchedule)
            MyPrefs.SetInt(playerprefKey, LocalShedule(sec, msg, title == "" ? msg : title, channel, sound));
    }

    /// <param name="sound">The reader's system has the last word about it.</param>
    /// <returns>Its id; 0 when there is nobody to remind.</returns>
    public static int LocalShedule(int sec, string msg, string title, NotificationServices.Channel channel, bool sound)
    {
        if (NotificationServices.Instance is not { } services)
            return 0;
        Log.Debug($"In {sec} s on {channel}{(sound ? ", with a sound" : "")}", $"{title}: {msg}");
        var notification = services.CreateNotification();
        (notification.Title, notification.Body, notification.Group) = (title, msg, $"{channel}");
        (notification.SmallIcon, notification.LargeIcon) = (Icon, Icon);
        notification.DeliveryTime = Clock.LocalNow.AddSeconds(sec);
        return services.ScheduleNotification(notification).Notification.Id ?? 0;
    }

    public static void CancelNotification(int myNotificationId)
    {
        if (NotificationServices.Instance is { Initialized: true } services)
            services.CancelNotification(myNotificationId);
    }
}
