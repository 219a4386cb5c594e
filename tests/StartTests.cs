/*
 * Runs the app from its splash to the home scene and checks what must hold on the way: launch
 * counts, file rights, the player's identity, requests to the server and changes of scene. Most
 * tests open the app through the base class and wait on the state of its singletons, while the
 * last ones use the scenes or a LoadingManager directly. Restart ends one run and the next Open
 * begins another on the same data folder, which is how kept data are checked.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>The complete start of the app, with its own game server.</summary>
public sealed class StartTests : ProgramTest
{
    [TestCase(false, "AIO_0_Home")]
    [TestCase(true, "STD_1_Home")]
    public void The_app_comes_from_the_splash_to_its_home(bool isSingle, string home)
    {
        Open(isSingle);
        Host.Advance();
        Assert.That((Scenes.ActiveName, VantorPlatformMain.Instance!.IsFirstLaunch), Is.EqualTo((Splash.Name, true)));
        WaitUntil(() => Scenes.ActiveName == home && VantorPlatformMain.Instance.IsInit);
        // Gives the loading cover time to fade, as both the loading count and the visible cover
        // must be gone.
        Host.AdvanceSeconds(1.5);
        Assert.That(LogManager.Instance.GetLogs().Select(static entry => entry.infos),
            Is.SupersetOf(new[] { "Initializing framework Vantor", "Framework initialized. Ready to use." }));
        Assert.That((LoadingManager.Instance.IsLoading(), IsCovered()), Is.EqualTo((false, false)));
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        Host.Advance();
        Assert.That(UI_Confirm.Instance!._mainTextLabel.Text, Is.EqualTo(i18n.GetInstance().getTranslation("QUITTER_JEU")));
    }

    [Test]
    public void Each_start_of_the_app_counts_as_one_launch()
    {
        Open();
        WaitUntil(() => Scenes.ActiveName == "AIO_0_Home");
        Assert.That(VantorPlatformMain.Instance!.GetNumberOfLaunch(), Is.EqualTo(1));
        // The count has to come from the kept data, since the second run starts afresh.
        Restart();
        Open();
        Host.Advance();
        Assert.That((VantorPlatformMain.Instance!.GetNumberOfLaunch(), VantorPlatformMain.Instance.IsFirstLaunch), Is.EqualTo((2, false)));
    }

    [Test]
    public void Only_the_user_can_read_what_is_kept_of_her()
    {
        // Any of these bits means that someone besides the owner can read the file.
        const UnixFileMode others = UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        OpenHome();
        Restart();                               // the data are written when the program quits
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(Directory.GetFiles(Folder, "device-id", SearchOption.AllDirectories).Single(),
                UnixFileMode.UserRead | others);     // as an older build left it
        OpenHome();
        // Windows has no such file modes, so there no file counts as open and the test passes.
        static bool IsOpen(string file) => !OperatingSystem.IsWindows() && (File.GetUnixFileMode(file) & others) != 0;
        // The two negations together mean that each file others can read must lie in a content
        // folder.
        Assert.That(Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Where(IsOpen), Has.None.Not.Contains("/content/"));
    }

    /// <summary>
    /// The app runs in production mode here. An id last used with the test server is dropped, while
    /// one from production, or from a time when no mode was stored, is kept. The stored mode is
    /// "prod" afterwards in all cases.
    /// </summary>
    [TestCase("test", "")]
    [TestCase("prod", "p-1")]
    [TestCase("", "p-1")]
    public void A_player_of_the_test_server_is_nobody_in_production(string lastMode, string expected)
    {
        App.Prepare(new Options { DataFolder = Folder });
        // Both values must be stored before the platform object is shown, as it reads them while
        // it starts.
        MyPrefs.SetString(VantorPrefs.APP_BUILD_MODE, lastMode);
        MyPrefs.SetString(VantorPrefs.PLAYER_CURRENT_ID, "p-1");
        Show(VantorPlatformMain.Template());
        WaitUntil(() => SavesManager.Instance.IsInitialized);
        Assert.That((SavesManager.Instance._currentSaveId, MyPrefs.GetString(VantorPrefs.APP_BUILD_MODE)), Is.EqualTo((expected, "prod")));
    }

    [Test]
    public void The_server_time_is_asked_when_the_window_comes_back()
    {
        Open();
        Host.Advance();
        // Pausing and resuming the host stands for a window that is left and comes back.
        Host.SetPaused(true);
        Host.SetPaused(false);
        Assert.That(VantorPlatformMain.Instance!.GettingServerTimeStamp, Is.False, "the time isn't requested while the app is starting");
        WaitUntil(() => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Host.AdvanceSeconds(1.5);
        Host.SetPaused(true);
        Host.SetPaused(false);
        Assert.That((VantorPlatformMain.Instance.GettingServerTimeStamp, LoadingManager.Instance.IsLoading()), Is.EqualTo((true, false)),
            "the loading screen isn't shown at once while the time is requested");
        WaitUntil(() => !VantorPlatformMain.Instance.GettingServerTimeStamp);
        Assert.That((GetTimeStamp.GetLastServerTime() > 0, LoadingManager.Instance.IsLoading()), Is.EqualTo((true, false)));
    }

    [Test]
    public void A_server_that_is_gone_is_asked_twice_and_then_the_reader()
    {
        OpenHome();
        Services.Find<GameServer>()!.Dispose();
        VantorPlatformMain.Instance!.GetServerTimeStamp();
        WaitUntil(() => UI_Alert.Instance!.IsShown);
        // Yes answers the first alert and starts another attempt, so the next wait is for the
        // alert of that one.
        UI_Alert.Instance!.Yes();
        WaitUntil(() => UI_Alert.Instance!.IsShown);
        ExpectError("Connection refused");
        Assert.That(LoadingManager.Instance.IsLoading(), "the loading screen stays while the server can't be reached");
        // One call must be enough to end the loading: if each attempt had added to the count, the
        // screen would still be up.
        LoadingManager.Instance.StopLoading();
        Assert.That(LoadingManager.Instance.IsLoading(), Is.False, "all attempts together count as one load");
    }

    [Test]
    public void A_later_scene_takes_over_from_an_earlier_one()
    {
        OpenHome();
        var calls = new List<string>();
        SceneService.Instance.LoadScene(SceneType.GAME, () => calls.Add("game"));
        Host.AdvanceSeconds(0.2);
        SceneService.Instance.LoadScene(SceneType.HOME, () => calls.Add("home"));
        // Home is loaded again under the same name, so only the scene object can show that it is a
        // new one. The game's callback never runs, because the home request came before its scene
        // was shown.
        var before = Scenes.Active;
        Host.AdvanceSeconds(1.2);
        Assert.That((Scenes.ActiveName, Scenes.Active == before), Is.EqualTo(("AIO_0_Home", false)));
        // Home is already active, so the callback runs within the call, with no wait before the
        // check.
        SceneService.Instance.LoadSceneIfNotAlreadyOnIt(SceneType.HOME, () => calls.Add("there"));
        Assert.That(calls, Is.EqualTo(new[] { "home", "there" }));
    }

    [Test]
    public void A_preloader_gives_way_to_its_scene()
    {
        Scenes.Define("loader", static () => [Preloader.Template("next", null)]);
        Scenes.Define("next", static () => []);
        Scenes.Load("loader");
        // The change comes after about half a second: not yet at 0.4, but done at 0.6.
        Host.AdvanceSeconds(0.4);
        Assert.That(Scenes.ActiveName, Is.EqualTo("loader"));
        Host.AdvanceSeconds(0.2);
        Assert.That(Scenes.ActiveName, Is.EqualTo("next"));
    }

    [Test]
    public void A_load_that_outlives_its_scene_does_not_uncover_the_next_one()
    {
        var loading = new LoadingManager();
        // Keeps the end of the first load for later. Clearing drops that load and a new one
        // starts, so the late end must not be counted against the new one.
        Action end = loading.Cover().Dispose;
        loading.ClearLoading();
        loading.StartLoading();
        end();
        Assert.That(loading.IsLoading());
    }

    /// <summary>
    /// False if the home interface isn't there. A cover counts only if it is visible, its canvas is
    /// enabled and it lies at least as high as the dimming cover.
    /// </summary>
    private static bool IsCovered() =>
        Scenes.Find("UI_AiO") is { } home && home.GetBelow<CanvasGroup>()
            .Any(static group => group.Alpha > 0 && group.Owner.Get<Canvas>() is { Enabled: true, Order: >= ZOrder.DimCover });
}
