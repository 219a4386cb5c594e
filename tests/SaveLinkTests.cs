using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The link with which the app with one game hands its save to the library.</summary>
public sealed class SaveLinkTests : ServedTest
{
    [Test]
    public void A_save_comes_in_the_middle_of_a_story_and_again_when_more_was_read_there()
    {
        string other = (string)Server.Ask("getid", "gid=101")["id"]!;
        Server.Ask("chapter_set", $"gid=101&id={other}&chapitre=1");
        void Follow(int chapter, int time) => AppLinks.Instance.Activate($"corvellemain://save?gameid=1&jid={other}&ch={chapter}&s=1&sch={chapter}&ticks={time}");
        OpenStory();

        Follow(chapter: 1, time: 1);
        WaitUntil(static () => UI_Confirm.Instance is { IsShown: true });
        UI_Confirm.Instance!.Yes();
        TakeIncoming();
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        UI_Alert.Instance!.Yes();
        var home = AIOLibrary.Instance;
        WaitUntil(() => AIOLibrary.Instance is { IsShown: true } shown && shown != home);

        Follow(chapter: 1, time: 2);
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        UI_Alert.Instance!.Yes();
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        Server.Ask("histoire_spendenergie", $"gid=101&id={other}&chapitre=1&scene=1&phrase=1&next=2");
        Follow(chapter: 1, time: 3);
        TakeIncoming();
    }

    private void TakeIncoming()
    {
        WaitUntil(static () => AIOSaveTransferMergePopup.Instance is { IsShown: true });
        AIOSaveTransferMergePopup.Instance!._distantGameSaveItem.Select(displayWindow: true);
        AIOSaveTransferMergePopup.Instance.UI_ClickOnValidate();
    }
}
