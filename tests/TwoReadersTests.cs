/*
 * Switches between two readers with SavesManager.SetId in a single run, and after each switch sums
 * up the challenge, its toast and the story notification in one text. The turns build on each
 * other, so their order matters: ann's second turn expects no toast and no new story because her
 * first already had both.
 */
using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>Two readers in the same run of the program. Each has her own challenges and notifications.</summary>
public sealed class TwoReadersTests : AppTest
{
    [Test]
    public void Each_is_told_what_she_has_reached_and_found_and_nothing_of_the_other()
    {
        Show(AIOChallengesToastList.Template());
        Finish(HalfRead.Fill());
        var story = (SideStory)Progression.Instance.GetBook(201)!;
        var challenges = RewardsManager.AchievementsChallengesController;
        challenges.DeserializeConfigJSON(Json.Parse("""{"items":[{"id":3,"m_name":"firstchapter","type":"reading","levels":[{"goal":1,"reward":{"diam":2}}]}]}""", "test"));

        foreach (var (reader, hasRead, expected) in new[]
        {
            ("ann", true, "1/1 claimable, told, a new story"), ("ben", false, "0/1"), ("ben", true, "1/1 claimable, told, a new story"),
            ("ann", true, "1/1 claimable"),
        })
        {
            SavesManager.Instance.SetId(reader);
            // The story object is shared by all turns, so it is reset before the reader's own
            // state is put in.
            story.Reset();
            if (hasRead)
            {
                story.Unlock(updateUIAndNotification: false);
                story.StartNotificationStatus();
                // Progress 1 meets the goal of 1. Ben's first turn skips this and must show 0/1,
                // not ann's 1/1.
                challenges.DeserializeConnectJSON(new Json { ["chal"] = """{"3":{"pg":1,"lvl":0}}""" });
            }
            Host.AdvanceSeconds(2);
            var read = challenges.Achievements.Single();
            string state = $"{read.UserProgression}/{read.Goal}"
                + (challenges.NotificationsHandler.GetNotifications().Count > 0 ? " claimable" : "")
                + (Scenes.First<AIOChallengesToast>() != null ? ", told" : "")
                + (story.NotificationsHandler.GetNotificationsCount() > 0 ? ", a new story" : "");
            Assert.That(state, Is.EqualTo(expected), reader);
            // Gives the toast time to go, so that the next turn doesn't find this one's.
            Host.AdvanceSeconds(10);
            if (hasRead)
                story.ClearNotifications();      // the reader has looked at the new story
        }
    }
}
