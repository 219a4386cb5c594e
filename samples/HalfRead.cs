/*
 * Feeds Progression and CurrencyManager with fixed data in place of a server's answers. Fill goes
 * from the general to the particular: the static graph, the books, the progress in them, then the
 * event groups, which are initialized once all of that is loaded. Library and Progress describe
 * the same seven books and have to be changed together.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Fills the library as for a reader who is in the middle of some stories, for samples without a game server.</summary>
internal static class HalfRead
{
    /// <summary>
    /// Each value is itself JSON inside a string, hence the escaped quotes. The whole text is
    /// handed over as one string, too.
    /// </summary>
    private const string Library = """
        {
          "101": "{\"cc\":3}", "102": "{\"cc\":1}", "103": "{\"cc\":1}", "121": "{\"cc\":3}", "131": "{\"cc\":3}",
          "201": "{\"bk\":\"101\",\"index\":\"1\",\"p\":\"diam\",\"ch\":\"3\",\"sc\":\"2\"}",
          "202": "{\"bk\":\"101\",\"index\":\"2\",\"p\":\"diam\",\"ch\":\"2\",\"sc\":\"2\"}"
        }
        """;

    /// <summary>
    /// The ids are those of Library with a "b" in front, such as "b201" for "201", but the values
    /// are plain nested objects here.
    /// </summary>
    private const string Progress = """
        {
          "b101": { "cc": 3, "pg": [[100, 50, -1]], "energie": "80", "lc": [{ "ch": 2, "ts": 1700000000 }] },
          "b102": { "cc": 1, "pg": [[-1]] }, "b103": { "cc": 1, "pg": [[-2]] },
          "b121": { "cc": 3, "pg": [[100, -1, -1, -2]], "energie": "0", "lc": [{ "ch": 2, "ts": 1600000000 }] },
          "b201": { "bk": "101", "index": "1", "p": "diam", "ch": "3", "sc": "2", "pg": [[-1]] },
          "b202": { "bk": "101", "index": "2", "p": "diam", "ch": "2", "sc": "2", "pg": [[-1]] },
          "b131": { "cc": 3, "p_nrj": "1", "pg": [[100, -1, -1]], "energie": "80", "lc": [{ "ch": 1, "ts": 1500000000 }] }
        }
        """;

    public static async Coroutine Fill()
    {
        var graph = await ConfigFilesService.Instance.GetConfigJSON("graph");
        await Progression.Instance.SetStaticGraphJson(graph);
        Progression.Instance.SetServerGraphJson(new Json { ["books"] = Library });
        await Progression.Instance.CallbackProgressFromConnectRequest(Json.Parse(Progress, "The sample's progress"));
        foreach (var group in Progression.Instance.GetAllEventStories())
            group.Init();
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Energy, 42);
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 128);
    }
}
