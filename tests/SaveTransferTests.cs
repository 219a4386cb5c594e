/*
 * Sends the server the requests of both apps and checks how set_main_player_id copies a
 * single-story save into a library. Forms with bk=101 mean the game within the library, those with
 * gid=101 the app of its own, each with an id from NewReader. If the answer carries the id of the
 * other save, the transfer was done; if it contains oldMainPlayerId, the reader has to choose
 * first. Walk and Step do the reading, and a test moves Server.Clock on where reading must be
 * later than a transfer.
 */
using System.Text.Json.Nodes;

namespace Corvelle.Tests;

/// <summary>Copying a save of the single-story app into the library.</summary>
public sealed class SaveTransferTests : ServerTest
{
    [Test]
    public void The_library_shows_what_the_other_save_has_read()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        Server.Ask("token_save", $"gid=101&id={other}&token_name=firstname&token_value=Ada");
        Server.Ask("chapter_set", $"gid=101&id={other}&chapitre=1");
        Server.Ask("histoire_spendenergie", $"gid=101&id={other}&chapitre=1&scene=1&phrase=1&next=2");
        string transfer = $"id={home}&gameid=1&jid={other}";

        Assert.That((string?)Server.Ask("set_main_player_id", transfer)["id"], Is.EqualTo(other));
        Assert.That((string?)Server.Ask("set_main_player_id", transfer)["id"], Is.EqualTo(other),
            "the same transfer can be requested again, because its response may be lost");
        var book = Server.Ask("connect", $"bk=101&id={home}");
        // The tokens come as a string that itself holds JSON, so they are parsed a second time.
        Assert.That((string?)JsonNode.Parse((string)book["token"]!)!["firstname"], Is.EqualTo("Ada"));
        // The other save went from phrase 1 with next=2, so the library must now stand at 2.
        Assert.That((string?)Server.Ask("histoire_progress", $"bk=101&id={home}")["phrase"], Is.EqualTo("2"));
    }

    [Test]
    public void What_was_read_here_goes_only_when_the_reader_says_so()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        // Both saves get progress of their own, which is what makes the server ask.
        foreach (string reader in new[] { $"bk=101&id={home}", $"gid=101&id={other}" })
        {
            Server.Ask("chapter_set", $"{reader}&chapitre=1");
            Server.Ask("histoire_spendenergie", $"{reader}&chapitre=1&scene=1&phrase=1&next=2");
        }
        // Without overwrite the answer names the library's own save, with "-1" after its id, and
        // nothing is copied.
        var refused = Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}");
        Assert.That(((string?)refused["id"], (string?)refused["oldMainPlayerId"]), Is.EqualTo(($"{home}-1", $"{home}-1")));
        Assert.That((string?)Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}&overwrite=1")["id"], Is.EqualTo(other));
    }

    [Test]
    public void A_transfer_brings_all_of_the_game_again_and_again_and_keeps_what_was_bought_here()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        string library = $"bk=101&id={home}", game = $"gid=101&id={other}", transfer = $"id={home}&gameid=1&jid={other}";
        string story = $"{game}&story=1";
        Server.Ask("connect", game);
        TestBrowser.Send(Server.Page, other, "energy=0&diamonds=0&day=2026-01-01&chapter-game1=2");
        Server.Ask("shop_buy", $"{story}&item=side_story&tid=t1&receipt=app.corvelle.saltlight.lantern.sidestory");
        Walk(story, 1, "2");
        Server.Ask("chapter_end", story);
        // Both saves are brought to the same place, so that the step to 13 below depends on the
        // purchase alone.
        foreach (string reader in new[] { library, game })
            Walk(reader, 1, "2", "3", "4", "5", "6", "7,8", "10", "11");
        // Bought only in the library, so the overwriting transfer could lose it.
        Server.Ask("shop_buy", $"{library}&item=secret_scene&book=101&story=0&tid=t2");

        Assert.That((string?)Server.Ask("set_main_player_id", $"{transfer}&overwrite=1")["id"], Is.EqualTo(other));
        var progress = JsonNode.Parse((string)Server.Ask("connect", $"id={home}")["progress"]!)!;
        // The bonus story, b201 in the library, was read only in the other save, so its progress
        // must have come with the transfer.
        Assert.That((progress["b101"]!["pg"]!.ToJsonString(), progress["b201"]!["pg"]!.ToJsonString()), Is.EqualTo(("[[101,0]]", "[[100]]")));
        Assert.That((string?)Step(library, Server.Ask("histoire_progress", library), "13")["ok"], Is.EqualTo("1"),
            "the secret scene that was bought in the library stays open");

        Assert.That(Server.Ask("set_main_player_id", transfer).ContainsKey("oldMainPlayerId"), Is.False,
            "the reader doesn't have to choose a save if the other one has no new progress");
        // The other save reads on to 12, then the library to 14, each a minute later. Now both
        // have something new since the transfer, and the reader must choose.
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Step(game, Server.Ask("histoire_progress", game), "12");
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Step(library, Server.Ask("histoire_progress", library), "14");
        // The order matters. Without overwrite the server asks and the library stays at 14; only
        // then does overwrite=1 bring it to 12.
        foreach (var (form, phrase) in new[] { (transfer, "14"), ($"{transfer}&overwrite=1", "12") })
        {
            Assert.That(Server.Ask("set_main_player_id", form).ContainsKey("oldMainPlayerId"), Is.EqualTo(phrase == "14"));
            Assert.That((string?)Server.Ask("histoire_progress", library)["phrase"], Is.EqualTo(phrase));
        }
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Walk(story, 1, "2");
        Assert.That(Server.Ask("set_main_player_id", transfer).ContainsKey("oldMainPlayerId"),
            "the reader has to choose a save also if the new progress is in a bonus story");
    }

    [Test]
    public void A_chapter_that_the_other_save_has_not_reached_is_locked_again_and_pays_no_second_time()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        string library = $"bk=101&id={home}";
        string? Diamonds() => (string?)Server.Ask("connect", $"id={home}")["diam"];
        // Reads chapter 2 from its start and ends it. The end is accepted with ok=1 each time,
        // whether or not it pays a diamond.
        void ReadSecond()
        {
            Walk(library, 2, "2");
            Assert.That((string?)Server.Ask("chapter_end", library)["ok"], Is.EqualTo("1"));
        }
        // Sets the diamonds to 0 and the library to chapter 2, so the one counted below comes from
        // the end of that chapter.
        TestBrowser.Send(Server.Page, home, "energy=0&diamonds=0&day=2026-01-01&chapter-101=2");
        ReadSecond();
        Assert.That(Diamonds(), Is.EqualTo("1"));

        Server.Ask("chapter_set", $"gid=101&id={other}&chapitre=1");
        Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}&overwrite=1");
        // The other save is only in chapter 1, so after the transfer the server answers the
        // request for chapter 2 with reload=1.
        Assert.That((string?)Server.Ask("chapter_set", $"{library}&chapitre=2")["reload"], Is.EqualTo("1"));
        // Chapter 1 has to be read to its end and completed before chapter 2 opens again.
        Walk(library, 1, "2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2");
        Server.Ask("chapter_end", library);
        ReadSecond();
        // One diamond is from the first end of chapter 2 and one from chapter 1. The second end of
        // chapter 2 adds nothing.
        Assert.That(Diamonds(), Is.EqualTo("2"), "each chapter gives its diamond only once");
    }

    [Test]
    public void What_was_paid_for_comes_into_one_library_and_energy_comes_once()
    {
        var (first, second) = (NewReader(""), NewReader(""));
        string other = NewReader("gid=101"), game = $"gid=101&id={other}", season = "bk=101&id=";
        (bool IsBought, string? Energy) Take(string home, string jid)
        {
            Assert.That((string?)Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={jid}&overwrite=1")["id"], Is.EqualTo(jid));
            var story = JsonNode.Parse((string)Server.Ask("connect", $"id={home}")["progress"]!)!["b201"]!.AsObject();
            return (!story.ContainsKey("p"), (string?)Server.Ask("connect", $"{season}{home}")["energie"]);
        }
        Walk(game, 1, "2");
        Server.Ask("shop_buy", $"{game}&story=1&item=side_story&tid=t1&receipt=app.corvelle.saltlight.lantern.sidestory");
        // The same save goes into the first library, the second, and the first again. Only the
        // first gets the story and the higher energy, and the repetition leaves it at 150 and adds
        // nothing more.
        Assert.That((Take(first, other), Take(second, other), Take(first, other)), Is.EqualTo(((true, "150"), (false, "100"), (true, "150"))));

        Server.Ask("shop_buy", $"{game}&story=2&item=side_story&tid=t2&receipt=app.corvelle.saltlight.lantern.sidestory");
        Assert.That(Server.Ask("set_main_player_id", $"id={first}&gameid=1&jid={other}").ContainsKey("oldMainPlayerId"), Is.False);
        Assert.That(JsonNode.Parse((string)Server.Ask("connect", $"id={first}")["progress"]!)!["b221"]!.AsObject().ContainsKey("p"), Is.False,
            "a bonus story that was bought since then is available, too");

        // An energy of 90 is set so that any addition by the next transfer would show.
        TestBrowser.Send(Server.Page, first, "energy=0&diamonds=0&day=2026-01-01&energy-101=90");
        string another = NewReader("gid=101");
        Walk($"gid=101&id={another}", 1, "2");
        Assert.That(Take(first, another), Is.EqualTo((true, "90")), "the transfer of another save adds no energy");
        Server.Ask("unlink", $"id={first}");
        Assert.That(Take(second, other), Is.EqualTo((true, "100")), "the purchase is available in the second library, because the first one was deleted");

        // The new library and the other save are linked to the same account before the transfer.
        // This outweighs the order in which libraries received the save: the new library gets the
        // story, and one without the account doesn't.
        string own = NewReader("");
        Server.Ask("fblink", $"id={own}&{AccountOf("ada")}");
        Server.Ask("fblink", $"{game}&{AccountOf("ada")}");
        Assert.That((Take(own, other), Take(NewReader(""), other)), Is.EqualTo(((true, "100"), (false, "100"))),
            "the purchase belongs to the library with the buyer's account, not to the first one");
    }

    [Test]
    public void A_save_can_follow_as_long_as_the_library_lacks_something_that_was_read()
    {
        var (home, other) = (NewReader(""), NewReader("gid=101"));
        string game = $"gid=101&id={other}";
        // The single-story app learns from "mco" in the answer to "connect" that the library has
        // everything. It is missing before the first transfer and again after each new progress or
        // purchase.
        bool IsThere() => Server.Ask("connect", game).ContainsKey("mco");
        Walk(game, 1, "2");
        Assert.That(IsThere(), Is.False);
        Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}");
        Assert.That(IsThere());
        // The reading that follows must be later than the transfer to count as new.
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Walk(game, 1, "2", "3");
        Assert.That(IsThere(), Is.False, "the library lacks what was read since the transfer");
        Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}&overwrite=1");
        Assert.That(IsThere());
        Server.Ask("shop_buy", $"{game}&story=1&item=side_story&tid=t1&receipt=app.corvelle.saltlight.lantern.sidestory");
        Assert.That(IsThere(), Is.False, "the library lacks what was bought since the transfer");
        Server.Ask("set_main_player_id", $"id={home}&gameid=1&jid={other}");
        Assert.That(IsThere());
        // Once the library is deleted, nothing is there any more, so the save could follow again.
        Server.Ask("unlink", $"id={home}");
        Assert.That(IsThere(), Is.False);
    }

    /// <summary>
    /// Starts a chapter anew with reset=1 and takes the steps in order, each from the place that
    /// the answer before it gave. Without any steps, the answer to chapter_set itself is checked.
    /// </summary>
    private void Walk(string reader, int chapter, params string[] nexts)
    {
        var screen = Server.Ask("chapter_set", $"{reader}&chapitre={chapter}&reset=1");
        foreach (string next in nexts)
            screen = Step(reader, screen, next);
        Assert.That((string?)screen["ok"], Is.EqualTo("1"));
    }

    /// <summary>
    /// Takes the place from the last answer, so the request always starts where the server said the
    /// reader is. From phrase 3 with next "4" it sends phrase=3&amp;next=4.
    /// </summary>
    private JsonObject Step(string reader, JsonObject screen, string next) => Server.Ask("histoire_spendenergie",
        $"{reader}&chapitre={screen["chapitre"]}&scene={screen["scene"]}&phrase={screen["phrase"]}&next={next}");

    /// <summary>
    /// An empty form gives an id for the library, "gid=101" one for the app of the single story.
    /// </summary>
    private string NewReader(string app) => (string)Server.Ask("getid", app)["id"]!;
}
