using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reminders for later. A desktop delivers none to an app that is closed, so the log alone hears of them.</summary>
internal static class DeviceLocalNotification
{
    /// <param name="prefKey">Names the reminder: a later one takes its place.</param>
    public static async Steps LocalScheduleWithAutoCancellingFromPrefs(
        bool doSchedule, string prefKey, int sec, string msg, NotificationServices.Channel channel, bool sound, string title)
    {
        if (doSchedule)
            LogManager.Instance.Log(nameof(DeviceLocalNotification), LogLevel.DEBUG, $"{prefKey} in {sec} s on {channel}{(sound ? ", with a sound" : "")}", $"{title}: {msg}");
        return;
    }
}
