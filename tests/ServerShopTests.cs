/*
 * Checks what the shop hands out, for which payment, and how often. The tests send purchases
 * through Buy and BuyStory and compare the reader's energy and diamonds, which start at 100 and
 * 20. A purchase is known by its transaction, so repeated sending mustn't book it again. The last
 * two tests work without requests: they read a shop list and a stored reader directly.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>Purchases for money and for diamonds on the game server.</summary>
public sealed class ServerShopTests : ServerTest
{
    /// <summary>
    /// The expected text is ok, energy and diamonds. "nrg2" adds 70 energy to 100, and "dia1" adds
    /// 50 diamonds to 20. A wrong or missing receipt and an unknown item are refused without any
    /// amounts, which leaves the two spaces; a pack that is too dear is refused with the amounts.
    /// </summary>
    [TestCase("nrg2", "app.corvelle.main.energy2", "1 170 20")]
    [TestCase("dia1", "app.corvelle.main.diamond1promo", "1 100 70")]
    [TestCase("starter", "app.corvelle.main.starter1", "1 160 60", Description = "a pack that was paid for is delivered even if its offer has ended")]
    [TestCase("nrg2", "app.corvelle.main.energy1", "0  ")]
    [TestCase("nrg2", "", "0  ")]
    [TestCase("lanternpack1", "", "0 100 20", Description = "the pack costs 35 diamonds, but the reader has 20")]
    [TestCase("gold", "", "0  ")]
    public void Goods_come_for_their_own_receipt_or_price(string item, string receipt, string expected)
    {
        Server.Clock.Now += TimeSpan.FromDays(9);
        var answer = Buy(Id, "t1", item, receipt);
        Assert.That($"{answer["ok"]} {answer["nrg"]} {answer["diam"]}", Is.EqualTo(expected));
    }

    [Test]
    public void A_transaction_is_booked_once_whoever_sends_it()
    {
        var other = (string)Server.Ask("getid")["id"]!;
        // All three are answered with success, so that a sender stops repeating, but only the
        // first is booked: 20 and 40 make 60, and the other reader keeps 20.
        foreach (var who in new[] { Id, Id, other })
            Assert.That((string?)Buy(who, "t1", "starter", "app.corvelle.main.starter1")["ok"], Is.EqualTo("1"));
        Assert.That(new[] { Id, other }.Select(who => (string?)Home(who)["diam"]), Is.EqualTo(new[] { "60", "20" }));
        Assert.That((string?)Home(Id)["bought_items"], Is.EqualTo("""{"starter":1}"""));
    }

    [Test]
    public void A_refusal_tells_how_things_stand()
    {
        var refusal = Server.Ask("shop_buy", $"id={Id}&item=daily_login_bonus&tid=t1");
        // The 43200 under "next" equals the seconds from noon, where the test clock stands, to
        // midnight.
        Assert.That($"{refusal["ok"]} {refusal["diam"]} {refusal["dlb"]}", Is.EqualTo("""0 20 {"prev":0,"cur":0,"claim":0,"next":43200}"""));
    }

    /// <summary>
    /// The gift is 20 energy. The single-story app, which sends "gid", starts with an empty pool,
    /// the main app with 100.
    /// </summary>
    [TestCase("", "120")]
    [TestCase("gid=101&", "20")]
    public void A_gift_is_given_once(string flavour, string pool)
    {
        Assert.That((string?)Server.Ask("free_buy", $"{flavour}id={Id}")["energie_bonus"], Is.EqualTo(pool));
        Assert.That((string?)Server.Ask("free_buy", $"{flavour}id={Id}")["ok"], Is.EqualTo("0"));
    }

    [Test]
    public void A_story_of_an_event_is_sold_until_its_end_and_stays_with_who_has_it()
    {
        TestBrowser.Send(Server.Page, "", "event=saltmarket&end=2026-01-01T13:00");
        var late = (string)Server.Ask("getid")["id"]!;
        Assert.That((string?)BuyStory(Id, "t1")["ok"], Is.EqualTo("1"));
        // The clock now shows exactly 13:00, the end of the event, so the end itself no longer
        // belongs to the sale. The late reader was created before it, and has the diamonds but not
        // the story.
        Server.Clock.Now += TimeSpan.FromHours(1);
        var answer = BuyStory(late, "t2");
        Assert.That($"{answer["ok"]} {answer["diam"]}", Is.EqualTo("0 20"));
        Assert.That(new[] { Id, late }.Select(who => Server.Ask("chapter_set", $"bk=221&chapitre=1&lg=en&id={who}").ContainsKey("info")),
            Is.EqualTo(new[] { true, false }),
            "only the buyer can open the story");
    }

    [Test]
    public void A_broken_item_spoils_no_other_and_an_empty_promotion_is_none()
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-shop-");
        File.WriteAllText(Path.Join(folder.FullName, "default_remote_config.json"),
            """{"shop":{"shopItems":[{"id":"a"},{"id":"b","diam":1,"productInAppId":"p","productInAppPromo":"","rewards":[{"nrg":5}]}]}}""");
        var mistakes = new List<string>();
        var offer = new Catalogue(folder.FullName, mistakes.Add).Find("b");
        folder.Delete(recursive: true);
        // Single demands exactly one message, so "b" must be read without complaint. Its empty
        // promotion doesn't make it an item for the store's payment; it costs 1 diamond.
        Assert.That((offer.IsPaidInStore(isSingleStory: false), mistakes.Single()),
            Is.EqualTo((false, """default_remote_config.json: {"id":"a"} is left out, because "rewards" is missing""")));
    }

    [Test]
    public void Who_was_stored_before_there_was_a_shop_is_known_and_no_newcomer()
    {
        // Only the id is stored. The members that are missing must get usable values on reading: a
        // fixed early time, no bought items, and gifts that aren't null.
        var stored = JsonSerializer.Deserialize("""{"Id":"a"}""", PlayerJson.Default.Player)!;
        Assert.That((stored.Since, stored.BoughtItems?.Count, stored.Gifts is null), Is.EqualTo((1_700_000_000L, 0, false)));
    }

    private JsonObject Home(string id) => Server.Ask("connect", $"id={id}");

    private JsonObject BuyStory(string id, string transaction) => Server.Ask("shop_buy", $"id={id}&item=side_story&book=221&story=2&tid={transaction}");

    /// <summary>
    /// An empty receipt leaves the field out of the form altogether, which is how a purchase for
    /// diamonds is sent.
    /// </summary>
    private JsonObject Buy(string id, string transaction, string item, string receipt) =>
        Server.Ask("shop_buy", $"id={id}&item={item}&book=-1&story=0&tid={transaction}{(receipt == "" ? "" : $"&receipt={receipt}")}");
}
