/*
 * Checks the web page on which a reader's data and the server's next answers can be changed. Send
 * posts a form as a browser would, and the tests then find out with the app's signed requests
 * whether the change has arrived. The last tests cover who may use the page: both the key in its
 * address and the host name count.
 */
using System.Net;
using System.Text.RegularExpressions;

namespace Corvelle.Tests;

/// <summary>The server's web page for changing a reader's data, used as by a browser.</summary>
public sealed class ServerPageTests : ServerTest
{
    [Test]
    public void It_sets_energy_diamonds_day_and_progress()
    {
        // The reader's own energy and that of book 101 are separate fields. Both are set to 0, so
        // that nothing is left to pay for the step below.
        Assert.That(Send(Id, "energy=0&diamonds=7&day=2026-01-01&energy-101=0&chapter-101=2"), Is.EqualTo(HttpStatusCode.OK));
        var step = Server.Ask("histoire_spendenergie", $"bk=101&id={Id}&chapitre=2&scene=1&phrase=1&next=2");
        Assert.That((string?)step["ok"], Is.EqualTo("0"));
        Assert.That((string?)step["energie"], Is.EqualTo("0"), "the reader is in chapter 2, and has no energy");
        Assert.That((string?)Server.Ask("connect", $"id={Id}")["diam"], Is.EqualTo("7"));
        var book = Server.Ask("connect", $"bk=101&id={Id}");
        Assert.That((string?)book["image"], Is.EqualTo("salt_door"), "the pictures of the skipped chapter count as won");
        Assert.That((string?)book["token"], Does.Contain("firstname"), "the names that she would have typed there aren't missing");

        // The form still gives 0 for book 101, but with the later day the next connect answers
        // 100.
        Send(Id, "energy=0&diamonds=7&day=2026-01-02&energy-101=0&chapter-101=");
        Assert.That((string?)Server.Ask("connect", $"bk=101&id={Id}")["energie"], Is.EqualTo("100"), "the energy is refilled on a new day");
    }

    [Test]
    public void Who_has_no_energy_left_goes_on_by_what_she_has_just_earned()
    {
        Server.Ask("chapter_set", $"bk=102&id={Id}&chapitre=1");
        Send(Id, "energy=0&diamonds=7&day=2026-01-01&energy-102=0");
        // 4 is left although both stores stood at 0 before the step. What the step brings in is
        // counted before its price is taken, so it isn't refused.
        var step = Server.Ask("histoire_spendenergie", $"bk=102&id={Id}&chapitre=1&scene=1&phrase=1&next=2");
        Assert.That($"{step["ok"]} {step["nrj"]}", Is.EqualTo("1 4"));
    }

    [Test]
    public void It_sets_the_score_that_debug_tools_ask_for()
    {
        Server.Ask("chapter_set", $"bk=101&lg=en&id={Id}&chapitre=1");
        Send(Id, "energy=0&diamonds=7&day=2026-01-01&score-101=-2");
        Assert.That((string?)Server.Ask("score", $"bk=101&lg=en&id={Id}")["score"], Is.EqualTo("""{"_":-2}"""));
    }

    [Test]
    public void It_adds_members_to_the_next_answer_only()
    {
        Assert.That(Send("", """action=config&members={"noFX":true}"""), Is.EqualTo(HttpStatusCode.OK));
        Assert.That((bool?)Server.Ask("config")["noFX"], Is.True);
        // The first answer has used the members up.
        Assert.That(Server.Ask("config").ContainsKey("noFX"), Is.False);
    }

    /// <summary>
    /// A list, an unfinished object and an object with the same name twice are refused when the
    /// form is sent, so they can't spoil a later answer.
    /// </summary>
    [TestCase("[1]")]
    [TestCase("{")]
    [TestCase("""{"a":1,"a":2}""")]
    public void Members_that_cannot_be_read_are_refused(string members) =>
        Assert.That(Send("", $"action=config&members={members}"), Is.EqualTo(HttpStatusCode.BadRequest));

    /// <summary>
    /// Both conditions must hold. Server.Page carries the key and Server.Address doesn't; the last
    /// case has the right key, but is refused for its host name.
    /// </summary>
    [TestCase("localhost", true, HttpStatusCode.OK)]
    [TestCase("localhost", false, HttpStatusCode.Forbidden, Description = "without the key: every user of the machine can find out the server's address")]
    [TestCase("elsewhere.example", true, HttpStatusCode.Forbidden)]
    public void It_answers_only_who_has_its_address_on_this_machine(string host, bool hasKey, HttpStatusCode expected) =>
        Assert.That(TestBrowser.Get(hasKey ? Server.Page : new Uri(Server.Address), host), Is.EqualTo(expected));

    [Test]
    public void Each_way_on_from_it_has_its_key()
    {
        Send(Id, "energy=3&diamonds=7&day=2026-01-01");
        foreach (string page in new[] { $"{Server.Page}", $"{Server.Page}&player={Id}" })
        {
            var ways = Regex.Matches(TestBrowser.Read(page), "(?:href|action)=\"(/.*?)\"").Select(static way => way.Groups[1].Value).ToList();
            // Not.Empty is needed because All also passes on an empty list, for instance if the
            // pattern no longer matched. The path and query of Server.Page contain the key, so a
            // link without it fails here.
            Assert.That(ways, Is.Not.Empty.And.All.StartsWith(Server.Page.PathAndQuery));
        }
    }

    private HttpStatusCode Send(string player, string form) => TestBrowser.Send(Server.Page, player, form);
}
