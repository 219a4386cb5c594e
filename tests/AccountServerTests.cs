using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>Who gets which save from the game server.</summary>
public sealed class AccountServerTests
{
    private TestReader _server = null!;

    [SetUp]
    public void Start() => _server = new TestReader();

    [TearDown]
    public void Stop() => _server.Dispose();

    [Test]
    public void An_account_gets_its_save_again_and_only_with_its_token()
    {
        string ada = AccountOf("ada"), first = Get("id", "getid", ada)!;
        Assert.That((Get("id", "getid", ada), Get("id", "getid", $"{ada}&gid=101") == first), Is.EqualTo((first, false)), "each app has its own");
        Assert.That((Get("id", "getid", "fbid=ada"), Get("id", "getid", $"{ada}0")), Is.EqualTo(((string?)null, (string?)null)));
        Assert.That(Get("id", "getid", AccountOf("eve")), Is.Not.EqualTo(first));
    }

    [Test]
    public void A_save_is_linked_to_an_account_that_has_none_yet()
    {
        string mine = Get("id", "getid", "")!, other = Get("id", "getid", "")!, ada = AccountOf("ada");
        Assert.That(Get("ok", "fblink", $"id={mine}&{ada}"), Is.EqualTo("1"));
        Assert.That(Get("ok", "fblink", $"id={mine}&{ada}"), Is.EqualTo("1"), "sent again");
        Assert.That((Get("accountId", "fblink", $"id={other}&{ada}"), Get("id", "getid", ada)), Is.EqualTo((mine, mine)));
        Assert.That(Get("ok", "unlink", $"id={mine}"), Is.EqualTo("1"));
        Assert.That(Get("ok", "fblink", $"id={other}&{ada}"), Is.EqualTo("1"), "what was deleted owns nothing");
    }

    [Test]
    public void A_device_gets_back_what_was_read_on_it_and_where_that_stands()
    {
        string id = Get("id", "getid", "gid=101&connect_idfv=d1")!;
        _server.Ask("connect", $"gid=101&id={id}&deviceId=d1");
        _server.Ask("chapter_set", $"gid=101&id={id}&chapitre=1");
        _server.Ask("token_save", $"gid=101&id={id}&token_name=firstname&token_value=Ada");
        var back = _server.Ask("getid", "gid=101&connect_idfv=d1&deviceId=d1");
        Assert.That(((string?)back["id"], (string?)back["chapitre"], (string?)back["tk"]), Is.EqualTo((id, "1", """{"firstname":"Ada"}""")));
        Assert.That(Get("id", "getid", "gid=101&deviceId=d1"), Is.Not.EqualTo(id), "who begins anew isn't led back");
    }

    [Test]
    public void A_day_of_the_app_with_one_game_brings_energy_and_one_video()
    {
        string id = Get("id", "getid", "gid=101")!, book = $"gid=101&id={id}";
        Assert.That((Get("energieDuJour", "connect", book), Get("dv", "connect", book)), Is.EqualTo(((string?)null, "20")));
        Assert.That((Get("energie", "videodujour", book), Get("energie", "videodujour", book), Get("dv", "connect", book)), Is.EqualTo(("170", (string?)null, (string?)null)));
        _server.Ask("chapter_set", $"{book}&chapitre=1");
        using (var page = new TestBrowser())
            page.Send(_server.Address, $"/?player={id}", "energy=0&diamonds=0&day=2026-01-02&energy-game1=30");
        Assert.That((Get("energieDuJour", "connect", book), Get("energieDuJour", "connect", book), Get("dv", "connect", book)), Is.EqualTo(("120", (string?)null, "20")));
    }

    private string? Get(string member, string action, string form) => _server.Ask(action, form)[member]?.ToString();

    private string AccountOf(string id) => $"fbid={id}&fbid_token={new Signer(SigningKey.Load(_server.DataFolder, null)).ProofOf(id)}";
}
