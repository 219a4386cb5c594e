using Corvelle.Engine;

namespace Corvelle;

/// <summary>Videos that are watched for a reward. This build has none to show.</summary>
internal sealed class AdsSetupController
{
    /// <summary>The place that doubles what a chapter has brought.</summary>
    public const string RewardInGame = "rewardInGame";

    /// <summary>The place that brings energy to who has little.</summary>
    public const string LowEnergy = "inGameLowEnergy";

    public static AdsSetupController Instance => Services.Get<AdsSetupController>();

    public bool IsRVAvailableNowOrSoon(string placement) => SecUntilNextRV(placement) != null;

    /// <returns>None when there will be no video.</returns>
    public int? SecUntilNextRV(string placement)
    {
        LogManager.Instance.Log(nameof(AdsSetupController), LogLevel.DEBUG, "No video", placement);
        return null;
    }

    /// <param name="callback">Gets whether the reader has watched it to its end.</param>
    public void WatchRV(string placement, Action<bool> callback) => callback(SecUntilNextRV(placement) == 0);
}
