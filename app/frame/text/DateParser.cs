using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Converts dates between the game server, which counts seconds in UTC, and the reader's language and time zone.</summary>
internal static class DateParser
{
    private const string DefaultCulture = "en-US";
    private const int Hour = 3600;
    private const int Day = 24 * Hour;

    private static readonly Dictionary<string, string> _culturesLanguage = new()
    {
        ["FR"] = "fr-FR",
        ["EN"] = DefaultCulture,
        ["IT"] = "it-IT",
        ["ES"] = "es-ES",
        ["PT"] = "pt-PT",
        ["DE"] = "de-DE",
        ["RU"] = "ru-RU",
        ["PL"] = "pl-PL",
    };

    /// <summary>Today's local date, in the format used in preferences.</summary>
    public static string Today => $"{Clock.LocalNow:yyyy_M_d}";

    public static CultureInfo GetCurrentCultureInfo() =>
        CultureInfo.GetCultureInfo(_culturesLanguage.GetValueOrDefault(i18n.GetInstance().GetCurrentAppLanguage(), DefaultCulture));

    public static string GetDisplayedDateUsingCulture(DateTime date) => Clock.ToLocal(date).ToString("f", GetCurrentCultureInfo());

    /// <summary>In English the month is written as a word, because the order of day and month differs between countries.</summary>
    public static string GetDisplayedShortDateUsingCulture(DateTime date)
    {
        var culture = GetCurrentCultureInfo();
        return Clock.ToLocal(date).ToString(culture.Name == DefaultCulture ? "d MMM yyyy" : "d", culture);
    }

    public static long UnixTimestampFromCurrentTime() => SecondsSinceEpoch(Clock.UtcNow);

    public static DateTime DateTimeFromUnixTimestamp(long unixTimestamp) => DateTime.UnixEpoch.AddSeconds(unixTimestamp);

    public static double GetIntervalTimestamp(DateTime start, DateTime end) => (end - start).TotalSeconds;

    public static TimeSpan GetOffsetUtc()
    {
        var now = Clock.UtcNow;
        return Clock.ToLocal(now) - now;
    }

    /// <summary>Half hours are dropped: 5:30 east is 5, 3:30 west is -3.</summary>
    public static int GetTimeZoneInHoursOffset() => (int)GetOffsetUtc().TotalHours;

    public static long UnixTimestampFromDateTime(DateTime date) => SecondsSinceEpoch(date + GetOffsetUtc());

    /// <summary>Text for how long something is still available.</summary>
    public static string GetTextDisplayCountdown(DateTime end)
    {
        int left = (int)GetIntervalTimestamp(Clock.UtcNow, end);
        var (key, value) = left switch
        {
            < 1 => ("COUNTDOWN_EXPIRED", ""),
            >= Day => ("COUNTDOWN_UNTIL_DATE", GetDisplayedShortDateUsingCulture(end)),
            < Hour => ("COUNTDOWN_LESS_THAN_HOUR", ""),
            _ => ("COUNTDOWN_HOURS", $"{left / Hour}"),
        };
        return i18n.Translate(key).Replace("{X}", value);
    }

    private static long SecondsSinceEpoch(DateTime date) => (long)(date - DateTime.UnixEpoch).TotalSeconds;
}
