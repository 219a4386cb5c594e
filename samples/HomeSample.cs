using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the app with one game, and news that came with an answer of the server.</summary>
internal sealed class HomeSample : Sample
{
    public override SceneObject Build()
    {
        ConfigSettings.Settings.appDisplayName = "The Lantern Keeper";
        MyPrefs.SetInt(VantorPrefs.GDPR_TRACKING, 1);
        return Screens.Root(Accueil.Template(), UI_InterfaceBackground.Template(), UI_FirstLaunch.Template(), UI_PopupStoriesIncentive.Template(), UI_Actus.Template());
    }

    public override async Steps Play()
    {
        SavesManager.Instance.SetId("0123456789abcdef0123456789abcdef");
        await Picture("waiting");
        await Wait.Until(() => Progression.Instance.GetAllUniverses() != null);
        Progression.Instance.SetCurrentGame("lantern");
        Accueil.Instance!.ManualStart();
        Accueil.Instance._startAppLoadingUI!.Hide();
        await Wait.Seconds(1);
        await Picture("home");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1.5);
        await Picture("tall");
        await Tap("UI_MenuButton");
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
        await Press(Key.Escape);
        Check(!UI_Settings.Instance!.IsShown, "the back key closes the settings");
        await Wait.Seconds(0.6);

        (ConfigSettings.Settings.maintenanceStartTimeStamp, ConfigSettings.Settings.maintenanceEndTimeStamp) = (1, DateParser.UnixTimestampFromCurrentTime() + 3600);
        MaintenanceWidget.Instance!.CheckMaintenanceDate();
        await Wait.Seconds(0.6);
        await Picture("maintenance");
        Check(!Accueil.Instance._playButton!.IsShown, "nobody plays while the server rests");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1.5);
        await Picture("maintenance-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1.5);
        ConfigSettings.Settings.maintenanceEndTimeStamp = 1;
        MaintenanceWidget.Instance.CheckMaintenanceDate();
        await Wait.Seconds(0.6);

        UI_PopupStoriesIncentive.Instance!.Show();
        await Wait.Seconds(0.6);
        await Picture("invitation");
        UI_PopupStoriesIncentive.Instance.UI_Close();
        UI_PopupStoriesIncentive.Instance.Show();
        Check(!UI_PopupStoriesIncentive.Instance.IsShown, "the invitation comes once a day");
        await Wait.Seconds(0.6);

        NewsHandler.Instance.DeserializeNewsJSON(new Json { ["actu_id"] = "7", ["actu_text"] = "A second season of The Lantern Keeper is out. The lamp is lit until Sunday." });
        NewsHandler.Instance.DisplayNews();
        await Wait.Seconds(0.6);
        await Picture("news");
        await Tap("Close");
        Check(!UI_Actus.Instance!.IsShown, "news is closed by its button");
        await Wait.Seconds(0.6);
    }
}
