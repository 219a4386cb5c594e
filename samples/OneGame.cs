using System.Globalization;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The app with one game, and a reader in the middle of it, for samples that need no server.</summary>
internal static class OneGame
{
    /// <summary>How long the story of the event can still be had.</summary>
    public const int SecondsOfEvent = 40;

    public static SceneObject Root(params SceneObject[] screens)
    {
        (ConfigSettings.Settings.aioBuild, ConfigSettings.Settings.appName, ConfigSettings.Settings.appDisplayName) = (false, "lantern", "The Lantern Keeper");
        return Screens.Root([.. screens, UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template()]);
    }

    /// <summary>Where a tab is. Its page may have the same name.</summary>
    public static Vector2 Tab(string name) => Scenes.Find("PageTabs")!.Find($"Tabs/{name}")!.Rect.WorldCenter;

    public static async Coroutine Fill()
    {
        Bank.Instance.Init();
        await Progression.Instance.SetStaticGraphJson(await ConfigFilesService.Instance.GetConfigJSON("graph"));
        string end = new DateTimeOffset(Clock.UtcNow.AddSeconds(SecondsOfEvent), TimeSpan.Zero).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        await Read($$"""
            {
              "s0": { "sl": [3, 1, 0, 0], "pg": [[100, 50, -1], [-1], [-2], [-2]], "lc": [{ "ch": 2, "ts": 1700000000 }] },
              "v1": { "p": "diam", "ch": "3", "sc": "2", "pg": [0] }, "v2": { "p": "diam", "ch": "2", "pg": [0] },
              "v3": { "p": "diam", "ch": "4", "sc": "2", "pg": [0] }, "v4": { "p": "diam", "ch": "5", "sc": "2", "pg": [0] },
              "v5": { "p": "diam", "x2": "{{end}}", "pg": [0] }
            }
            """);
        Progression.Instance.CurrentChapter = Progression.Instance.GetGame("lantern")!.GetChapter(2);
    }

    /// <summary>Takes in how far the reader has come, as the game server tells it.</summary>
    public static Coroutine Read(string progress) => Progression.Instance.CallbackProgressFromConnectRequest(Json.Parse(progress, "The sample's progress"));
}
