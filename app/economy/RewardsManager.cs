/*
 * Owns one controller each for daily ads, daily logins and challenges, and hands them out through
 * static properties. These look up the RewardsManager in Services at each access, and its
 * controllers live as long as it does.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a reader can earn.</summary>
internal sealed class RewardsManager
{
    private readonly DailyAdsBonusController _dailyAdsBonus = new();
    private readonly DailyLoginBonusController _dailyLoginBonus = new();
    private readonly AchievementsChallengesController _challenges = new();

    public static DailyAdsBonusController DailyAdsBonusController => Services.Get<RewardsManager>()._dailyAdsBonus;

    public static DailyLoginBonusController DailyLoginBonusController => Services.Get<RewardsManager>()._dailyLoginBonus;

    public static AchievementsChallengesController AchievementsChallengesController => Services.Get<RewardsManager>()._challenges;
}
