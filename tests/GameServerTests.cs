/*
 * Tests the game server by its answers to forms, and directly the classes it is built on:
 * PlayerStore, which keeps the players in an SQLite file, ConsoleLines and SigningKey. Server.Ask
 * sends an action with its form, and Server.Post sends content exactly as given; a refusal is an
 * answer whose "ok" is "0". The store tests work in folders of their own and open, close, copy,
 * damage or move players.db in a fixed order, because the contents of the file depend on whether a
 * store has it open. They delete their folder after the last store on it is disposed.
 */
using System.IO.Pipes;
using System.Text;
using System.Text.Json.Nodes;
using Corvelle.Server;
using Microsoft.Data.Sqlite;

namespace Corvelle.Tests;

public sealed class GameServerTests : ServerTest
{
    [Test]
    public void It_answers_what_the_app_asks_at_its_start()
    {
        Assert.That((string?)Server.Ask("config")["lang"], Is.EqualTo("en,fr,es,it,de,pt,pl,ru"));
        // An exact time can be expected, because the server under test doesn't use the real time.
        Assert.That((string?)Server.Ask("ts")["time"], Is.EqualTo("1767268800"));
    }

    [TestCase("getid", "platform=android", "application/x-www-form-urlencoded", "wrong chk")]
    [TestCase("getid", "platform=android&chk=C88DD292C516264EA2A83646BB58CCD2", "application/x-www-form-urlencoded", "wrong chk")]
    [TestCase("getid", "%ff%00=&&&=;", "application/x-www-form-urlencoded", "unreadable form")]
    [TestCase("getid", "{}", "application/json", "not a form")]
    public void A_bad_form_gets_a_signed_refusal(string action, string body, string type, string reason)
    {
        // Post and not Ask, because the body and its type must reach the server as the case gives
        // them. Without a "chk" and with one that doesn't fit, the reason is the same.
        var answer = Server.Post(action, new StringContent(body, Encoding.UTF8, type));
        Assert.That((string?)answer["ok"], Is.EqualTo("0"));
        Assert.That((string?)answer["error"], Is.EqualTo(reason));
    }

    [Test]
    public void A_form_that_is_too_long_is_refused_and_the_next_one_answered()
    {
        // Only little more than allowed: the server closes the connection while a longer form is still being sent, and the client gets no response.
        var form = new FormUrlEncodedContent([KeyValuePair.Create("a", new string('a', 66_000))]);
        Assert.That((string?)Server.Post("config", form)["ok"], Is.EqualTo("0"));
        // The same action as before, now with a short form: the refusal must have been due to the
        // length, and the server must still be running.
        Assert.That(Server.Ask("config").ContainsKey("lang"));
    }

    /// <summary>
    /// An action that doesn't exist, a connect without an id, and an id that contains SQL. The last
    /// one must be taken as a plain value that belongs to nobody.
    /// </summary>
    [TestCase("no_such_action", "")]
    [TestCase("connect", "")]
    [TestCase("chapter_set", "id=' OR 1=1 --&bk=101&chapitre=1")]
    public void What_it_does_not_know_is_refused(string action, string form)
    {
        var answer = Server.Ask(action, form);
        Assert.That((string?)answer["ok"], Is.EqualTo("0"));
        Assert.That(answer.ContainsKey("error"));
    }

    [Test]
    public void A_player_is_still_there_after_a_restart()
    {
        var id = (string?)Server.Ask("getid")["id"];
        Server.Restart();
        Assert.That((string?)Server.Ask("connect", $"id={id}")["diam"], Is.EqualTo("20"));
    }

    [Test]
    public void A_player_that_was_lost_begins_anew_under_the_id_the_app_kept()
    {
        // Has the form of the server's own ids, 32 lowercase hexadecimal digits, but no player
        // with it exists yet.
        const string kept = "0123456789abcdef0123456789abcdef";
        // The two requests are sent one after the other. The first creates the player with the 20
        // diamonds of a beginner and reports the loss; the second finds that player, so "lost" is
        // gone.
        JsonObject first = Server.Ask("connect", $"id={kept}"), second = Server.Ask("connect", $"id={kept}");
        Assert.That(((string?)first["diam"], first.ContainsKey("lost")), Is.EqualTo(("20", true)), "the first response reports that the save was lost");
        Assert.That(((string?)second["diam"], second.ContainsKey("lost")), Is.EqualTo(("20", false)));
    }

    /// <summary>
    /// None of these has the form of an id of this server; the second fails because of its
    /// capitals. Connect gives such a reader a new id, whereas an id in the right form is kept.
    /// </summary>
    [TestCase("p-1", "")]
    [TestCase("0123456789ABCDEF0123456789abcdef", "&bk=101")]
    [TestCase("' OR 1=1 --", "")]
    public void Whoever_comes_with_an_id_from_elsewhere_gets_one_of_ours(string id, string book)
    {
        var known = (string?)Server.Ask("connect", $"id={id}{book}")["fusion_id"];
        // The new id is the part before the first hyphen. Split also works if there is no hyphen.
        Assert.That(PlayerStore.IsId(known!.Split('-')[0]));
        // Coming back with the new id must find the player and hand out no further id.
        var home = Server.Ask("connect", $"id={known.Split('-')[0]}");
        Assert.That(((string?)home["diam"], home.ContainsKey("fusion_id")), Is.EqualTo(("20", false)));
    }

    [Test]
    public void After_a_kill_the_file_alone_has_every_step()
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-killed-");
        string killed = folder.CreateSubdirectory("killed").FullName, copied = folder.CreateSubdirectory("copied").FullName;
        using (var running = new PlayerStore(folder.FullName, Server.Clock, null))
        {
            running.Add(new Player { Id = "p1" });
            // Copied while the store is still open, as a kill would leave the files. SQLite may
            // have the new player just in the "-wal" file at this moment, and closing the store
            // would move it into players.db and hide the case.
            foreach (var name in new[] { "players.db", "players.db-wal" })
                File.Copy(Path.Combine(folder.FullName, name), Path.Combine(killed, name));
        }
        // Opening and closing the store on the copy has to bring the contents of the "-wal" file
        // into players.db. That file alone goes into the third folder, where the player must be
        // found.
        using (new PlayerStore(killed, Server.Clock, null))
            File.Copy(Path.Combine(killed, "players.db"), Path.Combine(copied, "players.db"));
        using (var players = new PlayerStore(copied, Server.Clock, null))
            Assert.That(players.Has("p1"));
        folder.Delete(recursive: true);
    }

    [TestCase(5000)]
    [TestCase(0)]
    public void Damaged_players_are_put_aside_and_reported(int size)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-damaged-");
        var path = Path.Combine(folder.FullName, "players.db");
        // 5000 times "x" is no SQLite file and must be kept under another name. An empty file is
        // reported as well, but there is nothing in it to put aside.
        File.WriteAllText(path, new string('x', size));
        var faults = new List<string>();
        using (var players = new PlayerStore(folder.FullName, Server.Clock, faults.Add))
            players.Add(new Player { Id = "p1" });
        Assert.That(faults, Has.Count.EqualTo(1));
        Assert.That(File.Exists($"{path}.damaged"), Is.EqualTo(size > 0));
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The numbers are the diamonds expected afterwards: 2 is the latest state, 1 the older state
    /// in the backup. With one unreadable save, ann falls back to 1 and ben keeps 2; when the whole
    /// file is lost, both fall back to 1.
    /// </summary>
    [TestCase("UPDATE players SET state = '{' WHERE id = 'ann'", 1, 2, TestName = "An unreadable save is restored from the backup")]
    [TestCase("index page", 2, 2, TestName = "A damaged page that contains only an index loses no data")]
    [TestCase("emptied", 1, 1, TestName = "An emptied file is restored from the backup")]
    [TestCase("gone", 1, 1, TestName = "A missing file is restored from the backup")]
    public void Damage_costs_as_little_as_can_be(string damage, int anns, int bens)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-rescued-");
        var path = Path.Combine(folder.FullName, "players.db");
        using (var players = new PlayerStore(folder.FullName, Server.Clock, null))
        {
            foreach (var id in new[] { "ann", "ben", "cleo" })
                players.Add(new Player { Id = id, Diamonds = 1 });
        }
        // After this opening, the copy "players.db.last" must exist and hold all three players
        // with one diamond each. The changes below are made after it is read.
        using (new PlayerStore(folder.FullName, Server.Clock, null)) { }
        var copy = File.ReadAllBytes($"{path}.last");
        using (var players = new PlayerStore(folder.FullName, Server.Clock, null))
        {
            players.Change("ann", static ann => ann.Diamonds = 2);
            players.Change("ben", static ben => ben.Diamonds = 2);
            players.SetOwner("account/ann", "ann");
            players.Delete("cleo");
        }
        File.WriteAllBytes($"{path}.last", copy);            // the old copy again, because a newer one may contain the changes
        // Done while no store is open, so that the damage is met when the next ones start.
        Damage(path, damage);
        var faults = new List<string>();
        var both = new PlayerStore[2];
        Parallel.For(0, both.Length, i => both[i] = new(folder.FullName, Server.Clock, faults.Add));      // as if both apps started at the same moment
        foreach (var players in both)
        {
            using var _ = players;
            Assert.That((players.Read("ann", static ann => ann.Diamonds), players.Read("ben", static ben => ben.Diamonds)), Is.EqualTo((anns, bens)));
            // Cleo was deleted after the backup was made. The deletion is therefore known where
            // the current file survived, which is where ben still has 2, and unknown where
            // everything came from the backup.
            Assert.That(players.IsDeleted("cleo"), Is.EqualTo(bens == 2));
        }
        // One report for two stores: whichever comes second must find the file already repaired.
        Assert.That(faults, Has.Count.EqualTo(1));
        folder.Delete(recursive: true);
    }

    [Test]
    public void Players_behind_a_link_are_waited_for()
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-linked-");
        string link = Path.Combine(folder.FullName, "players.db"), drive = Path.Combine(folder.FullName, "drive");
        using (var players = new PlayerStore(drive, Server.Clock, null))
            players.Add(new Player { Id = "p1" });
        File.CreateSymbolicLink(link, Path.Combine(drive, "players.db"));
        // The link now points to nothing, as when a drive isn't mounted.
        Directory.Move(drive, $"{drive}.away");
        // The store must fail and name the missing folder. If it began with a new, empty file
        // instead, the readers would seem to have lost their saves.
        Assert.That(() => new PlayerStore(folder.FullName, Server.Clock, null), Throws.InstanceOf<IOException>().With.Message.Contains(drive));
        Directory.Move($"{drive}.away", drive);
        using (var players = new PlayerStore(folder.FullName, Server.Clock, null))
            Assert.That(players.Has("p1"));
        // The link itself must still be there and not have been replaced by a file.
        Assert.That(new FileInfo(link).LinkTarget, Is.Not.Null);
        folder.Delete(recursive: true);
    }

    [Test]
    public void Two_servers_on_one_file_lose_nothing_of_many_readers()
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-shared-");
        using (PlayerStore one = new(folder.FullName, Server.Clock, null), other = new(folder.FullName, Server.Clock, null))
        {
            one.Add(new Player { Id = "p1" });
            // Even steps go to one store and odd steps to the other, 100 each, from several
            // threads at once.
            Parallel.For(0, 200, step => (step % 2 == 0 ? one : other).Change("p1", player => ++player.Diamonds));
            // 220 is the 20 that a new player has plus 200 steps. If Change read and wrote in two
            // separate steps, some additions would overwrite each other and the sum would be
            // smaller.
            Assert.That(one.Read("p1", player => player.Diamonds), Is.EqualTo(220));
        }
        folder.Delete(recursive: true);
    }

    [Test]
    public void A_console_that_stands_still_holds_nobody_up()
    {
        using var pipe = new AnonymousPipeServerStream(PipeDirection.Out);
        // Nothing is read from the pipe until the lines have been added, so a direct write would
        // block as soon as its buffer is full.
        using var reader = new StreamReader(new AnonymousPipeClientStream(PipeDirection.In, pipe.ClientSafePipeHandle));
        var lines = new ConsoleLines(new StreamWriter(pipe) { AutoFlush = true });
        var asked = Task.Run(() =>
        {
            // More than a million characters in all, so that the lines don't fit into the buffer
            // of a pipe.
            for (int line = 0; line < 10_000; line++)
                lines.Add($"{line} {new string('x', 100)}");
        });
        // Adding runs in a task, so that an Add that blocks fails the test after ten seconds and
        // doesn't hang it.
        Assert.That(asked.Wait(TimeSpan.FromSeconds(10)));
        Assert.That(reader.ReadLine(), Does.StartWith("0 "));
    }

    [Test]
    public void What_comes_after_a_full_disk_is_written_again()
    {
        var console = new FullDisk();
        // The block ends before the text is compared, because Dispose has to wait until the lines
        // that were added are written.
        using (var lines = new ConsoleLines(console))
        {
            lines.Add("lost");
            lines.Add("written");
        }
        Assert.That($"{console}".Trim(), Is.EqualTo("written"));
    }

    [Test]
    public void The_key_is_made_once_and_only_its_user_can_read_it()
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-key-");
        var key = SigningKey.Load(folder.FullName, null);
        // The second call must read the key that the first one has stored, not make another.
        Assert.That(SigningKey.Load(folder.FullName, null), Is.EqualTo(key));
        Assert.That(key, Has.Length.EqualTo(30));
        // An empty file counts as a damaged key.
        File.WriteAllText(Path.Combine(folder.FullName, SigningKey.FileName), "");
        var faults = new List<string>();
        var another = SigningKey.Load(folder.FullName, faults.Add);
        // The values are evaluated from left to right: the count is read after the second Load, so
        // it also shows that this call reported nothing.
        Assert.That((another.Length, SigningKey.Load(folder.FullName, faults.Add), faults.Count), Is.EqualTo((30, another, 1)),
            "a damaged key is replaced once");
        // Windows has no Unix file modes, and the call would throw there. The file checked is the
        // one that replaced the damaged key.
        if (!OperatingSystem.IsWindows())
        {
            Assert.That(File.GetUnixFileMode(Path.Combine(folder.FullName, SigningKey.FileName)),
                Is.EqualTo(UnixFileMode.UserRead | UnixFileMode.UserWrite));
        }
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Damages the closed file in the way that the case names. Whatever is not one of the three
    /// known words is run as SQL.
    /// </summary>
    private static void Damage(string path, string damage)
    {
        if (damage == "emptied")
            File.WriteAllBytes(path, []);
        else if (damage == "gone")
            File.Delete(path);
        else if (damage == "index page")
        {
            using var file = File.OpenWrite(path);
            // Skips two pages of 4096 bytes and overwrites the third, bytes 8192 to 12287, with
            // zeros. The case relies on this page holding just an index, so a change to the tables
            // or to the page size can move it.
            file.Position = 2 * 4096;
            file.Write(new byte[4096]);
        }
        else
        {
            // Without pooling the connection really closes at the end of the block and leaves the
            // file free for the stores that open next.
            using var file = new SqliteConnection($"Data Source={path};Pooling=False");
            file.Open();
            using var command = file.CreateCommand();
            command.CommandText = damage;
            command.ExecuteNonQuery();
        }
    }

    private sealed class FullDisk : StringWriter
    {
        /// <summary>
        /// Fails for one particular line and keeps the others, so that ToString shows what was
        /// written after the failure.
        /// </summary>
        public override void WriteLine(string? value)
        {
            if (value == "lost")
                throw new IOException("No space left on device");
            base.WriteLine(value);
        }
    }
}
