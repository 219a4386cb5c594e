/*
 * Checks which version notes AppChangeLog.Read lists, and when update questions and news appear
 * again. The update and news cases hand the same server answer over twice, the news with a restart
 * in between, and look at whether the window is shown.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The notes on the app's versions, and the updates that the game server announces.</summary>
public sealed class VersionTests : AppTest
{
    [TestCase("1.10.0", "1.10 1.9")]
    [TestCase("1.11.2", "1.11.2 1.10 1.9", Description = "a version without notes is still listed")]
    [TestCase("1.10", "", Description = "a version needs three fields, otherwise it counts as older than all notes")]
    public void Notes_stand_newest_first_up_to_this_version(string version, string expected)
    {
        // 1.10 must rank above 1.9, which comparing as text would reverse. 1.12 is newer than the
        // versions asked for, and "later" is no version, so neither is listed.
        var notes = new Dictionary<string, string> { ["1.9"] = "Nine<split>Old", ["1.10"] = "Ten", ["1.12"] = "Twelve", ["later"] = "?" };
        Assert.That(string.Join(' ', AppChangeLog.Read(notes, version).Select(static item => item.appVersion)), Is.EqualTo(expected));
    }

    [TestCase("UPDATE_READY", false, "A new version is ready. Update now?")]
    [TestCase("UPDATE_FORCE", true, "This version no longer works. Please update.")]
    public void An_update_is_asked_for_once_or_each_time(string status, bool again, string question)
    {
        Show(UI_Confirm.Template());
        Host.Advance();
        var answer = new Json { ["version_status"] = status };
        AppService.Instance.Version.CallbackCheckVersion(answer);
        Assert.That((UI_Confirm.Instance!.IsShown, UI_Confirm.Instance._mainTextLabel.Text), Is.EqualTo((true, question)));
        UI_Confirm.Instance.No();
        // The same answer after a No: UPDATE_READY stays quiet, while UPDATE_FORCE asks again.
        AppService.Instance.Version.CallbackCheckVersion(answer);
        Assert.That(UI_Confirm.Instance.IsShown, Is.EqualTo(again));
    }

    [Test]
    public void News_is_shown_once_also_after_a_restart()
    {
        var answer = new Json { ["actu_id"] = "7", ["actu_text"] = "The lamp is lit." };
        bool Receive()
        {
            Show(UI_Actus.Template());
            NewsHandler.Instance.DeserializeNewsJSON(answer);
            NewsHandler.Instance.DisplayNews();
            return UI_Actus.Instance!.IsShown;
        }
        // The tuple is evaluated from left to right, so Receive has shown the window before its
        // text is read.
        Assert.That((Receive(), UI_Actus.Instance!.Text), Is.EqualTo((true, "The lamp is lit.")));
        RestartApp();
        // The id is still 7, so it must have been remembered across the restart.
        Assert.That(Receive(), Is.False);
    }
}
