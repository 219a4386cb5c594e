/*
 * Follows events from the TrackingSpooler call that records them, through a queue that outlives a
 * restart, to the trackers and the onTrackingEventSent listeners. Events wait until
 * GDPRService.SaveSettings has been called, and then go out as Host.AdvanceSeconds moves time on.
 * Listen gathers them in _sent and Sent turns that list into one text to compare. The cases that
 * restart the app call Listen afterwards, because it subscribes to the spooler instance of that
 * moment.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tracking events, from the reader's action until a tracker has accepted them.</summary>
public sealed class TrackingTests : AppTest
{
    private readonly List<EventToSend> _sent = [];

    [TestCase(true)]
    [TestCase(false)]
    public void Nothing_leaves_before_there_is_an_answer_and_then_all_of_it_does_once(bool isAllowed)
    {
        TrackingSpooler.Instance.TrackRated(5);
        Host.AdvanceSeconds(3);
        TrackingSpooler.Instance.ApplicationStop();
        RestartApp();
        TrackingSpooler.Instance.TrackRated(4);
        Listen();
        Host.AdvanceSeconds(3);
        Assert.That(_sent, Is.Empty);
        // Both answers lead to the same expected text: what releases the queue is that an answer
        // was saved, not which one. The 5 was recorded before the restart and the 4 after it, so
        // the order is kept as well.
        GDPRService.Instance.TrackingConsent = isAllowed;
        GDPRService.Instance.SaveSettings();
        Host.AdvanceSeconds(1.1);
        Assert.That(Sent(), Is.EqualTo("""player.rated{"stars":5} player.rated{"stars":4}"""));
        KillOnceSaved();
        Listen();
        Host.AdvanceSeconds(3);
        Assert.That(_sent, Is.Empty, "events that were sent aren't sent again after a restart");
    }

    [Test]
    public void What_is_damaged_in_the_kept_queue_costs_nothing_else()
    {
        string[] kept = ["""{"NOT_DEFINED":{"a":1}}""", "", "{broken", "[1]", """{"stars":5}"""];
        // The count is one higher than the number of entries written: 6 for indexes 0 to 4, so
        // index 5 has neither a name nor parameters.
        MyPrefs.SetInt("TRACKING_EVENTS_COUNT", kept.Length + 1);
        for (int i = 0; i < kept.Length; i++)
        {
            MyPrefs.SetString($"TRACKING_EVENT{i}", $"e{i}");
            MyPrefs.SetString($"TRACKING_EVENT{i}_PARAMS", kept[i]);
        }
        GDPRService.Instance.SaveSettings();
        Listen();
        Host.AdvanceSeconds(1.1);
        // Entry 0 arrives without its NOT_DEFINED wrapper. The empty text, the broken one, the
        // array and the missing entry are dropped, and e4 behind them still gets through.
        Assert.That(Sent(), Is.EqualTo("""e0{"a":1} e4{"stars":5}"""));
        ExpectError("TRACKING_EVENT2_PARAMS");
    }

    [Test]
    public void What_a_tracker_refuses_is_offered_again_and_the_others_hear_it_too()
    {
        GDPRService.Instance.SaveSettings();
        var (busy, eager, asleep) = (new FakeTracker(refusals: 1), new FakeTracker(refusals: 0), new FakeTracker(refusals: 0) { Sleeps = true });
        TrackingService.Instance.GetAllTrackers().AddRange([busy, eager]);
        TrackingService.Instance.Init();
        TrackingSpooler.Instance.TrackRated(5);
        Host.AdvanceSeconds(2.1);
        // Two rounds fit into 2.1 seconds. In the first, busy refuses and eager accepts; the event
        // is then offered to both again, so eager hears it twice although it had taken it at once.
        Assert.That((busy.Heard, eager.Heard, LoadingManager.Instance.IsLoading()), Is.EqualTo((2, 2, false)));
        TrackingService.Instance.GetAllTrackers().Add(asleep);
        // IsInit follows the present list of trackers: adding one that hasn't reported itself
        // ready turns it false again, even after Init.
        Assert.That((TrackingService.Instance.IsInit, asleep.Heard), Is.EqualTo((false, 0)));
    }

    [Test]
    public void What_the_caller_says_of_the_book_stays_and_its_parameters_are_its_own()
    {
        Listen();
        GDPRService.Instance.SaveSettings();
        var given = new Json { ["book"] = "Mine", ["progressSeason"] = 9 };
        TrackingSpooler.Instance.TrackCustomEvent("x", given, trackCurrentBookAndSeason: true);
        // The event is still queued here. The change must not reach it, so "later" is missing from
        // the expected text.
        given["later"] = 1;
        Host.AdvanceSeconds(1.1);
        // The caller's book wins over the current one, but progressSeason is overwritten, from 9
        // to 1, and book_id is added.
        Assert.That(Sent(), Is.EqualTo("""x{"book":"Mine","progressSeason":1,"book_id":"null"}"""));
    }

    [Test]
    public void The_first_two_purchases_are_told_apart()
    {
        Listen();
        GDPRService.Instance.SaveSettings();
        foreach (string product in new[] { "energy", "secret2", "energy" })
            TrackingSpooler.Instance.TrackPurchase(product, 4.99m, "EUR", "t", "d", "shop", "s", "i", null);
        Host.AdvanceSeconds(1.1);
        // Each purchase gives player.iap. The first two put a numbered event before it, and
        // secret2 adds secretScene.purchase after it, which makes 2 + 3 + 1 events.
        Assert.That(_sent.Select(static sent => sent.eventName),
            Is.EqualTo(new[] { "player.iap.first", "player.iap", "player.iap.second", "player.iap", "secretScene.purchase", "player.iap" }));
        Assert.That($"{_sent[1].DefaultParam!["moneyIAP"]}", Is.EqualTo("4.99"));
    }

    [Test]
    public void Each_ad_counts_and_each_run_with_ads_once()
    {
        static void Start(bool isThere) =>
            TrackingSpooler.Instance.TrackAdStart(TrackingService.AdPurpose.Display, TrackingService.AdFormat.Video, "x", isThere);
        Start(true);
        Start(false);
        Start(true);
        RestartApp();
        GDPRService.Instance.SaveSettings();
        Start(true);
        Listen();
        Host.AdvanceSeconds(1.1);
        var last = _sent[^1].DefaultParam!;
        // Three of the four starts had an ad, two before the restart and one after, so nbAdsLtd is
        // 3. nbAdsSession counts runs with an ad, not ads, so it is 2.
        Assert.That((last["nbAdsLtd"].Int, last["nbAdsSession"].Int, last["adsType"].Text), Is.EqualTo((3, 2, "Display_Video")));
    }

    /// <summary>
    /// The limit is 300 seconds, itself included. A clock set back by two hours counts as a short
    /// absence, with a playtime of 0 rather than a negative one.
    /// </summary>
    [TestCase(299, "interrupt")]
    [TestCase(300, "timeOut")]
    [TestCase(-7200, "interrupt")]
    public void Who_comes_back_begins_another_stretch_of_use(int secondsAway, string cause)
    {
        Show(new SceneObject { Components = { new ExitTracker() } });
        GDPRService.Instance.SaveSettings();
        Listen();
        Host.SetPaused(true);
        Host.Clock.Advance(secondsAway);
        Host.SetPaused(false);
        Host.AdvanceSeconds(1.1);
        Assert.That(_sent.Select(static sent => sent.eventName), Is.EqualTo(new[] { "mobile.start", "mobile.stop", "mobile.start" }));
        var stop = _sent[1].DefaultParam!;
        Assert.That((stop["stopCause"].Text, stop["sessionPlaytime"].Int), Is.EqualTo((cause, Math.Max(0, secondsAway))));
    }

    [TestCase(false)]
    [TestCase(true)]
    public void Who_taps_every_moment_has_played_all_the_time_and_a_killed_run_is_told_in_the_next_one(bool byKeys)
    {
        Show(new SceneObject { Components = { new ExitTracker() } });
        for (int tap = 0; tap < 100; tap++)
        {
            // A hundred pauses of 0.9 seconds make 90; the upper bound of 95 leaves room for the
            // frames that the input itself takes.
            Host.AdvanceSeconds(0.9);
            if (byKeys)
            {
                Host.Tell(new InputEvent.KeyPressed(Key.Space));
                Host.Tell(new InputEvent.KeyReleased(Key.Space));
                Host.Advance();
            }
            else
                Host.Tap(Host.ScreenSize / 2);
        }
        Assert.That(MyPrefs.GetFloat(VantorPrefs.PLAYER_TOTAL_PLAYTIME), Is.InRange(90, 95));
        KillOnceSaved();
        GDPRService.Instance.SaveSettings();
        Listen();
        Show(new SceneObject { Components = { new ExitTracker() } });
        Host.AdvanceSeconds(1.1);
        // The killed run couldn't report its own end, so the next run sends that stop before its
        // own start. A start has no stopCause, hence nothing after its colon.
        Assert.That(string.Join(' ', _sent.Select(static sent => $"{sent.eventName}:{sent.DefaultParam!["stopCause"].Text}")),
            Is.EqualTo("mobile.stop:app_closed mobile.start:"));
    }

    /// <summary>
    /// Ends the run abruptly and prepares the next. The store is disposed of before Kill because
    /// the callers rely on preferences set in the killed run.
    /// </summary>
    private void KillOnceSaved()
    {
        PreferenceStore.Instance.Dispose();
        Kill();
        Prepare();
    }

    /// <summary>
    /// Call it once per spooler instance: a second subscription to the same one would add each
    /// event twice.
    /// </summary>
    private void Listen()
    {
        _sent.Clear();
        TrackingSpooler.Instance.onTrackingEventSent += (sent, _) => _sent.Add(sent);
    }

    /// <summary>
    /// Writes each name directly followed by its parameters, as in player.rated{"stars":5}, under
    /// the invariant culture so that the machine's settings don't alter the text.
    /// </summary>
    private string Sent() => string.Join(' ', _sent.Select(static sent => string.Create(CultureInfo.InvariantCulture, $"{sent.eventName}{sent.DefaultParam}")));

    private sealed class FakeTracker(int refusals) : Tracker
    {
        public bool Sleeps { get; init; }

        public int Heard { get; private set; }

        public override void Init()
        {
            if (!Sleeps)
                SetAsInitialized();
        }

        /// <summary>
        /// Heard is raised before it is compared: with refusals 1, the first call gives 1 &gt; 1, a
        /// refusal, and the second 2 &gt; 1, an acceptance.
        /// </summary>
        public override bool TrackEvent(string eventName, Json eventParameters) => ++Heard > refusals;
    }
}
