using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The app's own library with 60 strips and 300 covers.</summary>
internal static class LargeLibrary
{
    private const int Strips = 60;

    private static readonly string[] _seasons = ["lantern_1", "vesper_1", "ninetides_1", "lantern_2", "cometyear_1"];

    public static SceneObject Build() => Screens.Root(Menus.Build());

    /// <summary>Opens the library and waits until all strips exist. Their covers may still be loading then.</summary>
    public static async Coroutine Open()
    {
        bool isReady = false;
        AIOToolsSections.SectionsDefinitionJSON["fresh"] = new Json
        {
            ["filters"] = Json.List("default", "a-z"),
            ["filter_default"] = Json.List([.. _seasons]),
        };
        var library = AIOLibrary.Instance!;
        library.LoadJson(new Json { ["sections"] = Json.List([.. Enumerable.Range(0, Strips).Select(static number => (Json)$"all_stories-fresh${number}")]) },
            () => isReady = true);
        await Wait.Until(() => isReady);
        library.ShowAllSections();
        library.ShowWithoutHistory();
    }

    /// <summary>Loads the list of stories and sets the progress of a new reader, as the game server would.</summary>
    public static async Coroutine Fill()
    {
        var graph = await ConfigFilesService.Instance.GetConfigJSON("graph");
        await Progression.Instance.SetStaticGraphJson(graph);
        await AIOToolsSections.LoadSectionDefinitionsJson();
        foreach (var game in Progression.Instance.GetAllGames()!)
        {
            foreach (var season in game.Seasons)
                season.SetProgression([0], 1);
        }
    }
}
