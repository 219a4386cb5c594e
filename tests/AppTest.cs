using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Base of tests that need the app's screens and services, in English and without a game server.</summary>
public abstract class AppTest : EngineTest
{
    [SetUp]
    public void Prepare() => PrepareApp(single: false);

    /// <summary>Quits the program and starts it again with the same data, as the multi-story app or with one game.</summary>
    private protected void RestartApp(bool single = false)
    {
        Restart();
        PrepareApp(single);
    }

    /// <summary>Runs a routine to its end.</summary>
    protected void Finish(Coroutine work)
    {
        var routine = VantorRoutineHost.Start(work);
        WaitUntil(() => routine is not { IsRunning: true });
    }

    private void PrepareApp(bool single)
    {
        App.Prepare(new Options { DataFolder = Folder, Single = single });
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
    }
}
