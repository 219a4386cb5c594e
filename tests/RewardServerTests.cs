using System.Text.Json.Nodes;

namespace Corvelle.Tests;

/// <summary>What the game server gives to who comes back each day and reads on.</summary>
public sealed class RewardServerTests
{
    private TestReader _reader = null!;
    private string _id = "";
    private int _claims;

    [SetUp]
    public void Start()
    {
        _reader = new TestReader();
        _id = (string)_reader.Ask("getid")["id"]!;
    }

    [TearDown]
    public void Stop()
    {
        _reader.Dispose();
        Assert.That(_reader.Faults, Is.Empty);
    }

    // T takes the gift, > is a midnight, S saves the series, G gives it up.
    [TestCase("", "0,0,0")]
    [TestCase("T", "0,0,1")]
    [TestCase("T>T>T", "2,2,1")]
    [TestCase("T>T>T>", "2,3,0")]
    [TestCase("T>T>T>>", "2,0,0", TestName = "A missed day breaks the series, which can still be saved")]
    [TestCase("T>T>T>>T", "2,0,1")]
    [TestCase("T>T>T>>T>", "0,1,0", TestName = "On the next day it is gone")]
    [TestCase("T>T>T>>S", "2,3,0")]
    [TestCase("T>T>T>>TST>", "3,4,0")]
    [TestCase("T>T>T>>G", "0,0,0")]
    [TestCase("T>T>T>>>", "0,0,0")]
    [TestCase("T>T>T>>>>>>>>T>", "0,1,0")]
    [TestCase("SS", "0,0,0", TestName = "What isn't broken can't be saved")]
    public void The_series_of_gifts(string days, string expected)
    {
        foreach (char what in days)
        {
            if (what == '>')
                _reader.Clock.Now += TimeSpan.FromDays(1);
            else
                _reader.Ask(what switch { 'T' => "dlb_claim", 'S' => "shop_buy", _ => "dlb_clear_saving" }, $"id={_id}&item=daily_login_bonus&lvl=0&tid={_claims++}");
        }
        var gifts = Inner(_reader.Ask("dlb_get", $"id={_id}&lvl=0"), "dlb");
        Assert.That($"{gifts["prev"]},{gifts["cur"]},{gifts["claim"]}", Is.EqualTo(expected));
        Assert.That((int)gifts["next"]!, Is.EqualTo(12 * 3600));
    }

    [Test]
    public void A_claim_sent_twice_is_answered_twice_and_paid_once()
    {
        foreach (string _ in new[] { "first", "again, as the answer was lost" })
        {
            var gift = _reader.Ask("dlb_claim", $"id={_id}&lvl=0&tid=a");
            Assert.That(((int)gift["ok"]!, (string?)gift["reward"]), Is.EqualTo((1, """{"nrg":10}""")));
            Assert.That(_reader.Ask("videoEveryXHours", $"id={_id}&tid=b").ContainsKey("rv_xh_reward"));
            Assert.That((string?)_reader.Ask("chal_claim", $"id={_id}&achievement_id=2&tid=c")["reward"], Is.EqualTo("""{"diam":4}"""));
        }
        var refused = _reader.Ask("dlb_claim", $"id={_id}&lvl=0&tid=d");
        Assert.That(((int)refused["ok"]!, refused.ContainsKey("reward")), Is.EqualTo((0, false)));
        Assert.That(_reader.Ask("videoEveryXHours", $"id={_id}&tid=e").ContainsKey("rv_xh_reward"), Is.False);
        Assert.That(_reader.Ask("chal_claim", $"id={_id}&achievement_id=2&tid=f").ContainsKey("reward"), Is.False);
        var home = _reader.Ask("connect", $"id={_id}");
        Assert.That(((string?)home["nrg"], (string?)home["diam"]), Is.EqualTo(("140", "24")));
    }

    [Test]
    public void The_video_pays_again_after_some_hours()
    {
        _reader.Ask("videoEveryXHours", $"id={_id}&tid=a");
        Assert.That((int)_reader.Ask("videoEveryXHoursGet", $"id={_id}")["rv_xh_sec"]!, Is.EqualTo(4 * 3600));
        _reader.Clock.Now += TimeSpan.FromHours(4);
        Assert.That((int)_reader.Ask("videoEveryXHoursGet", $"id={_id}")["rv_xh_sec"]!, Is.Zero);
        Assert.That(_reader.Ask("videoEveryXHours", $"id={_id}&tid=b").ContainsKey("rv_xh_reward"));
    }

    [Test]
    public void In_the_app_with_one_game_the_video_pays_there_on_top_of_the_new_day()
    {
        string game = $"id={_reader.Ask("getid", "gid=101")["id"]}&gid=101";
        _reader.Ask("videoEveryXHours", $"{game}&tid=a");
        Assert.That((string?)_reader.Ask("connect", game)["energie"], Is.EqualTo("180"));
    }

    [Test]
    public void The_end_of_a_chapter_tells_how_the_goals_stand()
    {
        string place = $"id={_id}&bk=101";
        var answer = _reader.Ask("chapter_set", $"{place}&chapitre=1");
        while ((string?)Inner(answer, "info")["next"] is { } next and not "-2")
        {
            answer = _reader.Ask("histoire_spendenergie", $"{place}&chapitre=1&scene={answer["scene"]}&phrase={answer["phrase"]}&next={next}");
            Assert.That((string?)answer["ok"], Is.EqualTo("1"));
        }
        Assert.That((int)Inner(_reader.Ask("chapter_end", place), "chal")["1"]!["pg"]!, Is.EqualTo(1));
        Assert.That(_reader.Ask("chapter_end", place).ContainsKey("chal"), Is.False, "nothing has moved");
    }

    private static JsonObject Inner(JsonObject answer, string member) => JsonNode.Parse((string)answer[member]!)!.AsObject();
}
