/*
 * Plays stories against a test server that goes away or sends unreadable data, and checks what the
 * reader sees and where the app goes next. IsServerAway makes the app's requests fail, while
 * Server.Ask still reaches the server directly. The order of steps decides which request is hit,
 * so the tests wait for a connection or a line before they cut the server off. WaitUntil then lets
 * the app run until the alert or the new scene is there.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>A story whose current line can't be loaded.</summary>
public sealed class LostScreenTests : ServedTest
{
    [Test]
    public void Who_gets_no_line_twice_may_try_again_and_is_sent_home_the_third_time()
    {
        OpenStory();
        for (int attempt = 1; attempt <= 3; attempt++)
        {
            // Kept to notice the change of scene: the wait below ends when GetInstance no longer
            // gives this player.
            var player = HistoireGoogleFU.GetInstance();
            Joueur.Instance!.OnPlayerConnectedEvent += static () => IsServerAway = true;     // all requests after the connection fail
            WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
            // The server is back before the alert is answered, so the next attempt can connect
            // again and fails only at its line.
            IsServerAway = false;
            UI_Alert.Instance!.Yes();
            WaitUntil(() => HistoireGoogleFU.GetInstance() != player);
            Assert.That(SceneService.GetCurrentSceneType(), Is.EqualTo(attempt < 3 ? SceneType.GAME : SceneType.HOME), $"the scene after failure {attempt}");
        }
        ExpectError("Checksum");
    }

    [Test]
    public void Who_gets_no_next_line_learns_what_keeps_the_server_from_it()
    {
        OpenStory();
        // With the first line loaded, the failure hits the request for the next one.
        WaitUntil(static () => HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null);
        // The second function supplies the reason, which the alert must show word for word.
        Services.Set(new ServerKeeper(static () => { }, static () => "The disk is full."));
        IsServerAway = true;
        VantorRoutineHost.Start(Energie.GetInstance()!.Decrease(false));
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        Assert.That(UI_Alert.Instance!._mainTextLabel.Text, Is.EqualTo("The disk is full."));
        ExpectError("Checksum");
    }

    [Test]
    public void Who_gets_a_line_that_nobody_can_read_is_sent_home()
    {
        // Stored before the story opens, so the first line is already broken: x isn't JSON.
        TestBrowser.Send(Server.Page, "", """action=histoire_progress&members={"info":"x"}""");
        OpenStory();
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        UI_Alert.Instance!.Yes();
        WaitUntil(static () => SceneService.GetCurrentSceneType() == SceneType.HOME);
        ExpectError("JSON");
    }

    [TestCase(false)]
    [TestCase(true)]
    public void A_gift_counts_once_whether_the_failed_report_of_a_chapter_s_end_arrived_or_not(bool hasArrived)
    {
        OpenStory();
        MyPrefs.SetInt(VantorPrefs.PLAYER_TUTO_SEEN + "FREEREADING", 1);
        var reader = new StoryReader(Host, (condition, _) => WaitUntil(condition));
        reader.Names("Ada Reed");
        reader.Line("Rain taps on the glass of the old lighthouse.");
        string who = $"bk=101&id={SavesManager.Instance.GetSaveId()}";
        var screen = Server.Ask("histoire_progress", who);
        // Takes the server to the end of the chapter without the app. Each request names the scene
        // and phrase of the answer before it, so the steps can't be reordered, and the last answer
        // holds the reward read below.
        foreach (string next in new[] { "2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2" })
            screen = Server.Ask("histoire_spendenergie", $"{who}&chapitre=1&scene={screen["scene"]}&phrase={screen["phrase"]}&next={next}");

        var end = new ChapterEnd(Progression.Instance.CurrentChapter, Json.Parse((string?)screen["reward"], "The reward"));
        IsServerAway = true;
        var first = end.Record();
        VantorRoutineHost.Start(first);
        reader.Gift("1");
        // Plays the case in which the server has counted the chapter's end though the app's own
        // report failed. The second report must then succeed without adding the gift again, so
        // both cases end with 21 diamonds.
        if (hasArrived)
            Server.Ask("chapter_end", who);
        reader.Alert();
        IsServerAway = false;
        reader.Alert();
        var second = end.Record();
        var report = VantorRoutineHost.Start(second);
        // Also ends at once if Start returned null.
        WaitUntil(() => report is not { IsRunning: true });
        Assert.That((first.Result, second.Result, CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond)), Is.EqualTo((false, true, 21)));
        ExpectError("Checksum");
        ExpectError("Asset");                    // the test stories have no pictures
    }
}
