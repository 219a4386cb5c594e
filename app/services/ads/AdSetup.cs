using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The limits for ads at one place, or of one kind, and how many the reader has seen.</summary>
internal sealed class AdSetup
{
    private const int None = -1;

    internal bool activate;

    // Values below 1 mean no limit.
    internal int maxBySession = None;
    internal int maxByDay = None;
    internal int maxByInterval = None;
    internal double delayMinInSeconds = None;
    internal double intervalInSeconds = None;

    internal string? unitId;

    /// <summary>When the last ad was counted. All times are local.</summary>
    internal DateTime lastDay;
    internal int countBySession;
    internal int countByDay;

    /// <summary>Oldest first, at most <see cref="maxByInterval"/> of them.</summary>
    internal List<DateTime> lastWatch = [];

    /// <summary>Whether more ads are allowed in this run.</summary>
    public bool IsAvailableNowOrSoon => activate && (maxBySession < 1 || countBySession < maxBySession);

    private static string SaveId => SavesManager.Instance._currentSaveId;

    public static bool IsUnitId(string key) => key.StartsWith("unitId", StringComparison.Ordinal);

    /// <summary>Reads the limits from the configuration. The counts are kept.</summary>
    public void SetSetupValue(Json node)
    {
        activate = node["activate"].Flag ?? false;
        maxByDay = node["maxByDay"].Int ?? None;
        maxBySession = node["maxBySession"].Int ?? None;
        maxByInterval = node["maxByInterval"].Int ?? None;
        delayMinInSeconds = SecondsOf(node["delayMinInMinutes"]);
        intervalInSeconds = SecondsOf(node["intervalInMinutes"]);
        unitId = node["unitIdAndroid"].Text;
    }

    /// <summary>Removes all limits, and switches the ads off.</summary>
    public void SetDefaultValue()
    {
        activate = false;
        maxBySession = maxByDay = maxByInterval = None;
        delayMinInSeconds = intervalInSeconds = None;
    }

    /// <summary>Seconds until the next ad is allowed; 0 if it is allowed now.</summary>
    public double SecUntilNextOne()
    {
        var now = Clock.LocalNow;
        ForgetFuture(now);
        double wait = 0;
        if (maxByDay >= 1 && countByDay >= maxByDay && lastDay.Date == now.Date)
            wait = (now.Date.AddDays(1) - now).TotalSeconds;
        if (maxByInterval >= 1 && intervalInSeconds >= 1 && lastWatch.Count >= maxByInterval)
            wait = Math.Max(wait, intervalInSeconds - (now - lastWatch[^maxByInterval]).TotalSeconds);
        if (delayMinInSeconds >= 1)
            wait = Math.Max(wait, delayMinInSeconds - (now - lastDay).TotalSeconds);
        return wait;
    }

    /// <param name="key">Identifies this setup in the preferences.</param>
    public void ConsumeAds(string key)
    {
        var now = Clock.LocalNow;
        countBySession++;
        countByDay = lastDay.Date == now.Date ? countByDay + 1 : 1;
        lastDay = now;
        if (maxByInterval >= 1)
            lastWatch = [.. lastWatch.Append(now).TakeLast(maxByInterval)];
        MyPrefs.SetString($"{SaveId}{VantorPrefs.ADSSETUP_LASTDAY_TIMESTAMP}{key}", TextOf(lastDay));
        MyPrefs.SetInt($"{SaveId}{VantorPrefs.ADSSETUP_LASTDAY_COUNT}{key}", countByDay);
        MyPrefs.SetInt($"{SaveId}{VantorPrefs.ADSSETUP_LASTWATCH_COUNT}{key}", lastWatch.Count);
        foreach (var (i, time) in lastWatch.Index())
            MyPrefs.SetString($"{SaveId}{VantorPrefs.ADSSETUP_LASTWATCH_TIMESTAMP}{key}{i}", TextOf(time));
    }

    /// <summary>Reads the counts of the current save.</summary>
    public void LoadUserStatus(string key)
    {
        lastDay = TimeAt($"{VantorPrefs.ADSSETUP_LASTDAY_TIMESTAMP}{key}") ?? default;
        ForgetFuture(Clock.LocalNow);
        countByDay = lastDay.Date == Clock.LocalNow.Date ? MyPrefs.GetInt($"{SaveId}{VantorPrefs.ADSSETUP_LASTDAY_COUNT}{key}") : 0;
        // Earlier versions stored a single list for all setups.
        string list = MyPrefs.HasKey($"{SaveId}{VantorPrefs.ADSSETUP_LASTWATCH_COUNT}{key}") ? key : "";
        int count = MyPrefs.GetInt($"{SaveId}{VantorPrefs.ADSSETUP_LASTWATCH_COUNT}{list}");
        lastWatch = [.. Enumerable.Range(0, Math.Max(0, count))
            .Select(i => $"{VantorPrefs.ADSSETUP_LASTWATCH_TIMESTAMP}{list}{i}")
            .TakeWhile(static name => MyPrefs.HasKey(SaveId + name))
            .Select(TimeAt).OfType<DateTime>()];
    }

    private static double SecondsOf(Json minutes) => minutes.Int * 60.0 ?? None;

    private static string TextOf(DateTime time) => time.Ticks.ToString(CultureInfo.InvariantCulture);

    private static DateTime? TimeAt(string name) =>
        long.TryParse(MyPrefs.GetString(SaveId + name), CultureInfo.InvariantCulture, out long ticks) && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks
            ? new(ticks) : null;

    /// <summary>Replaces times in the future by the current one: after the clock was set back they would block ads until then.</summary>
    private void ForgetFuture(DateTime now)
    {
        DateTime Past(DateTime time) => time > now ? now : time;
        lastDay = Past(lastDay);
        for (int i = 0; i < lastWatch.Count; i++)
            lastWatch[i] = Past(lastWatch[i]);
    }
}
