namespace Corvelle;

/// <summary>What the app with one game reminds its reader of: new energy tomorrow, and the story when she stays away.</summary>
internal static class SingleStoryReminders
{
    private const int Day = 24 * 3600, TwoWeeks = 1_288_800, Month = 2_584_800;

    /// <summary>Who speaks, in each of these apps.</summary>
    private static readonly Dictionary<string, string> _suffixes = new() { ["app.corvelle.saltlight.lantern"] = "_MARA" };

    public static void Schedule()
    {
        bool isStoryOver = MyPrefs.GetInt(VantorPrefs.PLAYER_CHAPTER, 1) + 1 >= Progression.Instance.LastChapterId;
        Schedule("localnotif_nrj", true, Day, "NOTIF_ENERGIE", variants: 2);
        Schedule("localnotif_15j", !isStoryOver, TwoWeeks, "NOTIF_ABSENT", variants: 3);
        Schedule("localnotif_30j", !isStoryOver, Month, "NOTIF_ABSENT", variants: 3);
    }

    private static void Schedule(string preference, bool doSchedule, int seconds, string text, int variants)
    {
        string key = $"{text}{_suffixes.GetValueOrDefault(ConfigSettings.Settings.bundleID)}_{Random.Shared.Next(variants) + 1}";
        VantorRoutineHost.Start(DeviceLocalNotification.LocalScheduleWithAutoCancellingFromPrefs(
            doSchedule, preference, seconds, HistoireGoogleFU.ReplaceTokensInString(i18n.Translate(key)), NotificationServices.Channel.APP, true, ""));
    }
}
