/*
 * Sends requests straight to the game server, without the app, and checks what it grants for daily
 * gifts, videos, goals and chapters. Tests move Server.Clock to let days or hours pass. Requests
 * that pay carry a tid, and one that comes again with the same tid gets the same answer without a
 * second payment. Several answers hold JSON inside a string, which Inner unpacks.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Tests;

/// <summary>The game server's rewards for coming back each day and for reading.</summary>
public sealed class RewardServerTests : ServerTest
{
    /// <summary>
    /// Gives each request of a series a tid of its own, so that none is taken for a repetition.
    /// </summary>
    private int _claims;

    // T takes the gift, > is a midnight, < sets the clock back by a month, S saves the series, G gives it up.
    [TestCase("", "0,0,0")]
    [TestCase("T", "0,0,1")]
    [TestCase("T>T>T", "2,2,1")]
    [TestCase("T>T>T>", "2,3,0")]
    [TestCase("T>T>T>>", "2,0,0", TestName = "A missed day breaks the series, which can still be saved")]
    [TestCase("T>T>T>>T", "2,0,1")]
    [TestCase("T>T>T>>T>", "0,1,0", TestName = "A broken series that wasn't saved is lost on the next day")]
    [TestCase("T>T>T>>S", "2,3,0")]
    [TestCase("T>T>T>>TST>", "3,4,0")]
    [TestCase("T>T>T>>G", "0,0,0")]
    [TestCase("T>T>T>>>", "0,0,0")]
    [TestCase("T>T>T>>>>>>>>T>", "0,1,0")]
    [TestCase("T>T>T<", "2,3,0", TestName = "Setting the clock back doesn't break the series")]
    [TestCase("SS", "0,0,0", TestName = "A series that isn't broken can't be saved")]
    public void The_series_of_gifts(string days, string expected)
    {
        // prev is the gift taken last and cur today's, both counted from 0. After T>T>T they are 2
        // and 2; a missed day makes cur 0 but keeps prev at 2, so S can bring back cur 3. After
        // one more day prev is lost as well.
        foreach (char what in days)
        {
            if (what is '>' or '<')
                Server.Clock.Now += TimeSpan.FromDays(what == '>' ? 1 : -30);
            else
                Server.Ask(what switch { 'T' => "dlb_claim", 'S' => "shop_buy", _ => "dlb_clear_saving" },
                    $"id={Id}&item=daily_login_bonus&lvl=0&tid={_claims++}");
        }
        var gifts = Inner(Server.Ask("dlb_get", $"id={Id}&lvl=0"), "dlb");
        Assert.That($"{gifts["prev"]},{gifts["cur"]},{gifts["claim"]}", Is.EqualTo(expected));
        // The clock starts at noon and moves by whole days, so midnight is 12 hours away in every
        // case.
        Assert.That((int)gifts["next"]!, Is.EqualTo(12 * 3600));
    }

    [TestCase("2026-03-28", 24)]
    [TestCase("2026-03-29", 23, TestName = "Summer time begins")]
    [TestCase("2026-10-25", 25, TestName = "Summer time ends")]
    public void The_next_gift_comes_at_midnight(string day, int hours)
    {
        // Week 5 means the last Sunday of the month, at two o'clock. A zone made here doesn't
        // depend on the time zones that the machine knows.
        static TimeZoneInfo.TransitionTime AtNight(int month) =>
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, 2, 0, 0), month, 5, DayOfWeek.Sunday);
        var summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1), AtNight(3),
            AtNight(10));
        Server.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.Zero, "here", "here", "summer", [summer]);
        var begin = DateTime.Parse(day, CultureInfo.InvariantCulture);
        // Half past one is before the change, so the whole jump lies ahead: on the short day 23 -
        // 1.5 = 21.5 hours are left, or 77400 seconds.
        Server.Clock.Now = new DateTimeOffset(begin, Server.Clock.Zone.GetUtcOffset(begin)).AddHours(1.5).ToUniversalTime();
        Assert.That((int)Inner(Server.Ask("dlb_get", $"id={Id}&lvl=0"), "dlb")["next"]!, Is.EqualTo((hours - 1.5) * 3600));
    }

    [Test]
    public void A_claim_sent_twice_is_answered_twice_and_paid_once()
    {
        foreach (string _ in new[] { "first", "again, as the answer was lost" })
        {
            var gift = Server.Ask("dlb_claim", $"id={Id}&lvl=0&tid=a");
            // The casts check the kind of value too: ok must be a number here, and the reward a
            // string that contains JSON.
            Assert.That(((int)gift["ok"]!, (string?)gift["reward"]), Is.EqualTo((1, """{"nrg":10}""")));
            Assert.That(Server.Ask("videoEveryXHours", $"id={Id}&tid=b").ContainsKey("rv_xh_reward"));
            Assert.That((string?)Server.Ask("chal_claim", $"id={Id}&achievement_id=2&tid=c")["reward"], Is.EqualTo("""{"diam":4}"""));
        }
        // With a new tid this is a claim of its own, and it is refused because today's gift has
        // been taken.
        var refused = Server.Ask("dlb_claim", $"id={Id}&lvl=0&tid=d");
        Assert.That(((int)refused["ok"]!, refused.ContainsKey("reward")), Is.EqualTo((0, false)));
        Assert.That(Server.Ask("videoEveryXHours", $"id={Id}&tid=e").ContainsKey("rv_xh_reward"), Is.False);
        Assert.That(Server.Ask("chal_claim", $"id={Id}&achievement_id=2&tid=f").ContainsKey("reward"), Is.False);
        var home = Server.Ask("connect", $"id={Id}");
        // Energy and diamonds would be higher if the repeated requests had paid again.
        Assert.That(((string?)home["nrg"], (string?)home["diam"]), Is.EqualTo(("140", "24")));
    }

    [Test]
    public void The_video_pays_again_after_some_hours()
    {
        Server.Ask("videoEveryXHours", $"id={Id}&tid=a");
        Assert.That((int)Server.Ask("videoEveryXHoursGet", $"id={Id}")["rv_xh_sec"]!, Is.EqualTo(4 * 3600));
        Server.Clock.Now += TimeSpan.FromHours(4);
        Assert.That((int)Server.Ask("videoEveryXHoursGet", $"id={Id}")["rv_xh_sec"]!, Is.Zero);
        Assert.That(Server.Ask("videoEveryXHours", $"id={Id}&tid=b").ContainsKey("rv_xh_reward"));
        // Counting from the last video would give a wait of seven days and four hours.
        Server.Clock.Now -= TimeSpan.FromDays(7);
        Assert.That((int)Server.Ask("videoEveryXHoursGet", $"id={Id}")["rv_xh_sec"]!, Is.Zero,
            "the video is available if the clock was set back since the last one");
    }

    [Test]
    public void In_the_app_with_one_game_the_video_pays_there_on_top_of_the_new_day()
    {
        // A reader made for this game, whose energy comes as energie and not as nrg.
        string game = $"id={Server.Ask("getid", "gid=101")["id"]}&gid=101";
        Server.Ask("videoEveryXHours", $"{game}&tid=a");
        Assert.That((string?)Server.Ask("connect", game)["energie"], Is.EqualTo("180"));
    }

    [Test]
    public void The_end_of_a_chapter_tells_how_the_goals_stand()
    {
        string place = $"id={Id}&bk=101";
        var answer = Server.Ask("chapter_set", $"{place}&chapitre=1");
        // Goes through the chapter by sending back the scene, phrase and next of the latest
        // answer, until next is -2. An answer that isn't ok stops the test.
        while ((string?)Inner(answer, "info")["next"] is { } next and not "-2")
        {
            answer = Server.Ask("histoire_spendenergie", $"{place}&chapitre=1&scene={answer["scene"]}&phrase={answer["phrase"]}&next={next}");
            Assert.That((string?)answer["ok"], Is.EqualTo("1"));
        }
        Assert.That((int)Inner(Server.Ask("chapter_end", place), "chal")["1"]!["pg"]!, Is.EqualTo(1));
        // The first call has already reported the progress.
        Assert.That(Server.Ask("chapter_end", place).ContainsKey("chal"), Is.False, "the response lists no goals if there was no progress");
    }

    private static JsonObject Inner(JsonObject answer, string member) => JsonNode.Parse((string)answer[member]!)!.AsObject();
}
