using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays a story. There is none outside the game scene.</summary>
internal sealed class HistoireGoogleFU : VantorComponent
{
    public static HistoireGoogleFU? Instance => Services.Find<HistoireGoogleFU>();

    /// <summary>Shows the current screen anew.</summary>
    public void Reload() { }

    /// <summary>Ends when all that is on the stage has arrived.</summary>
    public static IEnumerator<Wait> WaitForSceneryAssetsLoading()
    {
        yield break;
    }
}
