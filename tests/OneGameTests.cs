/*
 * Starts the single-story app against the test server and gives it a promotion without a usable
 * picture, a popup ID for which there is no content, and a server that can't be reached. `Connect`
 * builds a scene from three templates before each test. The tests then call a UI object directly,
 * check whether it is shown, and name the errors that they expect in the log.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>How the single-story app handles faulty or missing data from the game server.</summary>
public sealed class OneGameTests : ServedTest
{
    [SetUp]
    public void Connect()
    {
        Prepare(isSingle: true);
        Show(new SceneObject { Children = { UI_MoreApps.Template(), UI_Support.Template(), UI_Alert.Template() } });
        Host.Advance();
    }

    [TestCase(null, "https://example.org", "", null)]
    [TestCase("nothing.png", "https://example.org", "0", "couldn't be downloaded")]
    [TestCase("profile/", "open://example", "1", "no picture")]
    public void A_promotion_without_its_picture_is_not_shown(string? picture, string target, string isFollowed, string? error)
    {
        // Events are appended, so an event that was sent twice would give "00" instead of "0".
        // Without a picture address no event may be sent, and the text stays empty.
        string tracked = "";
        GDPRService.Instance.SaveSettings();
        TrackingSpooler.Instance.onTrackingEventSent += (sent, _) => tracked += sent.DefaultParam!["cpIsFollowed"].Text;
        // Without an expected error there is no log message to wait for, so `WaitUntil` ends at
        // once and only the 1.1 seconds below give the popup time to appear.
        bool isOver = error == null;
        PlatformLog.Instance.Written += _ => isOver = true;
        UI_MoreApps.Instance!.CallbackGetPromoteApps(new() { ["imgPopup"] = picture == null ? Json.None : Server.Address + picture, ["url"] = target });
        WaitUntil(() => isOver);
        Host.AdvanceSeconds(1.1);
        Assert.That((UI_MoreApps.Instance.IsShown, tracked), Is.EqualTo((false, isFollowed)));
        if (error != null)
            ExpectError(error);
    }

    [Test]
    public void An_invitation_without_words_is_not_shown()
    {
        Show(UI_PopupStoriesIncentive.Template());
        ConfigSettings.Settings.incentiveStoriesPopupID = 99;
        UI_PopupStoriesIncentive.Instance!.Show();
        ExpectError("not found");
        ExpectError("cannot be parsed");
        Assert.That((UI_PopupStoriesIncentive.Instance.IsShown, UI_PopupStoriesIncentive.CheckPrefs()), Is.EqualTo((false, true)));
    }

    [Test]
    public void Who_gets_no_questions_is_told_so_and_they_are_asked_for_again()
    {
        IsServerAway = true;
        UI_Support.Instance!.Show();
        WaitUntil(static () => UI_Alert.Instance!.IsShown);
        ExpectError("Checksum");
        Assert.That(UI_Support.Instance.IsShown, Is.False);

        IsServerAway = false;
        // The same object is asked a second time, so a failed request must not leave it in a state
        // that prevents the next one.
        UI_Support.Instance.Show();
        WaitUntil(static () => UI_Support.Instance.IsShown);
    }
}
