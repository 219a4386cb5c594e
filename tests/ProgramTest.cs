using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>Base of tests that run the whole program from its first scene on, in English and without the questions that a new reader is asked.</summary>
public abstract class ProgramTest : EngineTest
{
    private const string Away = " away";

    /// <summary>Simulates that the game server can't be reached: with another key, the app and the server reject each other's messages.</summary>
    internal static bool IsServerAway
    {
        get => ConfigSettings.Settings.CryptoKey.EndsWith(Away, StringComparison.Ordinal);
        set => ConfigSettings.Settings.CryptoKey = ConfigSettings.Settings.CryptoKey.Replace(Away, "") + (value ? Away : "");
    }

    /// <summary>Starts the app with its own game server.</summary>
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

    /// <summary>Loads the first scene. The address of the game server must have been set before.</summary>
    /// <param name="skipsFirstVisit">Whether to skip the first visit.</param>
    /// <param name="isKnown">Whether the questions to a new reader count as answered.</param>
    protected static void Enter(bool skipsFirstVisit = true, bool isKnown = true)
    {
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        if (isKnown)
            KnownReader.Enter(skipsFirstVisit);
        AppScenes.Define();
        Scenes.Load(Splash.Name);
    }
}
