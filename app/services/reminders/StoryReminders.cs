namespace Corvelle;

/// <summary>Reminds a reader who doesn't return: of her new energy on the next day, and of her story after two weeks and after a month.</summary>
internal static class StoryReminders
{
    private const string Tomorrow = "localnotif_nrj", InTwoWeeks = "localnotif_15j", InAMonth = "localnotif_30j";
    private const int Day = 24 * 3600, TwoWeeks = 1_288_800, Month = 2_584_800, HourInLibrary = 11;

    /// <summary>Suffix of the text keys for each single-story app, whose reminders have texts of their own.</summary>
    private static readonly Dictionary<string, string> _suffixes = new() { ["app.corvelle.saltlight.lantern"] = "_MARA" };

    public static void Schedule()
    {
        if (ConfigSettings.Settings.aioBuild)
        {
            ScheduleInLibrary(Tomorrow, 1, "AIO_ENERGY_DAILY_REFILL");
            ScheduleInLibrary(InTwoWeeks, 15, "NOTIF_ABSENT_MAIN");
            ScheduleInLibrary(InAMonth, 30, "NOTIF_ABSENT_MAIN");
            return;
        }
        bool isStoryOver = MyPrefs.GetInt(VantorPrefs.PLAYER_CHAPTER, 1) + 1 >= Progression.Instance.LastChapterId;
        ScheduleForStory(Tomorrow, true, Day, "NOTIF_ENERGIE", variants: 2);
        ScheduleForStory(InTwoWeeks, !isStoryOver, TwoWeeks, "NOTIF_ABSENT", variants: 3);
        ScheduleForStory(InAMonth, !isStoryOver, Month, "NOTIF_ABSENT", variants: 3);
    }

    /// <summary>Reschedules existing reminders from now on. Called when no more frames run, so it must not await anything.</summary>
    public static void Reschedule()
    {
        if (MyPrefs.HasKey(Tomorrow))
            Schedule();
    }

    private static void ScheduleInLibrary(string preference, int days, string text) =>
        Schedule(preference, true, (int)NotificationServices.GetSecondsUntilNotification(days, HourInLibrary),
            Variant(text, 3), i18n.Translate("AIO_NOTIF_TITLE"));

    private static void ScheduleForStory(string preference, bool doSchedule, int seconds, string text, int variants) =>
        Schedule(preference, doSchedule, seconds,
            HistoireGoogleFU.ReplaceTokensInString(Variant($"{text}{_suffixes.GetValueOrDefault(ConfigSettings.Settings.bundleID)}_", variants)), "");

    private static string Variant(string text, int variants) => i18n.Translate($"{text}{Random.Shared.Next(variants) + 1}");

    private static void Schedule(string preference, bool doSchedule, int seconds, string text, string title) =>
        VantorRoutineHost.Start(DeviceLocalNotification.LocalScheduleWithAutoCancellingFromPrefs(
            doSchedule, preference, seconds, text, NotificationServices.Channel.APP, true, title));
}
