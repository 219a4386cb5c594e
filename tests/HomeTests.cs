/*
 * Plays through the start of the app against a GameServer in the same process: getting and keeping
 * a save, signing in, news, consent, maintenance, clearing the cache and the offered video. Begin
 * starts the server and then the app at its address, and the server's requests are collected in
 * _asked. The tests wait for the state of the screens, press buttons by calling their handlers and
 * compare the requests. Tell changes a coming response, so it has to run before the app sends that
 * request. Restart also ends the server, so Begin or OpenLibrary has to follow it.
 */
using System.Collections.Concurrent;
using Corvelle.Engine;
using Corvelle.Samples;
using Corvelle.Server;
using Microsoft.Data.Sqlite;

namespace Corvelle.Tests;

/// <summary>The first screens of the multi-story app and of the single-story app, with a real game server.</summary>
public sealed class HomeTests : ProgramTest
{
    /// <summary>
    /// Filled by the server's callback while the test reads it, hence the concurrent queue. Clear
    /// it before a step whose requests are to be compared.
    /// </summary>
    private readonly ConcurrentQueue<string> _asked = [];
    private GameServer _server = null!;

    [Test]
    public void A_new_reader_gets_a_save_without_a_question_and_a_known_one_keeps_it()
    {
        OpenLibrary();
        string id = SavesManager.Instance._currentSaveId;
        Assert.That((Asked(), UI_FirstLaunch.Instance!.IsShown), Is.EqualTo(("config graph getid connect", false)));
        // The reminders may be stored after the library has opened, so they are waited for before
        // the restart. Each must have a number other than 0.
        WaitUntil(static () => new[] { "nrj", "15j", "30j" }.All(static reminder => MyPrefs.GetInt($"localnotif_{reminder}") != 0));
        Restart();
        OpenLibrary();
        // "getid" is missing this time, because the app has kept the id from the first start.
        Assert.That((Asked(), SavesManager.Instance._currentSaveId), Is.EqualTo(("config graph connect", id)));
    }

    [Test]
    public void Pages_are_told_once_at_the_start_and_at_once_when_somebody_else_reads()
    {
        Begin(isSingle: false);
        // Waits just for the object and not for the menu: the handler has to be attached before
        // the start has connected, or the first event would be missed.
        WaitUntil(static () => AIO_LoadProgression.Instance != null);
        int connections = 0;
        AIO_LoadProgression.Instance!.OnPlayerConnectedEvent += () => connections++;
        WaitForMenu();
        Assert.That(connections, Is.EqualTo(1));
        _asked.Clear();
        SavesManager.Instance.SetId("0123456789abcdef0123456789abcdef");
        // Checked without running a frame: SetId itself has to raise the event, before the server
        // has answered. The answer that follows must not raise it again.
        Assert.That(connections, Is.EqualTo(2));
        WaitUntil(static () => !LoadingManager.Instance.IsLoading());
        Assert.That((Asked(), connections), Is.EqualTo(("connect", 2)));
    }

    /// <summary>
    /// The limit lies between 299 and 301 seconds away. Below it nothing is asked again; above it
    /// both the library and an open page of a game must be brought up to date.
    /// </summary>
    [TestCase(299, false, false)]
    [TestCase(301, false, true)]
    [TestCase(301, true, true)]
    public void Who_comes_back_to_the_library_after_minutes_finds_what_she_has_read_elsewhere(int secondsAway, bool isAtGame, bool isNew)
    {
        OpenLibrary();
        if (isAtGame)
            AIOGameOverview.Instance!.Open(AIOGameOverview.For(Progression.Instance.GetGame("lantern")!.Seasons[0]));
        // Lets the page settle, so that requests from its opening don't count after the queue is
        // cleared.
        Host.AdvanceSeconds(1.5);
        _asked.Clear();
        Host.SetInFront(false);
        // Stands for another device that has reached chapter 2 with the same save while this app
        // is in the background.
        TestBrowser.Send(_server.Page, SavesManager.Instance._currentSaveId, "energy=0&diamonds=7&day=2026-01-01&chapter-101=2");
        Host.Clock.Advance(secondsAway);
        Host.SetInFront(true);
        // When nothing new is expected, this is true at once. The half second after it then leaves
        // time for an unwanted request to change the text.
        WaitUntil(() => Asked() == (isNew ? "connect" : ""));
        Host.AdvanceSeconds(0.5);
        // The page of the game shows the chapter on its play button; in the library, all labels
        // are searched together.
        string place = isAtGame ? AIOGameOverview.Instance!.Header._playButtonLabel.Text
            : string.Join(' ', Scenes.Find("Library")!.GetBelow<Label>().Select(static label => label.Text));
        Assert.That(place.Contains("Chapter 2"), Is.EqualTo(isNew), place);
    }

    [Test]
    public void An_open_library_follows_its_account_to_the_save_that_another_device_has_linked()
    {
        OpenLibrary();
        FBLinker.Instance.LogIn(true);
        WaitUntil(static () => Scenes.First<SignInPanel>() != null);
        Scenes.First<SignInPanel>()!.Owner.GetBelow<Button>().First(static button => button.Owner.Name == "Ada Brook").Clicked!();
        WaitUntil(static () => SavesManager.Instance.GetCurrentActiveProfile()!.IsLinkedToFacebook());
        string empty = SavesManager.Instance.GetSaveId(), read = "";
        // Plays the other device: it gets a save of its own, reads a chapter with it and links it
        // to the account that is signed in here. Its last request uses this device's id, because
        // the app learns of the other save from the answer to a request of its own.
        async Coroutine ReadElsewhere()
        {
            read = (await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYERID_GET, []))!["id"].Text!;
            await GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, new() { ["id"] = read, ["bk"] = "101", ["chapitre"] = "1" });
            var link = new RequestForm { ["id"] = read };
            GetWWWCrypt.AddNetwork(link, addFB: true, addApple: false);
            await GetWWWCrypt.Ask(ConfigSettings.URL.FACEBOOK_LINK, link);
            await GetWWWCrypt.Ask(ConfigSettings.URL.DAILYLOGINBONUS_CLAIM, new() { ["id"] = empty });      // the next request of this device
        }
        VantorRoutineHost.Start(ReadElsewhere());
        // The app must have changed to the other save without any question to the reader.
        WaitUntil(() => read != "" && SavesManager.Instance.GetSaveId() == read);
    }

    [Test]
    public void Who_goes_on_after_the_server_has_lost_all_saves_is_told_so_and_finds_the_library_as_it_is_now()
    {
        OpenLibrary();
        TestBrowser.Send(_server.Page, SavesManager.Instance.GetSaveId(), "energy=9&diamonds=7&day=2026-01-01&chapter-101=2");
        // The progress was written on the server behind the app's back, so the app is started
        // again to show it.
        Restart();
        OpenLibrary();
        // Empties the table beside the running server, which gives the app an id that the server
        // no longer knows. Without pooling, the file is released at the end of the block.
        using (var players = new SqliteConnection($"Data Source={Path.Join(Folder, "server", "players.db")};Pooling=False"))
        {
            players.Open();
            using var loss = players.CreateCommand();
            loss.CommandText = "DELETE FROM players";
            loss.ExecuteNonQuery();
        }
        // The chapters count from index 0, so this is chapter 2, which the save had reached before
        // the loss.
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[1].Play();
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        Assert.That(UI_Alert.Instance!._mainTextLabel.Text, Is.EqualTo(i18n.Translate("PROFILE_LOST")));
        UI_Alert.Instance.Yes();
        Host.AdvanceSeconds(1);
        string library = string.Join(' ', Scenes.Find("Library")!.GetBelow<Label>().Select(static label => label.Text));
        // After the alert is closed, the library must no longer offer chapter 2 and must be the
        // one page in the frame's history, not a second library on top of the old one.
        Assert.That((library.Contains("Chapter 2"), NavigationService.Instance.CurrentFrame!.BackCount), Is.EqualTo((false, 1)), library);
    }

    [Test]
    public void Without_an_answer_the_reader_decides_when_the_library_is_asked_for_again()
    {
        Begin(isSingle: false);
        // The settings must have arrived before the server goes away, so that the failure hits the
        // library's request and not the first one.
        WaitUntil(static () => ConfigSettings.Instance.IsInit);
        IsServerAway = true;
        // The second function supplies the reason that the alert has to show in place of a general
        // message.
        Services.Set(new ServerKeeper(static () => { }, static () => "The disk is full."));
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true } && AIO_LoadProgression.Instance != null);
        Assert.That(UI_Alert.Instance!._mainTextLabel.Text, Is.EqualTo("The disk is full."));
        ExpectError("Checksum");
        // The server has to be back before Yes is pressed, because that sends the request again.
        IsServerAway = false;
        UI_Alert.Instance!.Yes();
        WaitForMenu();
    }

    [Test]
    public void News_and_a_new_version_are_told_once_in_the_library()
    {
        OpenLibrary();
        Restart();
        Begin(isSingle: false);
        // Placed between Begin, which starts the server, and the wait in which the app connects.
        Tell("connect", """{"actu_id":"7","actu_text":"The lamp is lit.","version_status":"UPDATE_READY"}""");
        WaitForMenu();
        Host.AdvanceSeconds(1.5);
        Assert.That((UI_Confirm.Instance!.IsShown, UI_Actus.Instance!.IsShown), Is.EqualTo((true, false)),
            "the news waits until the question about the new version is answered");
        // Escape answers the question about the version, and the news behind it may then appear.
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        Host.AdvanceSeconds(0.5);
        Assert.That((UI_Confirm.Instance.IsShown, UI_Actus.Instance.IsShown, UI_Actus.Instance.Text), Is.EqualTo((false, true, "The lamp is lit.")));
        Restart();
        Begin(isSingle: false);
        // The same news id as before, but without the new version, so that no question could be
        // what keeps the news away.
        Tell("connect", """{"actu_id":"7","actu_text":"The lamp is lit."}""");
        WaitForMenu();
        Host.AdvanceSeconds(1.5);
        Assert.That(UI_Actus.Instance!.IsShown, Is.False);
    }

    /// <summary>
    /// Three things have to come one after the other: the page about consent, the alert after it is
    /// confirmed, and the news. The test looks at each step to see that the next one hasn't
    /// appeared yet.
    /// </summary>
    [Test]
    public void A_newcomer_is_asked_what_may_be_counted_when_she_first_comes_to_the_library()
    {
        Begin(isSingle: false, isKnown: false);
        Tell("connect", """{"actu_id":"7","actu_text":"The lamp is lit."}""");
        WaitUntil(static () => AIOFirstTimeUserExperience.Instance is { IsShown: true });
        AIOFirstTimeUserExperience.Instance!.Skip(1);
        WaitForMenu();
        Host.AdvanceSeconds(3);
        var (navigation, question) = (NavigationService.Instance, AIOLegalAndPrivacyPage.Instance!);
        // The page about consent lies one step above the library in the same frame, and the news
        // is held back meanwhile.
        Assert.That((navigation.CurrentUI, navigation.CurrentFrame!.BackCount, UI_Actus.Instance!.IsShown), Is.EqualTo((question, 1, false)));
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        Host.AdvanceSeconds(0.5);
        Assert.That((UI_Confirm.Instance!.IsShown, AIOLibrary.Instance!.IsShown), Is.EqualTo((true, true)),
            "Escape asks whether to quit, and the library stays visible");
        // Answers the question about quitting, so that the page about consent can be confirmed
        // next.
        UI_Confirm.Instance.No();
        question.UIClick_ValidateConsent();
        Host.AdvanceSeconds(3);
        Assert.That((UI_Alert.Instance!.IsShown, UI_Actus.Instance.IsShown), Is.EqualTo((true, false)), "the news waits until the alert is closed");
        UI_Alert.Instance.Yes();
        Host.AdvanceSeconds(1);
        // The frame is the default one again, and the news comes at last.
        Assert.That((question.IsShown, navigation.CurrentFrame!.Name, UI_Actus.Instance.IsShown), Is.EqualTo((false, NavigationService.DEFAULT_FRAME, true)));
    }

    [Test]
    public void Without_its_questions_a_first_visit_leads_to_the_library()
    {
        string config = Path.Join(Folder, "broken", "files", "config");
        Directory.CreateDirectory(config);
        File.WriteAllText(Path.Join(config, "ui_ftue.json"), "");
        // This folder has to win over the app's own files, and it must be added before Begin. Its
        // empty ui_ftue.json makes the first visit fail with the error expected below.
        Resources.Instance.AddFolder(Path.Join(Folder, "broken"));
        Begin(isSingle: false, isKnown: false);
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        ExpectError("Cannot find the json file for FTUE");
        // Closing the alert must let the start go on to the library instead of ending it.
        UI_Alert.Instance!.Yes();
        WaitForMenu();
        WaitUntil(static () => AIOLibrary.Instance!.IsShown);
    }

    [Test]
    public void The_play_button_asks_a_new_reader_and_then_opens_the_story()
    {
        Begin(isSingle: true);
        // The pattern is also false while Instance is null, so the wait covers the time before the
        // page exists.
        WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
        Accueil.Instance!.LaunchGame();
        Assert.That(UI_FirstLaunch.Instance!.IsShown);
        UI_FirstLaunch.Instance.Continue();
        WaitUntil(static () => Scenes.ActiveName == SceneService.STANDALONE_GAME_SCENE_NAME);
        Assert.That(Asked(), Does.StartWith("config getid"));

        Restart();
        Begin(isSingle: true);
        WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
        Accueil.Instance!.LaunchGame();
        // A second press while the story is loading must do no harm. The reader is known now, so
        // no question may appear either.
        Accueil.Instance.LaunchGame();
        Assert.That(UI_FirstLaunch.Instance!.IsShown, Is.False);
        WaitUntil(static () => Scenes.ActiveName == SceneService.STANDALONE_GAME_SCENE_NAME);
    }

    [Test]
    public void Who_has_little_energy_is_offered_the_video_of_the_day_once_and_is_paid()
    {
        BeginWithLittleEnergy();
        UI_Confirm.Instance!.Yes();
        // The story began with 90, so 80 are paid for the video. They arrive while the panel of
        // the ad is still open; its button is pressed after that.
        WaitUntil(static () => Energie.GetInstance()!.GameEnergy == 170);
        Scenes.First<AdPanel>()!.Owner.GetBelow<Button>().First().Clicked!();
        WaitUntil(static () => UI_Alert.Instance!.IsShown);
        UI_Alert.Instance!.Yes();
        // Asks for the offer again. It must stay away, because the reward of the day has been
        // used.
        Joueur.VideoDuJourStatic();
        Host.AdvanceSeconds(1);
        Assert.That((ConfigSettings.Settings.dailyRewardAvailable, UI_Confirm.Instance.IsShown), Is.EqualTo((false, false)));
    }

    [Test]
    public void Who_says_no_to_the_video_is_asked_again_when_nothing_is_left()
    {
        BeginWithLittleEnergy();
        UI_Confirm.Instance!.No();
        Host.AdvanceSeconds(1);
        // After a No, the offer must not come back while there is still energy, here 90.
        Joueur.VideoDuJourStatic();
        Host.AdvanceSeconds(1);
        Assert.That(UI_Confirm.Instance.IsShown, Is.False);
        UI_Menu.Instance!.Show();
        // Passes the result in as if the server had answered that the energy is used up. The open
        // menu must hold the question back until it is hidden.
        Energie.GetInstance()!.ParseDecreaseResult(new Json { ["energie"] = "0" });
        Host.AdvanceSeconds(1);
        Assert.That(UI_Confirm.Instance.IsShown, Is.False, "the question waits while the menu covers the story");
        UI_Menu.Instance.Hide();
        Host.AdvanceSeconds(1);
        Assert.That(UI_Confirm.Instance.IsShown);
    }

    [TestCase(true)]
    [TestCase(false)]
    public void A_device_that_has_lost_its_preferences_finds_what_was_read_on_it(bool goesOn)
    {
        // Run twice: first as a new reader, then after the preferences are gone, when the same
        // steps lead to the question whether to go on with the old save.
        void Play()
        {
            Begin(isSingle: true);
            WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
            Accueil.Instance!.LaunchGame();
            WaitUntil(static () => UI_FirstLaunch.Instance!.IsShown);
            UI_FirstLaunch.Instance!.Continue();
        }
        Play();
        WaitUntil(static () => HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null);
        string id = SavesManager.Instance.GetSaveId();
        var opened = VantorRoutineHost.Start(GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, new() { ["id"] = id, ["chapitre"] = "1" }));
        // Also true if Start has returned null. The server must have the chapter before the
        // preferences are cleared, or there would be nothing to find again.
        WaitUntil(() => opened is not { IsRunning: true });
        // Takes the stored id away from the app, while the server's data stays in the folder.
        PreferenceStore.Instance.Clear();
        Restart();
        Play();
        WaitUntil(static () => UI_Confirm.Instance!.IsShown);
        if (goesOn)
            UI_Confirm.Instance!.Yes();
        else
            UI_Confirm.Instance!.No();
        WaitUntil(static () => Scenes.ActiveName == SceneService.STANDALONE_GAME_SCENE_NAME);
        // Yes brings back the old id; No must lead to a different one.
        Assert.That(SavesManager.Instance.GetSaveId() == id, Is.EqualTo(goesOn));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void Who_breaks_a_first_sign_in_off_is_asked_again_and_then_reads(bool isSingle)
    {
        Begin(isSingle);
        if (isSingle)
        {
            WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
            Accueil.Instance!.LaunchGame();
        }
        else
        {
            WaitForMenu();
            // The library gives a reader a save without asking, so the profile is removed here to
            // bring up the question that the other app shows at its play button.
            SavesManager.Instance.GetCurrentActiveProfile()!.DestroyLocally();
        }
        // The first round breaks the sign-in off, the second completes it. The wait at the start
        // of the second round proves that the question has come back.
        foreach (string answer in new[] { "Cancel", "Ada Brook" })
        {
            WaitUntil(static () => UI_FirstLaunch.Instance!.IsShown);
            UI_FirstLaunch.Instance!.FacebookSignIn();
            WaitUntil(static () => Scenes.First<SignInPanel>() != null);
            Scenes.First<SignInPanel>()!.Owner.GetBelow<Button>().First(button => button.Owner.Name == answer).Clicked!();
            // The panel must be gone before the next round, which would otherwise find the old one
            // and press its button.
            WaitUntil(static () => Scenes.First<SignInPanel>() == null);
        }
        WaitUntil(() => SavesManager.Instance.GetCurrentActiveProfile()?.IsLinkedToFacebook() == true);
        WaitUntil(() => isSingle ? Scenes.ActiveName == SceneService.STANDALONE_GAME_SCENE_NAME : !LoadingManager.Instance.IsLoading());
        // The story's scene has no such page, so null is expected there, while the library still
        // has it, hidden. One profile in all shows that the broken sign-in left none behind.
        Assert.That((UI_FirstLaunch.Instance?.IsShown, SavesManager.Instance.GetProfiles().Count), Is.EqualTo((isSingle ? null : (bool?)false, 1)));
    }

    [Test]
    public void Who_changes_her_save_can_read_although_a_bonus_story_of_the_old_one_was_open()
    {
        Begin(isSingle: true);
        WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
        var saves = SavesManager.Instance;
        VantorRoutineHost.Start(saves.FetchSaveId());
        WaitUntil(() => saves.GetSaveId() != "");
        // Leaves a bonus story set that belongs to the first save, which is then removed and
        // replaced by a new one.
        Progression.SetCurrentStory(2, reload: false);
        saves.GetCurrentActiveProfile()!.DestroyLocally();
        VantorRoutineHost.Start(saves.FetchSaveId());
        WaitUntil(() => saves.GetSaveId() != "");
        Accueil.Instance!.LaunchGame();
        // Waits for either outcome, so that a refusal fails at the check below and not after a
        // minute of waiting.
        WaitUntil(static () => HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null || UI_Alert.Instance is { IsShown: true });
        Assert.That(UI_Alert.Instance!.IsShown, Is.False);
    }

    /// <summary>
    /// An order is a number, with or without a type before it. "12" clears every type and "text:13"
    /// the texts, while "sound:13" leaves the text file alone.
    /// </summary>
    [TestCase("12", false)]
    [TestCase("text:13", false)]
    [TestCase("sound:13", true)]
    public void What_was_downloaded_is_thrown_away_once_when_the_server_says_so(string order, bool isKept)
    {
        OpenLibrary();
        string file = LocalContentManager.GetLocalContentPath("Main/words.txt");
        // Makes the file known with the type "Text", which an order for one type is compared with.
        ContentManager.Instance.AddContentHandlers("""{"Main/words.txt":{"hash":"a","type":"Text"}}""", true);
        LocalContentManager.WriteText("Main/words.txt", "old");
        Tell("connect", $$"""{"clearcache":"{{order}}"}""");
        // Makes the app connect again, which brings it the order.
        SceneService.Instance.ReloadScene(null);
        WaitUntil(static () => UI_ClearCache.Instance is { IsShown: true });
        var home = Scenes.Active;
        Assert.That(File.Exists(file), Is.EqualTo(isKept));
        // Clearing ends with a new scene. The order is then repeated with the same number, which
        // the app must recognise as done.
        WaitUntil(() => Scenes.Active != home);
        Tell("connect", $$"""{"clearcache":"{{order}}"}""");
        WaitForMenu();
        Host.AdvanceSeconds(3);
        Assert.That((UI_ClearCache.Instance!.IsShown, CacheHandler.Instance.IsReadyToClearCache), Is.EqualTo((false, false)),
            "the same order doesn't clear the cache again");
    }

    [Test]
    public void Who_presses_play_right_after_a_maintenance_keeps_her_save()
    {
        Begin(isSingle: true);
        WaitUntil(static () => SavesManager.Instance.IsInitialized);
        VantorRoutineHost.Start(SavesManager.Instance.FetchSaveId());
        WaitUntil(static () => SavesManager.Instance.GetSaveId() != "");
        // The id is fetched before the maintenance, so that the app has a save to lose.
        string id = SavesManager.Instance.GetSaveId();
        Restart();
        Begin(isSingle: true);
        // A start in the past and an end of 0 mean a maintenance that has begun and has no known
        // end.
        Tell("config", """{"maintenanceStart":"1","maintenanceEnd":"0"}""");
        WaitUntil(static () => MaintenanceWidget.Instance is { Status: MaintenanceWidget.MaintenanceStatus.In_Progress } && VantorPlatformMain.Instance!.IsInit);
        // Asks for the settings again. Tell altered one response, so this one has no maintenance
        // in it.
        ConfigSettings.Instance.Init();
        WaitUntil(static () => MaintenanceWidget.Instance!.Status == MaintenanceWidget.MaintenanceStatus.None);
        Accueil.Instance!.LaunchGame();
        WaitUntil(static () => Scenes.ActiveName == SceneService.STANDALONE_GAME_SCENE_NAME);
        // Play was pressed as soon as the maintenance was over. The app must still use the stored
        // id and not ask for a new one.
        Assert.That((SavesManager.Instance.GetSaveId(), Asked().Contains("getid")), Is.EqualTo((id, false)));
    }

    /// <summary>
    /// Orders with an unknown type, with zero or with a negative number clear nothing, but the
    /// start must go on in each case.
    /// </summary>
    [TestCase("12", false)]
    [TestCase("nonsense:15", true)]
    [TestCase("0", true)]
    [TestCase("-3", true)]
    public void The_start_goes_on_after_a_cache_was_cleared_well_or_not(string order, bool isKept)
    {
        Begin(isSingle: false);
        LocalContentManager.WriteText("lantern/words.txt", "old");
        Tell("config", $$"""{"clearcache":"{{order}}"}""");
        WaitUntil(static () => ConfigSettings.Instance.IsInit);
        WaitForMenu();
        Assert.That(LocalContentManager.IsLocalContentExist("lantern/words.txt"), Is.EqualTo(isKept));
    }

    [Test]
    public void A_device_introduces_itself_once()
    {
        // Counts in the raw queue, because Asked leaves this action out.
        int Introduced() => _asked.Count(static line => line.StartsWith("register_device", StringComparison.Ordinal));
        OpenLibrary();
        // The device is registered beside the start and not as a part of it. The stored key shows
        // that it is done.
        WaitUntil(static () => MyPrefs.HasKey(VantorPrefs.DEVICE_REGISTER_PARAMETERS));
        Assert.That(Introduced(), Is.EqualTo(1));
        Restart();
        OpenLibrary();
        // Leaves time for a second registration, which must not come. Begin has emptied the queue,
        // so requests of the first start don't count.
        Host.AdvanceSeconds(3);
        Assert.That(Introduced(), Is.Zero);
    }

    /// <summary>
    /// The time is 100 in all cases, and -1 stands for a time that isn't given. An end of 0 means
    /// under way without a known end, an end of 100 is already over, and a start still ahead means
    /// planned, whatever the end is.
    /// </summary>
    [TestCase(-1, -1, "None")]
    [TestCase(110, -1, "Planned")]
    [TestCase(90, 0, "In_Progress")]
    [TestCase(-1, 0, "In_Progress")]
    [TestCase(90, 100, "None")]
    [TestCase(-1, 110, "In_Progress_Dated")]
    [TestCase(105, 110, "Planned")]
    public void A_server_rests_between_the_times_that_it_names(long start, long end, string expected) =>
        Assert.That($"{MaintenanceWidget.StatusOf(start, end, now: 100)}", Is.EqualTo(expected));

    /// <summary>The actions that were requested from the server. "register_device" is left out, because its time varies.</summary>
    private string Asked() => string.Join(' ', _asked.Select(static line => line.Split(' ')[0]).Where(static action => action != "register_device"));

    /// <summary>Adds members to the server's next response to this action.</summary>
    private void Tell(string action, string members) => TestBrowser.Send(_server.Page, "", $"action={action}&members={members}");

    /// <summary>
    /// The queue is emptied first, so that Asked covers this start alone. The server comes before
    /// the app, which needs its address. Both use the test's folder, so a second Begin after a
    /// restart finds the earlier data.
    /// </summary>
    private void Begin(bool isSingle, bool isKnown = true)
    {
        _asked.Clear();
        _server = GameServer.Start(new ServerOptions { DataFolder = Folder, Clock = new HostTime(), OnRequest = _asked.Enqueue });
        App.Start(new Options { DataFolder = Folder, Single = isSingle, Host = _server.Address });
        Services.Set(_server);                   // so that the server stops with the host
        Enter(isKnown: isKnown);
    }

    /// <summary>Begins a story with little energy. The video is offered at the first line, not over the page for the heroine's name.</summary>
    private void BeginWithLittleEnergy()
    {
        Begin(isSingle: true);
        MobileAds.Instance.IsOff = false;
        // The energy arrives with the answer to connect, so it must be set before the play button
        // leads to that request.
        Tell("connect", """{"energie":"90"}""");
        WaitUntil(static () => Accueil.Instance is { _playButton.IsShown: true });
        Accueil.Instance!.LaunchGame();
        WaitUntil(static () => UI_FirstLaunch.Instance!.IsShown);
        UI_FirstLaunch.Instance!.Continue();
        WaitUntil(static () => AIOAvatarSettings.Instance is { IsShown: true });
        // Leaves the offer time to appear, so that the next check really shows that it is held
        // back by the page for the name.
        Host.AdvanceSeconds(2);
        Assert.That(UI_Confirm.Instance!.IsShown, Is.False);
        (AIOAvatarSettings.Instance!._firstNameInput.TextInput, AIOAvatarSettings.Instance._lastNameInput.TextInput) = ("Ada", "Reed");
        // Stores the names and so leaves the page, after which the first line and the offer can
        // come.
        AIOAvatarSettings.Instance.ModifyTokensWithInputFields();
        WaitUntil(static () => UI_Confirm.Instance is { IsShown: true });
    }

    private void OpenLibrary()
    {
        Begin(isSingle: false);
        WaitForMenu();
    }

    /// <summary>
    /// Needs both: the progress has been loaded, and the loading screen is gone. Before the object
    /// exists, the pattern is false and the wait goes on.
    /// </summary>
    private void WaitForMenu() => WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true } && !LoadingManager.Instance.IsLoading());
}
