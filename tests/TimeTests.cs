/*
 * Checks countdowns, dates, time zones and timers against the clock of the test host, which moves
 * only when a test advances it or lets it sleep. Expected dates and seconds can therefore be
 * exact. Texts that need a translation first wait until it has been loaded.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class TimeTests : AppTest
{
    /// <summary>
    /// Less than a second counts as finished. 7800 seconds are 2 h 10 min, of which the minutes are
    /// dropped, and 86,460 are a day and a minute, from which on the date is shown.
    /// </summary>
    [TestCase(0.4, "Finished")]
    [TestCase(-90, "Finished")]
    [TestCase(30, "Less than an hour left")]
    [TestCase(7800, "2 h left")]
    [TestCase(86_460, "Until 5 May 2026")]
    public void A_countdown_says_what_a_reader_wants_to_know(double seconds, string expected)
    {
        WaitUntil(() => i18n.GetInstance().TryGetTranslation("COUNTDOWN_EXPIRED", out _));
        Assert.That(DateParser.GetTextDisplayCountdown(Clock.UtcNow.AddSeconds(seconds)), Is.EqualTo(expected));
    }

    [TestCase("EN", "Monday, May 4, 2026 12:00 PM")]
    [TestCase("DE", "Montag, 4. Mai 2026 12:00")]
    public void Dates_are_written_in_the_readers_language(string language, string expected)
    {
        i18n.GetInstance().SetLocalLanguage(language);
        // Some culture data has a narrow no-break space before PM, which would look the same in a
        // failed comparison.
        Assert.That(DateParser.GetDisplayedDateUsingCulture(Clock.UtcNow).Replace('\u202f', ' '), Is.EqualTo(expected));
    }

    /// <summary>
    /// The offset is cut towards zero: -9.5 becomes -9, where rounding down would give -10.
    /// </summary>
    [TestCase(-9.5, -9)]
    [TestCase(5.5, 5)]
    [TestCase(0, 0)]
    public void Half_hours_of_a_time_zone_are_dropped(double hours, int expected)
    {
        Host.Clock.LocalZone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(hours), "here", "here");
        Assert.That(DateParser.GetTimeZoneInHoursOffset(), Is.EqualTo(expected));
    }

    /// <summary>
    /// 3725 is 1 h, 2 min and 5 s. From a day on only the days are left, so 90,000 seconds, or 25
    /// hours, give 1 d. Negative values count as zero.
    /// </summary>
    [TestCase(3725, false, "01:02:05")]
    [TestCase(90_000, true, ">1 d")]
    [TestCase(90_000, false, "1 d")]
    [TestCase(0.5, false, "00:00:00")]
    [TestCase(-3, true, "00:00:00")]
    public void Seconds_are_readable(double seconds, bool addSup, string expected)
    {
        WaitUntil(() => i18n.GetInstance().TryGetTranslation("JOUR_S", out _));
        Assert.That(ReadableTime.SecondesToReadableTime(seconds, addSup), Is.EqualTo(expected));
    }

    /// <summary>
    /// The end is noticed at the next full second, so 2.5 ends at 3. A loop of 0 seconds ends once
    /// per look, not endlessly within one.
    /// </summary>
    [TestCase(2.5, false, new[] { 3 })]
    [TestCase(3, false, new[] { 3 })]
    [TestCase(2, true, new[] { 2, 4, 6 })]
    [TestCase(0, true, new[] { 0, 1, 2, 3, 4, 5, 6 })]
    public void A_timer_looks_at_the_clock_each_second(double duration, bool loop, int[] expected)
    {
        var ends = new List<int>();
        var timer = new Timer(duration, loop);
        timer.OnTimerFinishedEvent += () => ends.Add((int)Math.Round(Clock.Seconds));
        timer.StartTimer();
        Host.AdvanceSeconds(6.5);
        Assert.That(ends, Is.EqualTo(expected));
    }

    [Test]
    public void A_timer_goes_on_while_the_computer_sleeps()
    {
        int ends = 0;
        var timer = new Timer(3600, loop: false);
        timer.OnTimerFinishedEvent += () => ends++;
        timer.StartTimer();
        // No frame runs during the sleep; the next look at the clock, within 1.1 seconds, has to
        // find the hour gone.
        Host.Clock.Sleep(3600);
        Host.AdvanceSeconds(1.1);
        Assert.That(ends, Is.EqualTo(1));
    }

    [Test]
    public void A_listener_may_stop_or_restart_its_timer()
    {
        int ends = 0;
        var timer = new Timer(1, loop: true);
        timer.OnTimerFinishedEvent += () =>
        {
            timer.StopTimer();
            // The first two ends restart the timer and the third doesn't. Eight seconds are enough
            // for further ends, which would show that stopping has failed.
            if (++ends < 3)
                timer.StartTimer();
        };
        timer.StartTimer();
        Host.AdvanceSeconds(8);
        Assert.That(ends, Is.EqualTo(3));
    }

    [Test]
    public void What_is_left_is_shown_without_its_days()
    {
        // 90,061 seconds are 1 day, 1 h, 1 min and 1 s. The timer was never started, so its whole
        // duration is left.
        var timer = new Timer(90_061, loop: false);
        Assert.That(timer.DisplayCountdown, Is.EqualTo("01:01:01"));
    }
}
