/*
 * Builds a transfer code from the fields and passes it to the service as if the reader had
 * followed a link, which tries both ends of the transfer in one run.
 */
namespace Corvelle.Samples;

/// <summary>Hands the save of a single-story app over to the library.</summary>
internal sealed class SaveTransferTest : SingleTest
{
    internal int _gameId = 6;
    internal int _season = 1;
    internal int _chapter = 5;
    internal int _seasonChapter = 5;
    internal int _secretScenes = 3;
    internal int _vly;
    internal int _gameEnergy = 1500;

    public override void LaunchTest()
    {
        string link = SaveTransferService.GetRedeemCodeFromSave(new()
        {
            id = _gameId,
            season = _season,
            chapter = _chapter,
            season_chapter = _seasonChapter,
            jid = "azerty",
            secret_scenes = _secretScenes,
            vly = _vly,
            bonus_energy = _gameEnergy,
        });
        Log($"transfer code : {link}", level: LogLevel.ERROR);
        // The code is logged before this call, so it can be read even if no instance of the
        // service exists.
        SaveTransferService.Instance?.DeepLinkReceived(link);
    }

    public void LogToConsoleStandaloneSyncStatus() => Log($"{SaveTransferService.StandaloneSynchronizationStatus}");
}
