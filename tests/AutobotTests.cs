/*
 * Lets the automatic reader play a served story to its end while the debug menu is open. The first
 * run stops where a bonus story is offered, the test hides that offer, and a second run goes on to
 * the end screen.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class AutobotTests : ServedTest
{
    [Test]
    public void A_story_reads_itself_and_leaves_a_bonus_story_to_a_person()
    {
        OpenStory();
        OpenDebugMenu();                         // the story must continue beside it
        var (story, lines) = (HistoireGoogleFU.GetInstance()!, new List<string>());
        // Subscribed before the reader starts, so that the texts of its first screens are
        // collected too.
        story.OnNewScreenEvent += () => lines.Add(story.CurrentScreenDBRow!._TEXT);
        var autobot = Autobot.Instance;
        (autobot.Speed, autobot.ChoiceMode) = (Autobot.SpeedMode.VERY_FAST, Autobot.ChoiceType.BEST);
        autobot.PlayAutobot();
        WaitUntil(() => !autobot.IsPlaying);
        Assert.That(lines, Has.Some.Contains("The Robin held").And.Some.Contains("a room grown out of salt"),
            "the autobot types names and enters open secret scenes");

        // Nothing but a person's decision closes this offer, so the test takes that part before it
        // starts the reader again.
        AIOUnlockVelamy.Instance!.Hide();
        autobot.PlayAutobot();
        WaitUntil(() => !autobot.IsPlaying);
        Assert.That((UI_EndGame.Instance!.IsShown, Progression.Instance.CurrentChapterAbsoluteId, Server.Faults.Count), Is.EqualTo((true, 2, 0)));
        ExpectError("MissingAsset");
        ExpectError("Asset can't be found");
    }

    private void OpenDebugMenu()
    {
        ConfigSettings.Settings.testBuild = true;
        Show(DebugTools.Template());
        Host.Advance();
        Scenes.First<UI_DebugMenu>()!.OpenMainWindow();
    }
}
