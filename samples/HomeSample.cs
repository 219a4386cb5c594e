/*
 * Builds the home with its popups on one screen, then drives it through a fixed script of taps,
 * key presses, pauses, pictures and checks. Play first brings the home to life by hand: it sets
 * the save id, waits for the universes, chooses the game and starts the home. Listen and
 * WatchPlaces then run on that untouched home, before any popup covers it. The steps share
 * singletons, settings, window size and language, so a step that changes one of them puts it back,
 * or the later pictures would come out differently.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the single-story app, its settings and popups, and news that came with a response of the server.</summary>
internal sealed class HomeSample : Sample
{
    /// <summary>
    /// The names and the stored flag are set before the templates are created, so a template that
    /// reads them while it is built finds these values.
    /// </summary>
    public override SceneObject Build()
    {
        (ConfigSettings.Settings.appName, ConfigSettings.Settings.appDisplayName) = ("Lantern", "The Lantern Keeper");
        MyPrefs.SetInt(VantorPrefs.GDPR_TRACKING, 1);
        return Screens.Root(Accueil.Template(), UI_InterfaceBackground.Template(), UI_FirstLaunch.Template(), UI_PopupStoriesIncentive.Template(),
            UI_SaveTransferStories.Template(), UI_Actus.Template());
    }

    public override async Coroutine Play()
    {
        SavesManager.Instance.SetId("0123456789abcdef0123456789abcdef");
        await Picture("waiting");
        // Only null is tested, so an empty list would end this wait too.
        await Wait.Until(() => Progression.Instance.GetAllUniverses() != null);
        Progression.Instance.SetCurrentGame("lantern");
        Accueil.Instance!.ManualStart();
        Accueil.Instance._startAppLoadingUI!.Hide();
        await Wait.Seconds(1);
        await Listen();
        await Picture("home");
        await WatchPlaces();
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1.5);
        await Picture("tall");
        await Tap(nameof(UI_MenuButton));
        await Wait.Seconds(0.6);
        await Picture("menu-tall");
        await Tap("Settings");
        await Wait.Seconds(0.6);
        await Picture("settings-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1.5);
        await Picture("settings");
        await Tap("PROFILE");
        await Wait.Seconds(0.6);
        await Picture("saves");
        await Tap("TAB_PRIVACY");
        await Wait.Seconds(0.6);
        await Picture("privacy");
        // The check comes before the pause: IsShown has to be false once the key press is handled,
        // not only after 0.6 seconds.
        await Press(Key.Escape);
        Check(!UI_Settings.Instance!.IsShown, "the back key closes the settings");
        await Wait.Seconds(0.6);

        // The window runs from second 1 to an hour from now, so the present lies inside it. At
        // 1,000,000 it would end at 1,003,600.
        ConfigSettings.Settings.maintenanceStartTimeStamp = 1;
        ConfigSettings.Settings.maintenanceEndTimeStamp = DateParser.UnixTimestampFromCurrentTime() + 3600;
        MaintenanceWidget.Instance!.CheckMaintenanceDate();
        await Wait.Seconds(0.6);
        await Picture("maintenance");
        Check(!Accueil.Instance._playButton!.IsShown, "the play button is hidden during a maintenance of the server");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1.5);
        await Picture("maintenance-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1.5);
        // An end at second 1 puts the whole window in the past, so the second check ends the
        // maintenance before the popups are tested.
        ConfigSettings.Settings.maintenanceEndTimeStamp = 1;
        MaintenanceWidget.Instance.CheckMaintenanceDate();
        await Wait.Seconds(0.6);

        UI_PopupStoriesIncentive.Instance!.Show();
        await Wait.Seconds(0.6);
        await Picture("invitation");
        await Tap("Stories");
        await Wait.Seconds(0.6);
        await Picture("transfer");
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(1.5);
        await Picture("transfer-tall");
        await Tap("CloseTransfer");
        await Wait.Seconds(0.6);
        await Picture("invitation-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1.5);
        // Nothing is awaited between closing, showing and checking, so Show itself has to refuse
        // the second time.
        UI_PopupStoriesIncentive.Instance.UI_Close();
        UI_PopupStoriesIncentive.Instance.Show();
        Check(!UI_PopupStoriesIncentive.Instance.IsShown, "the invitation is shown only once a day");
        await Wait.Seconds(0.6);

        // The news is handed over as JSON in code, so this step needs no answer from a server.
        NewsHandler.Instance.DeserializeNewsJSON(new Json
        {
            ["actu_id"] = "7",
            ["actu_text"] = "A second season of The Lantern Keeper is out. The lamp is lit until Sunday.",
        });
        NewsHandler.Instance.DisplayNews();
        await Wait.Seconds(0.6);
        await Picture("news");
        await Tap("Close");
        Check(!UI_Actus.Instance!.IsShown, "the close button closes the news");
        await Wait.Seconds(0.6);
    }

    private static async Coroutine Listen()
    {
        var jukebox = Scenes.First<JukeboxWidget>()!;
        // The volume is read as soon as the music plays. A pause before the check would let the
        // fade begin and make it fail.
        await Wait.Until(() => jukebox._audioSource.IsPlaying);
        Check(jukebox._audioSource.Volume == 0, "the music starts at volume 0");
        await Wait.Seconds(1.1);
        // The comparison is exact, so the fade has to end on the target volume itself and within
        // 1.1 seconds.
        Check(jukebox._audioSource.Volume == jukebox._targetVolume, "the music has faded in to its full volume");
        // The name of the first track is kept to recognise it again. Next has to lead to a track
        // with another name, so the list needs at least two.
        string first = jukebox._audioSource.Clip!.Name;
        await Tap("Pause");
        await Tap("Resume");
        await Tap("Next");
        await Wait.Until(() => jukebox._audioSource.Clip.Name != first);
        await Tap("Previous");
        await Wait.Until(() => jukebox._audioSource.Clip.Name == first);
        Check(jukebox._audioSource.IsPlaying, "the music plays after a change of tracks");
    }

    private static async Coroutine WatchPlaces()
    {
        var banner = Scenes.First<BannerWidget>()!;
        var seen = banner._backgroundImage.Sprite!.Texture;
        // An alpha below 1 means that a change of pictures is under way, which is the moment the
        // next lines interrupt.
        await Wait.Until(() => banner._backgroundImage.Color.A < 1);
        banner.Owner.Active = false;
        banner.Owner.Active = true;
        Check(banner._backgroundImage.Color.A == 1, "a banner that was hidden during a change of pictures is fully visible when it is shown again");
        // Waiting for another texture shows that the pictures still change after the interruption.
        await Wait.Until(() => banner._backgroundImage.Sprite!.Texture != seen);
    }
}
