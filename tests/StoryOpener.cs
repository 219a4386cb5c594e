using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>The app on a game server of the test's own: it starts, makes its library, and a new reader opens the first chapter.</summary>
internal static class StoryOpener
{
    public static void Open(TestReader server, string folder, Action<Func<bool>> waitUntil)
    {
        App.Prepare(new Options { DataFolder = folder });
        App.Ask(server.Address, server.DataFolder);
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        KnownReader.Enter();
        AddWonPicture(Path.Join(folder, "built-in"));
        AppScenes.Define();
        Scenes.Load(Splash.Name);
        waitUntil(() => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        waitUntil(() => HistoireGoogleFU.GetInstance() != null);
    }

    /// <summary>The only picture that the small stories have.</summary>
    private static void AddWonPicture(string folder)
    {
        Directory.CreateDirectory(Path.Join(folder, "gain"));
        File.WriteAllBytes(Path.Join(folder, "gain", "salt_door.png"), Texture.Paint("won", 64, 64, static canvas => canvas.Clear(Look.Ink)).ToPng());
        Resources.Instance.AddFolder(folder);
    }
}
