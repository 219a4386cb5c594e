/*
 * Loads ad settings as JSON, moves the test clock, reports ads as shown and checks how long the
 * next one has to wait. The settings have limits for all ads and for each place, and an ad needs
 * the consent of both. Times are minutes after noon, set by SetMinute, while waits are in seconds.
 * Load makes a new AdSetups each time, so what it still knows after a restart must have been
 * stored. One test covers consent for personalised ads instead.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tests how many ads are shown, and how long the pauses between them are.</summary>
public sealed class AdTests : AppTest
{
    /// <summary>
    /// Has to match the name of the section in the test cases.
    /// </summary>
    private const string Place = "shop";

    /// <summary>
    /// The numbers are the minutes of the ads, the minute of the question and the expected wait;
    /// null means that no ad will come. With maxByDay 3 used up, minute 60 is 13:00, so 11 hours
    /// remain until midnight. With 2 ads in 60 minutes at 0 and 20, the first drops out at 60, so
    /// at 30 the wait is 1800. Of two delays the longer counts: 5 minutes, 2 of them gone, leaves
    /// 180.
    /// </summary>
    [TestCase("'activate':true,'shop':{'activate':true}", "0 1 2", 2, 0)]
    [TestCase("'activate':true,'shop':{'activate':true,'maxBySession':2}", "0 1", 2, null)]
    [TestCase("'activate':true,'maxBySession':2,'shop':{'activate':true}", "0 1", 2, null)]
    [TestCase("'shop':{'activate':true}", "", 0, null)]
    [TestCase("'activate':true,'shop':{}", "", 0, null)]
    [TestCase("'activate':true,'season':{'activate':true}", "", 0, null)]
    [TestCase("'activate':true,'shop':{'activate':true,'maxByDay':3}", "0 1 2", 60, 11 * 3600)]
    [TestCase("'activate':true,'shop':{'activate':true,'maxByDay':3}", "0 1 2", 720, 0)]
    [TestCase("'activate':true,'shop':{'activate':true,'maxByInterval':2,'intervalInMinutes':60}", "0 20", 30, 1800)]
    [TestCase("'activate':true,'shop':{'activate':true,'maxByInterval':2,'intervalInMinutes':60}", "0 20", 60, 0)]
    [TestCase("'activate':true,'delayMinInMinutes':5,'shop':{'activate':true,'delayMinInMinutes':3}", "0", 2, 180)]
    public void An_ad_waits_for_its_kind_and_its_place(string section, string minutesOfAds, int minute, double? expected)
    {
        var ads = Load(section);
        foreach (string time in minutesOfAds.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            SetMinute(int.Parse(time));
            ads.ConsumeAds(Place);
        }
        SetMinute(minute);
        double? wait = ads.IsAvailableNowOrSoon(Place) ? ads.SecUntilNextOne(Place) : null;
        Assert.That(wait, Is.EqualTo(expected));
    }

    [Test]
    public void Each_place_remembers_its_own_ads()
    {
        const string Section = "'activate':true,'shop':{'activate':true,'maxByInterval':1,'intervalInMinutes':60},'season':{'activate':true,'maxByInterval':1,'intervalInMinutes':60}";
        var ads = Load(Section);
        ads.ConsumeAds(Place);
        SetMinute(50);
        ads.ConsumeAds("season");
        RestartApp();
        SetMinute(55);
        ads = Load(Section);
        // At minute 55, the shop's ad from minute 0 blocks for 5 more minutes (300 s), the
        // season's from minute 50 for 55 (3300 s).
        Assert.That((ads.SecUntilNextOne(Place), ads.SecUntilNextOne("season")), Is.EqualTo((300, 3300)));
    }

    [Test]
    public void A_clock_that_was_set_back_keeps_ads_away_no_longer_than_usual()
    {
        var ads = Load("'activate':true,'shop':{'activate':true,'delayMinInMinutes':5}");
        SetMinute(10_000);
        ads.ConsumeAds(Place);
        // The last ad now lies 10,000 minutes ahead. Counted from there, the wait would last about
        // a week instead of the usual 5 minutes.
        SetMinute(0);
        Assert.That(ads.SecUntilNextOne(Place), Is.EqualTo(300));
        SetMinute(5);
        Assert.That(ads.SecUntilNextOne(Place), Is.Zero);
    }

    [Test]
    public void What_was_shown_in_this_run_counts_after_the_configuration_has_changed()
    {
        var ads = Load("'activate':true,'shop':{'activate':true,'maxBySession':1}");
        ads.ConsumeAds(Place);
        // Loads into the same object, because the count for this run must survive a new
        // configuration. The limit of one is already reached, whatever maxByDay allows.
        ads.Load(Json.Parse("{\"activate\":true,\"shop\":{\"activate\":true,\"maxBySession\":1,\"maxByDay\":9}}", "test"));
        Assert.That(ads.IsAvailableNowOrSoon(Place), Is.False);
    }

    [Test]
    public void Who_takes_her_consent_back_is_shown_no_ad_that_was_chosen_for_her()
    {
        var ads = new AdMobRewardingVideoAds { Consent = true };
        AdMobManager.Instance.Start();
        ads.PrepareForExtraUnitId(Place);
        WaitUntil(() => ads.IsAvailable(Place));
        ads.Consent = false;
        // The ad that was loaded with consent must be unavailable at once; the wait that follows
        // is for one requested without it.
        Assert.That(ads.IsAvailable(Place), Is.False);
        WaitUntil(() => ads.IsAvailable(Place));
    }

    private static AdSetups Load(string section)
    {
        var ads = new AdSetups(VantorPrefs.ADSSETUP_RV, new RewardingVideoAds());
        // Single quotes keep the test cases readable and become double quotes here; the outer
        // braces are added too, so 'shop':{} becomes {"shop":{}}.
        ads.Load(Json.Parse($"{{{section.Replace('\'', '"')}}}", "test"));
        return ads;
    }

    /// <summary>Sets the clock to this number of minutes after noon.</summary>
    private void SetMinute(int minute) => Host.Clock.Advance((new DateTime(2026, 5, 4, 12, 0, 0).AddMinutes(minute) - Clock.LocalNow).TotalSeconds);
}
