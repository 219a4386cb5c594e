using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Base of tests for the stage of the reading scene, with an open book and the demo's pictures.</summary>
public abstract class StageTest : AppTest
{
    [SetUp]
    public void OpenBook()
    {
        var universe = new Universe();
        VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = "saltlight" }));
        Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = "lantern" }));
        Performance.Instance.Quality = PerformanceQuality.HIGH;
        Show(StageTemplate.Build());
        Host.Advance();
    }

    /// <summary>Puts a line on the stage as the story player does.</summary>
    private protected void Play(string line)
    {
        var row = new HistoireDBRow(Json.Parse($"{{{line}}}", "A line"));
        bool isReady = false;
        async Coroutine Load()
        {
            await HistoireGoogleFU.LoadScenery(row);
            await HistoireGoogleFU.WaitForSceneryAssetsLoading();
            isReady = true;
        }
        VantorRoutineHost.Start(Load());
        WaitUntil(() => isReady);
        HistoireGoogleFU.LaunchScenery(row);
    }
}
