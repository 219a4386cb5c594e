using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The program on a game server that the test can ask, too. It has the small stories.</summary>
public abstract class ServedTest : ProgramTest
{
    private protected ServerHarness Server { get; private set; } = null!;

    [SetUp]
    public void StartServer() => Server = new ServerHarness();

    [TearDown]
    public void StopServer() => Server.Dispose();

    protected void Prepare(bool isSingle = false)
    {
        App.Prepare(new Options { DataFolder = Folder, Single = isSingle });
        App.UseServer(Server.Address, Server.DataFolder);
    }

    /// <summary>The first chapter, opened from the library by a new reader.</summary>
    protected void OpenStory()
    {
        Prepare();
        AddWonPicture(Path.Join(Folder, "built-in"));
        Enter();
        WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        WaitUntil(static () => HistoireGoogleFU.GetInstance() != null);
    }

    /// <summary>The only picture that the small stories have.</summary>
    private static void AddWonPicture(string folder)
    {
        Directory.CreateDirectory(Path.Join(folder, "gain"));
        File.WriteAllBytes(Path.Join(folder, "gain", "salt_door.png"), Texture.Paint("won", 64, 64, static canvas => canvas.Clear(Theme.Ink)).ToPng());
        Resources.Instance.AddFolder(folder);
    }
}
