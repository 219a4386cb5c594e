/*
 * Deletes the active save directly on the server, so that the running app learns of it only
 * through a later request or at its next start. `OpenLibrary` brings the app to a settled library,
 * `Delete` removes the save, and `Message` reads the alert that follows. The last test deletes
 * nothing: it signs in to an account from which no save can be imported.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Changes that are made on another device while the app is open on this one.</summary>
public sealed class OtherDeviceTests : ServedTest
{
    /// <summary>
    /// Null both when there is no alert object and when it is hidden, so one comparison with null
    /// tells that no alert is in view.
    /// </summary>
    private static string? Message => UI_Alert.Instance is { IsShown: true } alert ? alert._mainTextLabel.Text : null;

    [Test]
    public void After_a_save_was_deleted_the_library_shows_the_one_that_takes_its_place()
    {
        OpenLibrary();
        Delete();
        // The app still uses the ID of the deleted save here. Confirming the start of the game
        // leads to the request that reveals the deletion.
        Play();
        UI_Confirm.Instance!.Yes();
        WaitUntil(static () => Message != null);
        Assert.That(Message, Is.EqualTo(i18n.Translate("PROFILE_DELETED_ELSEWHERE")));
        // The alert can be in view while the app is still loading, so it is answered only when
        // that has ended.
        WaitUntil(static () => !LoadingManager.Instance.IsLoading());
        UI_Alert.Instance!.Yes();
        Host.AdvanceSeconds(1);
        Assert.That((Message, NavigationService.Instance.CurrentFrame!.BackCount), Is.EqualTo(((string?)null, 1)));
        Play();
        Assert.That(UI_Confirm.Instance!.IsShown);
    }

    [Test]
    public void At_the_next_start_that_is_said_over_the_library_and_answered_by_a_key()
    {
        OpenLibrary();
        Delete();
        // The app starts anew after the deletion and finds out on its way to the library.
        // `OpenLibrary` therefore returns with the alert already open, and no further wait is
        // needed.
        Restart();
        OpenLibrary();
        Assert.That(Message, Is.EqualTo(i18n.Translate("PROFILE_DELETED_ELSEWHERE")));
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));
        Host.AdvanceSeconds(1);
        Assert.That((Message, AIOLibrary.Instance!.IsShown), Is.EqualTo(((string?)null, true)));
    }

    [Test]
    public void Who_reads_in_a_save_that_was_deleted_is_led_home_and_hears_only_that()
    {
        OpenStory();
        // Without this wait the deletion could be noticed by a request that opens the story, and
        // not by one that is made while reading.
        WaitUntil(static () => Progression.Instance.CurrentGame is { IsGameConnected: true });
        Delete();
        VantorRoutineHost.Start(Energie.GetInstance()!.Decrease(adMultiplier: false));       // the next request while reading
        WaitUntil(static () => Message != null);
        Assert.That((Message, SceneService.GetCurrentSceneType()), Is.EqualTo((i18n.Translate("PROFILE_DELETED_ELSEWHERE"), SceneType.HOME)));
        UI_Alert.Instance!.Yes();
        Host.AdvanceSeconds(2);
        Assert.That((Message, AIOLibrary.Instance!.IsShown), Is.EqualTo(((string?)null, true)));
        ExpectError("param null : next");        // no line was there yet
    }

    [Test]
    public void Who_has_no_save_after_all_hears_so_and_begins_one()
    {
        Prepare();
        // The first visit must not be skipped, because the import of a save is started from its
        // screen.
        Enter(skipsFirstVisit: false);
        WaitUntil(static () => AIOFirstTimeUserExperience.Instance is { IsShown: true });
        AIOFirstTimeUserExperience.Instance!.ImportSave();
        UI_FirstLaunch.Instance!.FacebookSignIn();
        WaitUntil(static () => Scenes.Find("Ada Brook") != null);
        Scenes.Find("Ada Brook")!.Get<Button>()!.Clicked!();
        WaitUntil(static () => Message != null);
        Assert.That(Message, Is.EqualTo(i18n.Translate("FTUE_IMPORT_NONE")));
        UI_Alert.Instance!.Yes();
        WaitUntil(static () => AIOLibrary.Instance is { IsShown: true });
    }

    private void OpenLibrary()
    {
        Prepare();
        Enter();
        WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true } && AIOLibrary.Instance is { IsShown: true });
        // Leaves time for what opens on top of the library; the test of the next start reads the
        // alert right after this method.
        Host.AdvanceSeconds(1.5);
    }

    private static void Play() => Scenes.First<AIOLastGamePlayed>()!.PlayGame();

    /// <summary>
    /// Takes the ID at the moment of the call, so it deletes whichever save is active then. Nothing
    /// in the app is changed.
    /// </summary>
    private void Delete() => Server.Ask("unlink", $"id={SavesManager.Instance.GetSaveId()}");
}
