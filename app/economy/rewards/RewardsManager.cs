using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives access to the daily ad, the daily gift and the challenges, and credits rewards.</summary>
internal sealed class RewardsManager
{
    private readonly DailyAdsBonusController _dailyAdsBonus = new();
    private readonly DailyLoginBonusController _dailyLoginBonus = new();
    private readonly AchievementsDailyTasksController _achievementsDailyQuests = new();
    private readonly AchievementsChallengesController _achievementsChallenges = new();

    public static DailyAdsBonusController DailyAdsBonusController => Services.Get<RewardsManager>()._dailyAdsBonus;

    public static DailyLoginBonusController DailyLoginBonusController => Services.Get<RewardsManager>()._dailyLoginBonus;

    public static AchievementsDailyTasksController AchievementsDailyQuestsController => Services.Get<RewardsManager>()._achievementsDailyQuests;

    public static AchievementsChallengesController AchievementsChallengesController => Services.Get<RewardsManager>()._achievementsChallenges;

    /// <summary>Adds rewards to the balances that the app shows. The server credits them itself. Purchases are credited elsewhere.</summary>
    /// <param name="applyAdsRewardMultiplier">Whether an ad has doubled the rewards.</param>
    public static void ConsumeRewards(List<Reward> rewards, bool applyAdsRewardMultiplier)
    {
        foreach (var reward in rewards)
        {
            int amount = (int)reward.Amount * (applyAdsRewardMultiplier ? 2 : 1);
            if (reward.CurrencyType != Currencies.CurrencyTypeEnum.Energy)
                CurrencyManager.Instance.AddCurrencyAmount(reward.CurrencyType, amount);
            else if (Energie.GetInstance() is { } energy)
            {
                var (shared, own) = ConfigSettings.Settings.aioBuild ? (amount, 0) : (0, amount);
                energy.DisplayNRJ(Energie.AiOBonusEnergy + shared, energy.GameEnergy + own, energy.GameBonusEnergy);
            }
        }
        TrackingSpooler.Instance.TrackCurrencies();
    }

    public static void ConsumeReward(Reward reward, bool applyAdsRewardMultiplier) => ConsumeRewards([reward], applyAdsRewardMultiplier);
}
