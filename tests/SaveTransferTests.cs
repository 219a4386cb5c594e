using System.Text.Json.Nodes;

namespace Corvelle.Tests;

/// <summary>A save of the app with one game goes over into the library.</summary>
public sealed class SaveTransferTests
{
    private TestReader _server = null!;

    [SetUp]
    public void Start() => _server = new TestReader();

    [TearDown]
    public void Stop() => _server.Dispose();

    [Test]
    public void The_library_shows_what_the_other_save_has_read()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        _server.Ask("token_save", $"gid=101&id={other}&token_name=firstname&token_value=Ada");
        _server.Ask("chapter_set", $"gid=101&id={other}&chapitre=1");
        _server.Ask("histoire_spendenergie", $"gid=101&id={other}&chapitre=1&scene=1&phrase=1&next=2");
        string transfer = $"id={home}&gameid=1&jid={other}";

        Assert.That((string?)_server.Ask("set_main_player_id", transfer)["id"], Is.EqualTo(other));
        Assert.That((string?)_server.Ask("set_main_player_id", transfer)["id"], Is.EqualTo(other), "a lost answer may be asked for again");
        var book = _server.Ask("connect", $"bk=101&id={home}");
        Assert.That((string?)JsonNode.Parse((string)book["token"]!)!["firstname"], Is.EqualTo("Ada"));
        Assert.That((string?)_server.Ask("histoire_progress", $"bk=101&id={home}")["phrase"], Is.EqualTo("2"));
    }

    [Test]
    public void What_was_read_here_goes_only_when_the_reader_says_so()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        foreach (string reader in new[] { $"bk=101&id={home}", $"gid=101&id={other}" })
        {
            _server.Ask("chapter_set", $"{reader}&chapitre=1");
            _server.Ask("histoire_spendenergie", $"{reader}&chapitre=1&scene=1&phrase=1&next=2");
        }
        var refused = _server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}");
        Assert.That(((string?)refused["id"], (string?)refused["oldMainPlayerId"]), Is.EqualTo(($"{home}-1", $"{home}-1")));
        Assert.That((string?)_server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}&overwrite=1")["id"], Is.EqualTo(other));
    }

    private string NewReader(string app) => (string)_server.Ask("getid", app)["id"]!;
}
