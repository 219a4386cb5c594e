using System.Globalization;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Prepares the single-story app and a reader in the middle of it, for samples without a game server.</summary>
internal static class OneGame
{
    /// <summary>Time until the event's story expires.</summary>
    public const int SecondsOfEvent = 40;

    public static SceneObject Root(params SceneObject[] screens)
    {
        (ConfigSettings.Settings.aioBuild, ConfigSettings.Settings.appName, ConfigSettings.Settings.appDisplayName) = (false, "lantern", "The Lantern Keeper");
        return Screens.Root([.. screens, UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template()]);
    }

    /// <summary>Returns the position of a tab. Its page may have the same name, so the tab can't be found by that alone.</summary>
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

    /// <summary>Sets the reader's progress, in the format of the game server.</summary>
    public static Coroutine Read(string progress) => Progression.Instance.CallbackProgressFromConnectRequest(Json.Parse(progress, "The sample's progress"));
}
