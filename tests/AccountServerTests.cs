/*
 * Asks a running game server for saves and checks which id comes back for an account, a device or
 * a save that no longer exists. The requests are forms built from ids, app numbers and the account
 * fields of AccountOf; Get sends one and picks a single member from the answer. A null there means
 * that the answer lacks the member, which is how many tests recognise a refusal. The server keeps
 * its players between requests, so the order of calls within a test is part of what it checks.
 * Some tests restart the server to see that a result doesn't depend on its memory.
 */
using Microsoft.Data.Sqlite;

namespace Corvelle.Tests;

/// <summary>Tests which save the game server returns for an account or a device.</summary>
public sealed class AccountServerTests : ServerTest
{
    [Test]
    public void An_account_gets_its_save_again_and_only_with_its_token()
    {
        string ada = AccountOf("ada"), first = Get("id", "getid", ada)!;
        // The same account is asked for twice without gid and once with gid=101. Saves belong to
        // an app as well as an account, so only the two equal forms may give the same id.
        Assert.That((Get("id", "getid", ada), Get("id", "getid", $"{ada}&gid=101") == first), Is.EqualTo((first, false)),
            "an account has different saves in the two apps");
        // The first form has no token and the second has a 0 too many at its end. Both must give
        // no id at all, not a new save.
        Assert.That((Get("id", "getid", "fbid=ada"), Get("id", "getid", $"{ada}0")), Is.EqualTo(((string?)null, (string?)null)));
        Assert.That(Get("id", "getid", AccountOf("eve")), Is.Not.EqualTo(first));
    }

    [Test]
    public void A_save_is_linked_to_an_account_that_has_none_yet()
    {
        // The empty forms name neither account nor device, so each call is expected to make a save
        // of its own.
        string mine = Get("id", "getid", "")!, other = Get("id", "getid", "")!, ada = AccountOf("ada");
        Assert.That(Get("ok", "fblink", $"id={mine}&{ada}"), Is.EqualTo("1"));
        Assert.That(Get("ok", "fblink", $"id={mine}&{ada}"), Is.EqualTo("1"), "the same link can be requested again");
        // The account keeps its first save: the answer to the second link has no ok but names that
        // save in accountId, and other stays unlinked.
        Assert.That((Get("accountId", "fblink", $"id={other}&{ada}"), Get("id", "getid", ada)), Is.EqualTo((mine, mine)));
        Assert.That(Get("ok", "unlink", $"id={mine}"), Is.EqualTo("1"));
        Assert.That(Get("ok", "fblink", $"id={other}&{ada}"), Is.EqualTo("1"), "an account can be linked again after its save was deleted");
    }

    /// <summary>
    /// Each case gives what was done with the device's save, what was done with the account's save,
    /// and whether the first replaces the second. The account's save gives way only if nothing was
    /// done with it and the other was read. A claim (dlb_claim) counts as something done even
    /// without a chapter, and two empty saves leave the account with its own.
    /// </summary>
    [TestCase("chapter_set bk=101&chapitre=1", "", true)]
    [TestCase("chapter_set bk=101&chapitre=1", "chapter_set bk=102&chapitre=1", false)]
    [TestCase("chapter_set bk=101&chapitre=1", "dlb_claim tid=t1", false)]
    [TestCase("", "", false)]
    public void An_empty_save_of_an_account_gives_way_to_one_that_was_read(string done, string doneByAccount, bool givesWay)
    {
        string mine = Get("id", "getid", "")!, ada = AccountOf("ada"), accounts = Get("id", "getid", ada)!;
        // A step is an action and its form, separated by a space, and the id is put in front of
        // the form. "chapter_set bk=101&chapitre=1" becomes the action chapter_set with
        // id=…&bk=101&chapitre=1. Empty steps are left out, because they have no second part to
        // split off.
        foreach (var (id, step) in new[] { (mine, done), (accounts, doneByAccount) }.Where(static one => one.Item2 != ""))
            Server.Ask(step.Split(' ')[0], $"id={id}&{step.Split(' ')[1]}");
        Assert.That((Get("ok", "fblink", $"id={mine}&{ada}"), Get("id", "getid", ada)), Is.EqualTo(givesWay ? ("1", mine) : (null, accounts)));
        var first = Server.Ask("connect", $"id={accounts}&{ada}");
        Assert.That(((string?)first["fusion_id"], first.ContainsKey("deleted")), Is.EqualTo((givesWay ? mine : null, false)),
            "the device that signed in first gets the save that has replaced its own");
    }

    [Test]
    public void An_empty_save_that_gave_way_leads_to_its_successor_after_a_restart_too()
    {
        // gid=101 is part of every form here, because a save of another app wouldn't be compared
        // with these.
        string ada = $"gid=101&{AccountOf("ada")}", empty = Get("id", "getid", "gid=101")!, read = Get("id", "getid", "gid=101")!;
        Server.Ask("connect", $"gid=101&id={empty}&deviceId=phone");
        Server.Ask("fblink", $"id={empty}&{ada}");
        Server.Ask("chapter_set", $"gid=101&id={read}&chapitre=1");
        Assert.That(Get("ok", "fblink", $"id={read}&{ada}"), Is.EqualTo("1"));
        // The link from the empty save to its successor must be found in what the server has
        // stored, since the restart discards what it held in memory.
        Server.Restart();
        var first = Server.Ask("connect", $"id={empty}&{ada}");
        Assert.That(((string?)first["fusion_id"], first.ContainsKey("deleted")), Is.EqualTo((read, false)));
    }

    [Test]
    public void A_save_has_one_account_and_the_next_one_gets_its_own()
    {
        // Nora's save already has an account, so linking Émile's to it must not share it. The
        // accountId in the answer is then a save of his own, which getid confirms.
        string noras = Get("id", "getid", AccountOf("nora"))!, emile = AccountOf("emile"), emiles = Get("accountId", "fblink", $"id={noras}&{emile}")!;
        Assert.That((emiles == noras, Get("id", "getid", emile), Get("id", "getid", AccountOf("nora"))), Is.EqualTo((false, emiles, noras)));
        Get("ok", "unlink", $"id={noras}&linked=0");
        Assert.That(Get("id", "getid", AccountOf("nora")), Is.EqualTo(noras), "an app that doesn't know the account (linked=0) can't delete its save");
    }

    [Test]
    public void What_was_deleted_on_one_device_is_the_same_new_save_on_all_others()
    {
        string ada = AccountOf("ada"), old = Get("id", "getid", ada)!;
        Get("ok", "unlink", $"id={old}");
        // The deletion is repeated on purpose: a second request for the same id must not disturb
        // what follows.
        Get("ok", "unlink", $"id={old}");
        string present = Get("fusion_id", "connect", $"id={old}&{ada}")!;
        // This request carries no account, so the server can't lead it to the new save and has to
        // refuse it.
        var step = Server.Ask("chapter_set", $"id={old}&bk=101&chapitre=1");
        Assert.That(((string?)step["ok"], (string?)step["deleted"]), Is.EqualTo(("0", old)),
            "the refusal names the deleted save, so that the app connects again");
        Assert.That((Get("id", "getid", ada), Get("fusion_id", "connect", $"id={old}&{ada}")), Is.EqualTo((present, present)));
        Assert.That(Get("fusion_id", "connect", $"id={old}"), Is.Not.EqualTo(present), "the old id without the account doesn't lead to the new save");
    }

    [Test]
    public void A_save_that_two_accounts_had_and_an_earlier_version_deleted_comes_back_to_neither()
    {
        string noras = Get("id", "getid", AccountOf("nora"))!, emiles = Get("id", "getid", AccountOf("emile"))!;
        // Without pooling, disposing the connection really closes the database file, so no handle
        // is left open when the server starts again.
        using (var players = new SqliteConnection($"Data Source={Path.Combine(Server.DataFolder, "server", "players.db")};Pooling=False"))
        {
            players.Open();
            using var change = players.CreateCommand();
            // Builds a state that requests can't easily reach: both accounts own Nora's id, and
            // the player with that id is gone.
            change.CommandText = $"UPDATE owners SET player = '{noras}' WHERE player = '{emiles}'; DELETE FROM players WHERE id = '{noras}'";
            change.ExecuteNonQuery();
        }
        Server.Restart();
        // Nora connects first and gets a new save. Émile's account still pointed to the same
        // deleted id, so he must get neither that one nor hers.
        string present = Get("fusion_id", "connect", $"id={noras}&{AccountOf("nora")}")!;
        Assert.That(Get("id", "getid", AccountOf("emile")), Is.Not.EqualTo(present).And.Not.EqualTo(noras));
    }

    [Test]
    public void Players_that_were_lost_come_back_with_their_accounts()
    {
        // The test makes up this id, so the server has no player for it, as if its data had been
        // lost. The first connect has to accept it instead of handing out another.
        const string kept = "0123456789abcdef0123456789abcdef";
        string ada = AccountOf("ada");
        Server.Ask("connect", $"bk=101&id={kept}");
        Server.Ask("connect", $"id={kept}&{ada}");
        Assert.That(Get("id", "getid", ada), Is.EqualTo(kept));
        // Replacing each 0 by 1 gives a different id that the server doesn't know either. Here the
        // account decides, and fusion_id leads back to the kept save.
        Assert.That(Get("fusion_id", "connect", $"id={kept.Replace('0', '1')}&{ada}"), Is.EqualTo(kept));
        Assert.That(Get("diam", "connect", $"id={kept}&fbid=eve&fbid_token=old"), Is.EqualTo("20"),
            "an expired account token doesn't block a save whose id is known");
    }

    [Test]
    public void An_account_that_signs_in_on_many_devices_at_once_gets_one_save()
    {
        // One row for each account and one column for each device. Every parallel call writes its
        // own cell, so the array needs no lock.
        var ids = new string?[20, 8];
        for (int account = 0; account < 20; account++)
        {
            string form = AccountOf($"reader{account}");
            Parallel.For(0, 8, new ParallelOptions { MaxDegreeOfParallelism = 8 }, device => ids[account, device] = Get("id", "getid", form));
        }
        // More than 20 ids would mean that an account got two saves in a race. A null beside 20
        // ids would count as one value more and fail too.
        Assert.That(ids.Cast<string?>().Distinct().Count(), Is.EqualTo(20));
    }

    [Test]
    public void A_device_gets_back_what_was_read_on_it_and_where_that_stands()
    {
        string id = Get("id", "getid", "gid=101&connect_idfv=d1")!;
        Server.Ask("connect", $"gid=101&id={id}&deviceId=d1");
        Server.Ask("chapter_set", $"gid=101&id={id}&chapitre=1");
        Server.Ask("token_save", $"gid=101&id={id}&token_name=firstname&token_value=Ada");
        var back = Server.Ask("getid", "gid=101&connect_idfv=d1&deviceId=d1");
        Assert.That(((string?)back["id"], (string?)back["chapitre"], (string?)back["tk"]), Is.EqualTo((id, "1", """{"firstname":"Ada"}""")));
        Assert.That(Get("id", "getid", "gid=101&deviceId=d1"), Is.Not.EqualTo(id), "without connect_idfv, the device gets a new save");

        // The account's save is connected on d1 later than the device's own, and still the device
        // alone must get its own back. Once that one is linked to an account as well, neither may
        // be handed out.
        string account = Get("id", "getid", $"gid=101&{AccountOf("ada")}")!;
        Server.Ask("connect", $"gid=101&id={account}&deviceId=d1");
        Assert.That(Get("id", "getid", "gid=101&connect_idfv=d1"), Is.EqualTo(id), "a device isn't given the save that belongs to an account");
        Server.Ask("fblink", $"gid=101&id={id}&{AccountOf("eve")}");
        Assert.That(Get("id", "getid", "gid=101&connect_idfv=d1"), Is.Not.EqualTo(id));
    }

    [Test]
    public void A_day_of_the_app_with_one_game_brings_energy_and_one_video()
    {
        string id = Get("id", "getid", "gid=101")!, book = $"gid=101&id={id}";
        Assert.That((Get("energieDuJour", "connect", book), Get("dv", "connect", book)), Is.EqualTo(((string?)null, "20")));
        // The tuple is evaluated from left to right: the first videodujour brings energy, the
        // second brings none, and connect then no longer offers dv.
        Assert.That((Get("energie", "videodujour", book), Get("energie", "videodujour", book), Get("dv", "connect", book)),
            Is.EqualTo(("170", (string?)null, (string?)null)));
        Server.Ask("chapter_set", $"{book}&chapitre=1");
        // The form of the server's page changes the player's stored values and day. After that,
        // one connect brings energieDuJour, the next doesn't, and dv is offered again.
        TestBrowser.Send(Server.Page, id, "energy=0&diamonds=0&day=2026-01-02&energy-game1=30");
        Assert.That((Get("energieDuJour", "connect", book), Get("energieDuJour", "connect", book), Get("dv", "connect", book)),
            Is.EqualTo(("120", (string?)null, "20")));
    }

    /// <summary>
    /// Turns the member into text, so that tests compare strings such as "20"; a missing member
    /// gives null instead of an exception.
    /// </summary>
    private string? Get(string member, string action, string form) => Server.Ask(action, form)[member]?.ToString();
}
