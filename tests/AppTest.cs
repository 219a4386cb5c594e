namespace Corvelle.Tests;

/// <summary>A host that is ready for the app's screens and services, without a game server.</summary>
public abstract class AppTest : EngineTest
{
    [SetUp]
    public void Prepare() => App.Prepare(new Options { DataFolder = Folder });

    /// <summary>Ends the program and starts it again on the same data, perhaps as the other flavour.</summary>
    private protected void RestartApp(bool single = false)
    {
        Restart();
        App.Prepare(new Options { DataFolder = Folder, Single = single });
    }
}
