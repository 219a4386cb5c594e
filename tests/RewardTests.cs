/*
 * Feeds server responses to the controllers of challenges, daily gifts and videos and checks the
 * state they derive. The configuration has to be read before the connect response, because
 * progress refers to its levels. Faulty entries in the configuration are logged and left out, and
 * the rest still counts.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Daily gifts, rewarded videos and challenges, as the app reads them from the server's responses.</summary>
public sealed class RewardTests : AppTest
{
    /// <summary>
    /// lvl tells how many levels are done, so 1 leads to the second level. Progress is cut off at
    /// the goal: 12 of 10 reads 10/10. Missing numbers count as 0.
    /// </summary>
    [TestCase("""{"pg":7,"lvl":1}""", "2: 7/10")]
    [TestCase("""{"pg":12,"lvl":1}""", "2: 10/10 claimable")]
    [TestCase("""{"pg":25,"lvl":3}""", "4: 20/20 completed")]
    [TestCase("""{"pg":25,"lvl":9}""", "4: 20/20 completed", TestName = "A level beyond the last one counts as the last one")]
    [TestCase("""{"pg":3}""", "1: 3/5")]
    [TestCase("{}", "1: 0/5")]
    public void A_challenge_stands_where_the_server_says(string progress, string expected)
    {
        var challenges = RewardsManager.AchievementsChallengesController;
        // Item 9 has no levels, and the level with goal 0 is dropped. The levels around it keep
        // their numbers, so the last one is 4 although three are left, and lvl 3 means that all
        // are completed.
        challenges.DeserializeConfigJSON(Json.Parse("""
            {"items":[{"id":9},{"id":3,"m_name":"read","type":"reading","levels":[
              {"goal":5,"reward":{"diam":2}},{"goal":10,"reward":{"nrg":5}},{"goal":0,"reward":{"nrg":5}},{"goal":20,"reward":{"nrg":5}}]}]}
            """, "test"));
        ExpectError("Could not deserialize an Achievement");
        ExpectError("could not deserialize the achievement item");
        challenges.DeserializeConnectJSON(new Json { ["chal"] = $$"""{"3":{{progress}}}""" });
        var read = challenges.Achievements.Single();
        Assert.That($"{read.LevelID}: {read.UserProgression}/{read.Goal}{(read.IsClaimable ? " claimable" : read.IsCompleted ? " completed" : "")}",
            Is.EqualTo(expected));
        Assert.That(challenges.NotificationsHandler.GetNotifications(), Has.Count.EqualTo(read.IsClaimable ? 1 : 0));
    }

    [Test]
    public void A_goal_is_told_when_the_picture_that_was_won_with_it_has_been_looked_at()
    {
        Show(AIOChallengesToastList.Template(), UI_UnlockedImage.Template());
        SavesManager.Instance.SetId("ann");
        var challenges = RewardsManager.AchievementsChallengesController;
        challenges.DeserializeConfigJSON(Json.Parse("""{"items":[{"id":3,"m_name":"findscenes","type":"secret","levels":[{"goal":1,"reward":{"diam":2}}]}]}""", "test"));
        // The picture must be open before the progress arrives, or the toast could come at once.
        // Four seconds pass without it, and it appears within two seconds of closing the picture.
        UI_UnlockedImage.Instance!.Show();
        challenges.DeserializeConnectJSON(new Json { ["chal"] = """{"3":{"pg":1,"lvl":0}}""" });
        Host.AdvanceSeconds(4);
        Assert.That(Scenes.First<AIOChallengesToast>(), Is.Null);
        UI_UnlockedImage.Instance.Hide();
        Host.AdvanceSeconds(2);
        Assert.That(Scenes.First<AIOChallengesToast>(), Is.Not.Null);
    }

    /// <summary>
    /// A cur beyond the last gift stays at the last, and a negative one counts as 0. A prev above
    /// cur marks a broken series, and without claim there is nothing to take.
    /// </summary>
    [TestCase("""{"prev":1,"cur":2,"claim":0}""", "Day 2, to claim")]
    [TestCase("""{"prev":2,"cur":9,"claim":0}""", "Day 2, to claim", TestName = "The last gift repeats")]
    [TestCase("""{"prev":1,"cur":0}""", "Day 1, broken")]
    [TestCase("""{"prev":-4,"cur":-4,"claim":0}""", "Day 1, to claim")]
    public void The_ladder_stands_where_the_server_says(string state, string expected)
    {
        var gifts = RewardsManager.DailyLoginBonusController;
        // The first entry has no reward and is dropped. Unlike the levels of a challenge, the
        // remaining gifts are numbered anew, so they are days 1 and 2.
        gifts.DeserializeConfigJSON(Json.Parse("""{"items":[{"icon":"a"},{"reward":{"nrg":1}},{"reward":{"diam":1}}]}""", "test"));
        ExpectError("could not deserialize the day item");
        gifts.DeserializeConnectJSON(new Json { ["dlb"] = state });
        Assert.That($"Day {gifts.CurrentLevelItem?.LevelID + 1}{(gifts.UserCanLooseSeries ? ", broken" : "")}{(gifts.IsAvailable ? ", to claim" : "")}",
            Is.EqualTo(expected));
    }

    /// <summary>
    /// rv_xh_reward goes before rv_xh_gain, which is paid as energy. Seconds left to wait make the
    /// video unavailable. Where rv_xh_disable is sent, the video is available with the JSON value
    /// true, but not with false or the string "true".
    /// </summary>
    [TestCase("""{"rv_xh_gain":4,"rv_xh_reward":{"diam":3},"rv_xh_disable":true}""", true, "3 Diamond")]
    [TestCase("""{"rv_xh_gain":4}""", true, "4 Energy")]
    [TestCase("""{"rv_xh_gain":4,"rv_xh_sec":60}""", false, "4 Energy")]
    [TestCase("""{"rv_xh_gain":4,"rv_xh_disable":false}""", false, "4 Energy")]
    [TestCase("""{"rv_xh_gain":4,"rv_xh_disable":"true"}""", false, "4 Energy")]
    [TestCase("""{"ok":"0"}""", false, " ")]
    public void A_video_pays_what_the_server_says(string answer, bool isAvailable, string reward)
    {
        var response = new DailyAdsBonusServerResponse();
        response.DeserializeJSON(Json.Parse(answer, "test"));
        // Without a reward both parts of the text are empty and only the space remains; just then
        // there must be an error message.
        Assert.That((response.IsAvailable, $"{response.Reward?.Amount} {response.Reward?.CurrencyType}"), Is.EqualTo((isAvailable, reward)));
        Assert.That(response.ErrorMessage == null, Is.EqualTo(response.Reward != null));
    }
}
