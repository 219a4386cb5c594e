using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Base of tests that run the program with a game server to which they can send requests, too. It has the short test stories.</summary>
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

    /// <summary>Opens the first chapter from the library. The reader has read nothing yet.</summary>
    protected void OpenStory()
    {
        Prepare();
        AddWonPicture(Path.Join(Folder, "built-in"));
        Enter();
        WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        WaitUntil(static () => HistoireGoogleFU.GetInstance() != null);
    }

    /// <summary>Creates the only picture that exists for the test stories.</summary>
    private static void AddWonPicture(string folder)
    {
        Directory.CreateDirectory(Path.Join(folder, "gain"));
        File.WriteAllBytes(Path.Join(folder, "gain", "salt_door.png"), Texture.Paint("won", 64, 64, static canvas => canvas.Clear(Theme.Ink)).ToPng());
        Resources.Instance.AddFolder(folder);
    }
}
