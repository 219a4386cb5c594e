/*
 * Counts playtime in stored preferences and turns breaks into pairs of stop and start events.
 * Begin waits for the trackers, closes a session that a killed run left open, and starts a new
 * one; until then the frame, pause and quit handlers do nothing. After that UpdatePlayerStatus
 * adds the time since the last look, and CheckPreviousActionElaspedTime decides from its length
 * whether the session has ended.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Measures how long the app is used, and tracks the start and end of each session, also if the last run was killed.
/// Unsent events are stored when the app is left.
/// </summary>
internal sealed class ExitTracker : VantorComponent
{
    private const long LongestBreak = 300;       // seconds without input after which a session counts as timed out
    private const string Closed = "app_closed", TimeOut = "timeOut", Interrupt = "interrupt";

    private bool _isStarted;
    private double _lastLook;

    public static ExitTracker? Instance => Services.Find<ExitTracker>();

    public static void TrackMobileStartEvent() =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.MOBILE_START, new() { ["abtest"] = SavesManager.Instance.GetCurrentActiveProfileABGroup() });

    public static void TrackMobileStopEvent(string cause) => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.MOBILE_STOP, new()
    {
        ["isPayingSession"] = MyPrefs.GetInt(VantorPrefs.PLAYER_PAYING_SESSION),
        ["stopCause"] = cause,
        ["totalPlaytime"] = (int)MyPrefs.GetFloat(VantorPrefs.PLAYER_TOTAL_PLAYTIME),
        ["sessionPlaytime"] = (int)MyPrefs.GetFloat(VantorPrefs.PLAYER_SESSION_PLAYTIME),
    }, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    public static void DebugStatus() =>
        Log.Error($"EXIT TRACKER : {MyPrefs.GetFloat(VantorPrefs.PLAYER_TOTAL_PLAYTIME)} :  {MyPrefs.GetFloat(VantorPrefs.PLAYER_SESSION_PLAYTIME)} : {MyPrefs.GetString(VantorPrefs.PLAYER_LAST_PLAYTIME_CHECK, "0")}");

    protected override void OnCreate()
    {
        if (KeepOnlyFirst(this))
            StartRoutine(Begin());
    }

    protected override void OnFrame()
    {
        // Looks are taken only while there is input, at most about once a second. Without input
        // the gap grows until the next one, which is how a time-out is noticed.
        if (!_isStarted || !Input.IsInUse || Clock.Seconds - _lastLook < 1)
            return;
        _lastLook = Clock.Seconds;
        CheckPreviousActionElaspedTime(fromPause: false);
    }

    protected override void OnPause(bool paused)
    {
        if (!_isStarted)
            return;
        if (paused)
        {
            // Counts the time up to the pause and moves the last look there, so the gap measured
            // on return is only the break.
            UpdatePlayerStatus();
            TrackingSpooler.Instance.ApplicationStop();
            return;
        }
        CheckPreviousActionElaspedTime(fromPause: true);
        TellConsent();
    }

    protected override void OnQuit()
    {
        if (!_isStarted)
            return;
        // Tells the next Begin that this run has reported its own end, so no second stop event is
        // sent for it.
        MyPrefs.SetInt(VantorPrefs.CHECK_KILLED, 0);
        TrackMobileStopEvent(Closed);
        TrackingSpooler.Instance.ApplicationStop();
    }

    private static void TellConsent()
    {
        if (GDPRService.Instance.ConsentAlreadySet)
            GDPRService.Instance.ValidateSettings(null);
    }

    private static void CheckPreviousActionElaspedTime(bool fromPause)
    {
        // A return from a pause ends the session even after a short break: 20 seconds give
        // "interrupt", 300 or more give "timeOut". Without a pause, a gap of 299 seconds only adds
        // to the playtime.
        bool isLong = UpdatePlayerStatus() >= LongestBreak;
        if (!isLong && !fromPause)
            return;
        TrackMobileStopEvent(isLong ? TimeOut : Interrupt);
        MyPrefs.SetFloat(VantorPrefs.PLAYER_SESSION_PLAYTIME, 0);
        TrackMobileStartEvent();
    }

    /// <summary>Adds the time since the last call. Only whole seconds are counted; the rest is left for the next call.</summary>
    /// <returns>Seconds; 0 if the clock was set back.</returns>
    private static long UpdatePlayerStatus()
    {
        long now = Clock.LocalNow.Ticks;
        bool isKnown = long.TryParse(MyPrefs.GetString(VantorPrefs.PLAYER_LAST_PLAYTIME_CHECK), CultureInfo.InvariantCulture, out long last) && last <= now;
        // With the last look at 10.0 seconds and now at 12.7, this adds 2 and stores 12.0, so the
        // 0.7 counts next time. An unreadable or future last look adds 0 and starts again from
        // now.
        long seconds = isKnown ? (now - last) / TimeSpan.TicksPerSecond : 0;
        foreach (string key in new[] { VantorPrefs.PLAYER_TOTAL_PLAYTIME, VantorPrefs.PLAYER_SESSION_PLAYTIME })
            MyPrefs.SetFloat(key, MyPrefs.GetFloat(key) + seconds);
        KeepLook(isKnown ? last + seconds * TimeSpan.TicksPerSecond : now);
        return seconds;
    }

    private static void KeepLook(long ticks) => MyPrefs.SetString(VantorPrefs.PLAYER_LAST_PLAYTIME_CHECK, ticks.ToString(CultureInfo.InvariantCulture));

    private async Coroutine Begin()
    {
        await Wait.Until(static () => TrackingService.Instance.IsInit);
        // A flag still at 1 means that OnQuit didn't run last time. The stop event must go out
        // before the session playtime is reset below, as it reads the stored value.
        if (MyPrefs.GetFloat(VantorPrefs.PLAYER_TOTAL_PLAYTIME) > 0 && MyPrefs.GetInt(VantorPrefs.CHECK_KILLED) != 0)
            TrackMobileStopEvent(Closed);
        MyPrefs.SetInt(VantorPrefs.CHECK_KILLED, 1);
        // Without this, the time between two runs would count as playtime.
        KeepLook(Clock.LocalNow.Ticks);
        MyPrefs.SetFloat(VantorPrefs.PLAYER_SESSION_PLAYTIME, 0);
        TrackMobileStartEvent();
        _isStarted = true;
        TellConsent();
    }
}
