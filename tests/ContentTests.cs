/*
 * Runs the app against a local content server and checks what is downloaded, kept, deleted or
 * refused. Pack writes a small demo and starts the app online. StartApp can restart it on the same
 * data folder, with or without a server or built-in resources, which shows what survives on the
 * device. Ask loads a picture, a sound and a text through the app and returns one sentence, which
 * equals Everything when all three are right.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>Downloading pictures, sounds and texts from the content network, and loading them.</summary>
public sealed class ContentTests : EngineTest
{
    private const string Everything = "a picture of 16 × 8, a sound of 0.3 s, a text about rocks";

    private readonly List<string> _log = [];
    private SmallDemo _demo = null!;
    private GameServer? _server;

    /// <summary>
    /// Where the downloaded picture lies on the device. Many tests look for this file to tell a
    /// download from a built-in copy.
    /// </summary>
    private static string RockFile => LocalContentManager.GetLocalContentPath("saltlight/assets/bg/rock-etc.pvr");

    [SetUp]
    public void Pack()
    {
        _demo = new SmallDemo(Folder).Write();
        StartApp(isOnline: true);
    }

    [TearDown]
    public void StopServer() => _server?.Dispose();

    [Test]
    public void What_was_downloaded_serves_without_the_network_and_a_changed_byte_is_fetched_again()
    {
        Assert.That(Ask(), Is.EqualTo(Everything));
        byte[] good = File.ReadAllBytes(RockFile);

        // No server runs from here on, so the answers have to come from the files on the device.
        StartApp(isOnline: false);
        Assert.That(Ask(), Is.EqualTo(Everything));

        // The length stays the same, so a check of the size wouldn't notice this change.
        File.WriteAllBytes(RockFile, [.. good[..^1], 7]);
        StartApp(isOnline: true);
        Assert.That(Ask(), Is.EqualTo(Everything));
        Assert.That(File.ReadAllBytes(RockFile), Is.EqualTo(good));
    }

    [Test]
    public void Five_files_come_at_once_and_a_wrong_one_gives_way_to_the_built_in_copy()
    {
        Resources.Instance.AddFolder(Path.Join(_demo.Target, "resources"));
        File.WriteAllText(Path.ChangeExtension(_demo.Find("network/saltlight/assets/bg/rock"), null), "not what was announced");     // served instead of the compressed file
        var queue = RemoteContentManager.Instance;
        foreach (var item in ContentManager.Instance.Handlers.Values.Where(item => !item.IsReadyToLoad()))
            queue.AddContent(item);
        int most = 0;
        // The condition also takes the measurement: it runs again and again while downloads are
        // going on, and the highest number is kept.
        WaitUntil(() =>
        {
            most = Math.Max(most, queue.GetCurrentDLing().Count);
            return queue.DLWaitingCountForPrio() == 0;
        });
        Assert.That(most, Is.EqualTo(5));
        // Just one file was spoilt, so the five reports come from repeated attempts at it.
        Assert.That(_log.Count(line => line.StartsWith("Wrong Hash for", StringComparison.Ordinal)), Is.EqualTo(5));
        // Ask runs before the file is looked for, as tuples are evaluated from left to right. The
        // picture then comes from the resources and the wrong download isn't kept.
        Assert.That((Ask(), File.Exists(RockFile)), Is.EqualTo((Everything, false)));
        ExpectError("Wrong Hash for");
    }

    [Test]
    public void What_somebody_waits_for_comes_although_its_chapter_is_taken_back()
    {
        int arrived = 0;
        // The list is fixed here, since a query would lose items as they become ready, and the
        // final count would no longer fit.
        var items = ContentManager.Instance.Handlers.Values.Where(item => !item.IsReadyToLoad()).ToList();
        foreach (var item in items)
            VantorRoutineHost.Start(Wait(item));
        // Five downloads may already be running when the items are taken back. The test is about
        // those that still wait in the queue.
        Assert.That(items, Has.Count.GreaterThan(5), "this test needs more files than are downloaded at the same time");
        foreach (var item in items)
            RemoteContentManager.Instance.RemoveContent(item);
        WaitUntil(() => arrived == items.Count);

        async Coroutine Wait(IContentHandler item)
        {
            // The namespace is needed because the local function hides the engine's Wait.
            await Engine.Wait.For(RemoteContentManager.Instance.Fetch(item));
            arrived++;
        }
    }

    [Test]
    public void An_opened_chapter_is_fetched_before_it_is_read()
    {
        VantorRoutineHost.Start(CDNBookAssetsOrderActivator.Instance.ActivateChapter(101, 1));
        WaitUntil(() => File.Exists(RockFile) && ContentManager.Instance.IsAllMandatoryReady());
        Assert.That(ContentManager.Instance.Handlers.Values.Where(item => !item.IsReadyToLoad()), Is.Empty);
        // The demo has no orders for chapter 9. This must end in a message.
        VantorRoutineHost.Start(CDNBookAssetsOrderActivator.Instance.ActivateChapter(101, 9));
        WaitUntil(() => _log.Contains("Book orders for book 101 and chapter 9 not found !"));
        ExpectError("and chapter 9 not found");
    }

    [Test]
    public void A_cleared_folder_is_found_in_any_letter_case_and_fetched_again()
    {
        Ask();
        // The folder is stored as "saltlight", so this succeeds only if letter case is ignored.
        ContentManager.Instance.DeleteLocalCDNDirectory("SaltLight");
        Assert.That(File.Exists(RockFile), Is.False);
        Assert.That((Ask(), File.Exists(RockFile)), Is.EqualTo((Everything, true)));
    }

    [Test]
    public void A_full_device_loses_old_downloads_and_still_gets_what_is_waited_for()
    {
        Show(UI_Alert.Template());
        // Fills the device first, so that there are old downloads to lose.
        Ask();
        // Reports 1000 free bytes from now on, also during the second Ask. That one succeeds
        // nevertheless, because somebody waits for its files.
        RemoteContentManager.Instance.FreeSpace = () => 1000;
        VantorRoutineHost.Start(CDNBookAssetsOrderActivator.Instance.ActivateChapter(101, 1));
        WaitUntil(() => UI_Alert.Instance!.IsShown);
        Assert.That((UI_Alert.Instance!._mainTextLabel.Text, File.Exists(RockFile)), Is.EqualTo(("This device is full. Please make some room.", false)));
        Assert.That((Ask(), File.Exists(RockFile)), Is.EqualTo((Everything, true)));
    }

    [Test]
    public void What_the_network_has_dropped_and_what_never_arrived_leave_the_device()
    {
        Ask();
        // Stands for a download that was broken off, beside the finished file.
        string unfinished = $"{RockFile}.new.part";
        File.WriteAllText(unfinished, "half a picture");
        _demo.Remove("saltlight/backgrounds/rock.png");
        _demo.Pack();
        StartApp(isOnline: true);
        Assert.That((File.Exists(RockFile), File.Exists(unfinished)), Is.EqualTo((false, false)));
        // The sound is still announced, so it must survive the cleaning.
        Assert.That(File.Exists(LocalContentManager.GetLocalContentPath("saltlight/assets/sounds/tone.ogg")), Is.True);
    }

    [Test]
    public void What_the_app_contains_is_neither_kept_nor_downloaded()
    {
        Ask();
        StartApp(isOnline: true, Path.Join(_demo.Target, "resources"));
        // The order matters: the restart has removed the downloaded copy, Ask is served from the
        // resources, and afterwards there is still no download.
        Assert.That((File.Exists(RockFile), Ask(), File.Exists(RockFile)), Is.EqualTo((false, Everything, false)));
    }

    /// <summary>
    /// The device holds version v1 with digest r1. A different digest makes the file unusable even
    /// if the version is the same, and so does another version without a digest.
    /// </summary>
    [TestCase("v1", "r1", true)]
    [TestCase("v1", null, true, TestName = "without a digest the known one stays")]
    [TestCase("v1", "r2", false)]
    [TestCase("v2", null, false)]
    public void A_download_serves_as_long_as_its_version_and_its_digest_are_announced(string hash, string? realHash, bool isReady)
    {
        LocalContentManager.WriteText("a/b.json", "text");
        // This list and the text above imitate an earlier download. Both must be there before the
        // app starts and reads them.
        LocalContentManager.WriteText("config/Main.contents.json", """{"a/b.json":{"hash":"v1","hashr":"r1","type":"Text"}}""");
        StartApp(isOnline: false);
        ContentManager.Instance.AddContentHandlers(new Json { ["a/b.json"] = new Json { ["hash"] = hash, ["hashr"] = realHash, ["type"] = "Text" } }, true);
        var item = ContentManager.Instance.GetHandler("A/B", ignoreExtension: true)!;
        // An announced digest counts first. Without one, v1 keeps the known r1, while v2 has none
        // and falls back to the version itself.
        Assert.That((item.IsReadyToLoad(), item.GetRealHash()), Is.EqualTo((isReady, realHash ?? (hash == "v1" ? "r1" : hash))));
    }

    [Test]
    public void A_new_download_forgets_the_digest_of_the_old_one()
    {
        LocalContentManager.WriteText("a/b.json", "text");
        LocalContentManager.WriteText("config/Main.contents.json", """{"a/b.json":{"hash":"v1","hashr":"r1","type":"Text"}}""");
        StartApp(isOnline: false);
        var item = ContentManager.Instance.GetHandler("a/b.json", ignoreExtension: false)!;
        // Imitates the arrival of a new version without a digest. If r1 were kept, the restarted
        // app would report it instead of v2.
        item.SetHash("v2");
        item.SetRealHash(null);
        VersionManager.Instance.ContentReady(item);
        Host.Advance();                          // saves the list of downloaded files
        StartApp(isOnline: false);
        Assert.That(ContentManager.Instance.GetHandler("a/b.json", ignoreExtension: false)!.GetRealHash(), Is.EqualTo("v2"));
    }

    [TestCase("../stolen.json")]
    [TestCase("/tmp/stolen.json")]
    [TestCase("a/../../stolen.json")]
    [TestCase("")]
    public void No_name_leads_out_of_the_content_folder(string name)
    {
        // Puts real files into the content folder. The empty name could otherwise stand for the
        // whole folder, and its deletion would go unnoticed.
        Ask();
        ContentManager.Instance.AddContentHandlers(new Json { [name] = new Json { ["hash"] = "x", ["type"] = "Text" } }, true);
        ExpectError("no name for content");
        ContentManager.Instance.DeleteLocalCDNDirectory(name);
        ExpectError("no folder of contents");
        Assert.That((ContentManager.Instance.GetHandler(name, false), File.Exists(RockFile)), Is.EqualTo(((IContentHandler?)null, true)));
    }

    /// <summary>
    /// Letters become small before other characters are written as UTF-8 bytes, so both É and é
    /// give _c3_a9. Spaces and brackets become plain underscores, a backslash becomes a slash, and
    /// # turns into _23. The hash goes before the extension, or to the end if there is none.
    /// </summary>
    [TestCase("Main/assets/bg/Été Park (1)-etc.pvr", "main/assets/bg/_c3_a9t_c3_a9_park__1_-etc-HASH.pvr")]
    [TestCase("a\\b#c+d~", "a/b_23c_2bd~-HASH")]
    public void A_path_has_one_name_on_the_network(string path, string expected) =>
        Assert.That(LocalContentManager.ConvertPathToCDN(path, "HASH"), Is.EqualTo(expected.ToLowerInvariant()));

    /// <summary>Starts the app again with the same data.</summary>
    private void StartApp(bool isOnline, string? builtIn = null)
    {
        // The old server goes first, and the field is emptied so that an offline start leaves
        // nothing to dispose of.
        _server?.Dispose();
        _server = null;
        Restart();
        if (builtIn != null)
            Resources.Instance.AddFolder(builtIn);
        // Messages of the previous run must not count in this one.
        _log.Clear();
        if (isOnline)
        {
            _server = GameServer.Start(new ServerOptions { DataFolder = Folder, ContentFolder = _demo.Network });
            App.Start(new Options { DataFolder = Folder, Host = _server.Address });
        }
        else
            App.Prepare(new Options { DataFolder = Folder });
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        _ = ConfigSettings.Instance;
        LogManager.Instance.OnLogUpdate += line => _log.Add(line?.infos ?? "");
        var universe = new Universe();
        // Sets the universe and the story whose contents are meant. Ask can then use short names
        // such as "bg/rock" for a file under saltlight/assets.
        VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = "saltlight" }));
        Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = "lantern" }));
        WaitUntil(() => VersionManager.Instance.IsFullInitialized);
    }

    /// <summary>
    /// The three searches run side by side and may end in any order, so the answers are sorted. A
    /// missing resource doesn't throw here but gives a different sentence, such as a picture
    /// without numbers.
    /// </summary>
    private string Ask()
    {
        var answers = new List<string>();
        async Coroutine FindPicture()
        {
            var size = (await TextureContentHandler.GetResource("bg/rock"))?.Size;
            answers.Add($"a picture of {size?.X} × {size?.Y}");
        }
        async Coroutine FindSound() => answers.Add($"a sound of {(await AudioClipContentHandler.GetResource("sounds/tone"))?.Length:0.0} s");
        async Coroutine FindText()
        {
            string text = await TextContentHandler.GetResource("files/config/book_order_101") ?? "nothing";
            answers.Add($"a text about {(text.Contains("rock") ? "rocks" : text)}");
        }
        foreach (var search in new[] { FindPicture(), FindSound(), FindText() })
            VantorRoutineHost.Start(search);
        WaitUntil(() => answers.Count == 3);
        Host.Advance();                          // saves the list of downloaded files
        return string.Join(", ", answers.Order(StringComparer.Ordinal));
    }
}
