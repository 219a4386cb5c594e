using Corvelle.Engine;

namespace Corvelle;

/// <summary>The server's answer about the rewarded ad: the reward, and the time until the next ad.</summary>
internal sealed class DailyAdsBonusServerResponse
{
    private const double BetweenLooks = 0.5;

    private bool _isAvailable;
    private Routine? _refreshCountdownRoutine;

    /// <summary>Raised when the countdown was extended.</summary>
    public event Callback? OnValuesChanged;

    public Reward? Reward { get; private set; }

    /// <summary>Why the answer can't be used; null if it is valid.</summary>
    public string? ErrorMessage { get; private set; } = "The response object hasn't been filled";

    public Timer TimerCountdown { get; } = new(1, loop: false);

    /// <summary>Whether the reward can be earned now.</summary>
    public bool IsAvailable => Reward is { RewardType: not RewardTypeEnum.UNDEFINED } && _isAvailable && TimerCountdown.Countdown <= 0;

    public void DeserializeJSON(Json answer)
    {
        Reward = Read(answer);
        if (Reward == null)
        {
            ErrorMessage = "There is no reward in the response";
            return;
        }
        ErrorMessage = null;
        // In spite of its name, true means that the ad is available.
        _isAvailable = answer["rv_xh_disable"] is { Kind: JsonKind.None } or { Kind: JsonKind.Flag, Flag: true };
        double wait = AdsSetupController.Instance.SecUntilNextRV(AdsSetupContent.SETUP_RV_SHOP);
        TimerCountdown.Duration = Math.Max(answer["rv_xh_sec"].Int ?? 0, (int)wait);
        if (wait <= 0)
            _refreshCountdownRoutine = VantorRoutineHost.Start(RefreshCountdownBasedOnAdsSetupController());
        TimerCountdown.StartTimer();
    }

    /// <summary>Call when another response has replaced this one.</summary>
    public void StopRefreshCountdownRoutine() => _refreshCountdownRoutine?.Stop();

    private static Reward? Read(Json answer)
    {
        var node = answer["rv_xh_reward"] is { HasValue: true } own ? own
            : answer["rv_xh_gain"].HasValue ? new Json { ["nrg"] = answer["rv_xh_gain"] }
            : Json.None;
        var reward = new Reward();
        return node.HasValue && reward.DeserializeFromJSONNode(node) ? reward : null;
    }

    /// <summary>Extends the countdown if the ad settings require a longer pause. That is known only when an ad is available.</summary>
    private async Coroutine RefreshCountdownBasedOnAdsSetupController()
    {
        var ads = AdsSetupController.Instance;
        while (!ads.IsRVAvailableNowOrSoon(AdsSetupContent.SETUP_RV_SHOP))
            await Wait.Seconds(BetweenLooks);
        double wait = ads.SecUntilNextRV(AdsSetupContent.SETUP_RV_SHOP);
        if (wait <= TimerCountdown.Duration)
            return;
        TimerCountdown.Duration = wait;
        TimerCountdown.StartTimer();
        OnValuesChanged?.Invoke();
    }
}
