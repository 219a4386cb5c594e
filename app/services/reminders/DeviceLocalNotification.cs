using Corvelle.Engine;

namespace Corvelle;

/// <summary>Schedules notifications. A new one replaces the earlier one with the same key.</summary>
internal static class DeviceLocalNotification
{
    private const string Icon = "notify";

    /// <param name="doSchedule">If false, the earlier notification is only cancelled.</param>
    /// <param name="playerprefKey">Key under which the notification's id is stored.</param>
    /// <param name="title">If empty, the message is used as title, too.</param>
    public static async Coroutine LocalScheduleWithAutoCancellingFromPrefs(
        bool doSchedule, string playerprefKey, int sec, string msg, NotificationServices.Channel channel, bool sound, string title)
    {
        await Wait.Until(static () => NotificationServices.Instance is { Initialized: true });
        CancelNotification(MyPrefs.GetInt(playerprefKey));
        if (doSchedule)
            MyPrefs.SetInt(playerprefKey, LocalShedule(sec, msg, title == "" ? msg : title, channel, sound));
    }

    /// <param name="sound">The system's settings may still mute it.</param>
    /// <returns>Its id; 0 if there is no notification service.</returns>
    public static int LocalShedule(int sec, string msg, string title, NotificationServices.Channel channel, bool sound)
    {
        if (NotificationServices.Instance is not { } services)
            return 0;
        Log.Debug($"In {sec} s on {channel}{(sound ? ", with a sound" : "")}", $"{title}: {msg}");
        var notification = services.CreateNotification();
        notification.Title = title;
        notification.Body = msg;
        notification.Group = $"{channel}";
        notification.SmallIcon = Icon;
        notification.LargeIcon = Icon;
        notification.DeliveryTime = Clock.LocalNow.AddSeconds(sec);
        return services.ScheduleNotification(notification).Notification.Id ?? 0;
    }

    public static void CancelNotification(int myNotificationId)
    {
        if (NotificationServices.Instance is { Initialized: true } services)
            services.CancelNotification(myNotificationId);
    }
}
