using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>The whole program from its first scene on, in English, for a reader who knows it.</summary>
public abstract class ProgramTest : EngineTest
{
    /// <summary>Starts it with its own game server.</summary>
    protected void Open(bool isSingle = false, bool skipsFirstVisit = true)
    {
        App.Start(new Options { DataFolder = Folder, Single = isSingle });
        Enter(skipsFirstVisit);
    }

    protected void OpenHome()
    {
        Open();
        WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Host.AdvanceSeconds(1.5);
    }

    /// <summary>Shows the first scene, once it is said which server is asked.</summary>
    protected static void Enter(bool skipsFirstVisit = true, bool isKnown = true)
    {
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        if (isKnown)
            KnownReader.Enter(skipsFirstVisit);
        AppScenes.Define();
        Scenes.Load(Splash.Name);
    }
}
