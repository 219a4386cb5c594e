/*
 * Checks that the debug window shows the score that the game server holds. The test starts a
 * server, gives the app the same reader and a current book, posts a score change, then opens the
 * window and waits for its label to fill.
 */
using Corvelle.Engine;
using Corvelle.Samples;
using Corvelle.Server;

namespace Corvelle.Tests;

public sealed class DebugMenuTests : AppTest
{
    [Test]
    public void The_score_of_the_game_server_is_told_in_colours()
    {
        const string reader = "5a17119470000000000000000000c0de";
        using var server = GameServer.Start(new ServerOptions { DataFolder = Folder, SampleReader = reader });
        App.UseServer(server.Address, Folder);
        SavesManager.Instance.SetId(reader);
        ConfigSettings.Settings.testBuild = true;
        var library = VantorRoutineHost.Start(HalfRead.Fill());
        WaitUntil(() => library is not { IsRunning: true });
        Progression.Instance.SetCurrentBook(Progression.Instance.GetBook(101));
        TestBrowser.Send(server.Page, "", """action=score&members={"score":"{\"fear\":-1,\"_\":2}"}""");

        var status = new UI_DebugMenuCurrentStatusWindow();
        Show(new SceneObject("Player") { Components = { new HistoireGoogleFU() } }, status.Around("Score", status.Content()));
        WaitUntil(() => status._label.Text.Contains("default"));
        // The member posted as "_" is listed as default and comes first, although it was sent
        // after fear. The 2 is green and the -1 is red.
        Assert.That(status._label.Text, Is.EqualTo(
            "<b>Influence</b>\n   <color=#80ff52>default : 2</color>\n   <color=#ff6f52>fear : -1</color>\n\n<b>Timecode : </b>"));
    }
}
