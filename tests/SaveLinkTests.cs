/*
 * Follows save links while a story is open and answers the popups that appear. The other save is
 * moved on directly on the test server, as if its reader were using the single-story app
 * meanwhile. The three links come in a fixed order: a first transfer, one with nothing new, and
 * one after more was read.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The link with which the single-story app hands its save to the library.</summary>
public sealed class SaveLinkTests : ServedTest
{
    [Test]
    public void A_save_comes_in_the_middle_of_a_story_and_again_when_more_was_read_there()
    {
        string other = (string)Server.Ask("getid", "gid=101")["id"]!;
        Server.Ask("chapter_set", $"gid=101&id={other}&chapitre=1");
        Server.Ask("token_save", $"gid=101&id={other}&token_name=firstname&token_value=Ada");
        void Follow(int chapter, int time) =>
            AppLinks.Instance.Activate($"corvellemain://save?gameid=1&jid={other}&ch={chapter}&s=1&sch={chapter}&ticks={time}");
        OpenStory();
        static SavesManager.Profile Save() => SavesManager.Instance.GetCurrentActiveProfile()!;
        // Differs from "Ada" in the other save, so the check after the transfer can tell whose
        // name was kept.
        Save().SetToken(Progression.Instance.CurrentBook!.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME, "Nora");

        Follow(chapter: 1, time: 1);
        WaitUntil(static () => UI_Confirm.Instance is { IsShown: true });
        UI_Confirm.Instance!.Yes();
        TakeIncoming();
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        UI_Alert.Instance!.Yes();
        // Kept so that the wait ends only at a library that was opened after the transfer.
        var home = AIOLibrary.Instance;
        WaitUntil(() => AIOLibrary.Instance is { IsShown: true } shown && shown != home);
        Assert.That(Save().GetFirstFirstname(SavesManager.Profile.App), Is.EqualTo("Ada"));

        // Nothing was read since, so a message comes and no choice between saves.
        Follow(chapter: 1, time: 2);
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        UI_Alert.Instance!.Yes();
        // The clock moves on first, so that this reading is later than the transfer.
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Server.Ask("histoire_spendenergie", $"gid=101&id={other}&chapitre=1&scene=1&phrase=1&next=2");
        WaitUntil(static () => UI_EnergyDailyRefilled.Instance is { IsShown: true });
        Follow(chapter: 1, time: 3);
        Host.AdvanceSeconds(1);
        Assert.That(AIOSaveTransferMergePopup.Instance!.IsShown, Is.False, "the choice between the saves waits until the open popup is closed");
        UI_EnergyDailyRefilled.Instance!.Hide();
        TakeIncoming();
    }

    /// <summary>
    /// Chooses the incoming save and confirms, once the popup is shown.
    /// </summary>
    private void TakeIncoming()
    {
        WaitUntil(static () => AIOSaveTransferMergePopup.Instance is { IsShown: true });
        AIOSaveTransferMergePopup.Instance!._distantGameSaveItem.Select(displayWindow: true);
        AIOSaveTransferMergePopup.Instance.UI_ClickOnValidate();
    }
}
