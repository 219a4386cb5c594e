using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The app on a game server of the test's own, with a new reader who opens the first chapter.</summary>
internal static class StoryOpener
{
    private const string Graph = """{"universes":[{"m_name":"saltlight","d_name":"Saltlight","color":"#224466","games":["lantern"]}],"event_stories":[]}""";

    private const string Lantern = """
        {"id":1,"m_name":"lantern","d_name":"The Lantern Keeper","seasons":[
          {"id":1,"bookid":101,"chapters":2,"tuto":false},
          {"id":2,"bookid":102,"chapters":2,"prev":false,"tokensBookId":101}],
         "images":[{"name":"salt_door","s":1,"ch":1}],
         "sidestory":[{"storyId":1,"bookId":201,"s":1,"tokensBookId":101}]}
        """;

    public static void Open(TestReader server, string folder, Action<Func<bool>> waitUntil)
    {
        App.Prepare(new Options { DataFolder = folder });
        App.Ask(server.Address, server.DataFolder);
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        string games = Path.Join(folder, "built-in", "files", "config", "games");
        Directory.CreateDirectory(games);
        File.WriteAllText(Path.Join(games, "lantern.json"), Lantern);
        File.WriteAllText(Path.Join(games, "..", "games_url.json"), """{"games":[]}""");
        Directory.CreateDirectory(Path.Join(folder, "built-in", "gain"));
        File.WriteAllBytes(Path.Join(folder, "built-in", "gain", "salt_door.png"), Texture.Paint("won", 64, 64, static canvas => canvas.Clear(Look.Ink)).ToPng());
        Resources.Instance.AddFolder(Path.Join(folder, "built-in"));

        AppScenes.Define();
        Bank.Instance.Init();
        SavesManager.Instance.SetId((string)server.Ask("getid")["id"]!);
        var progression = Progression.Instance;
        bool isReady = false;
        IEnumerator<Wait> Load()
        {
            yield return Wait.For(progression.SetStaticGraphJson(Json.Parse(Graph, "test")));
            progression.SetServerGraphJson(Json.Parse(server.Ask("graph").ToJsonString(), "test"));
            string player = SavesManager.Instance.GetSaveId();
            var answer = Json.Parse(server.Ask("connect", $"id={player}").ToJsonString(), "test");
            CurrencyManager.Instance.SetRequestResultCurrencyValues(answer);
            yield return Wait.For(progression.CallbackProgressFromConnectRequest(Json.Parse(answer["progress"].Text, "test")));
            isReady = true;
        }
        VantorRoutineHost.Start(Load());
        waitUntil(() => isReady);
        progression.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        waitUntil(() => HistoireGoogleFU.Instance != null);
        progression.CurrentGame!.IsGameConnected = true;
        HistoireGoogleFU.Instance!.GetStoryProgressOnServer();
    }
}
