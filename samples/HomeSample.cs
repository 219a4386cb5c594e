using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the app with one game, and news that came with an answer of the server.</summary>
internal sealed class HomeSample : Sample
{
    public override SceneObject Build()
    {
        ConfigSettings.Settings.appDisplayName = "The Lantern Keeper";
        return Screens.Root(Accueil.Template(), UI_InterfaceBackground.Template(), UI_FirstLaunch.Template(), UI_PopupStoriesIncentive.Template(), UI_Actus.Template());
    }

    public override IEnumerator<Wait> Steps()
    {
        yield return Picture("waiting");
        yield return Wait.Until(() => Progression.Instance.GetAllUniverses() != null);
        Progression.Instance.SetCurrentGame("lantern");
        Accueil.Instance!.ManualStart();
        Accueil.Instance._startAppLoadingUI!.Hide();
        yield return Wait.Seconds(1);
        yield return Picture("home");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        yield return Wait.Seconds(1.5);
        yield return Picture("tall");
        yield return Tap("UI_MenuButton");
        yield return Wait.Seconds(0.6);
        yield return Picture("settings-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(1.5);
        yield return Picture("settings");
        yield return Press(Key.Escape);
        Check(!UI_Settings.Instance!.IsShown, "the back key closes the settings");
        yield return Wait.Seconds(0.6);

        (ConfigSettings.Settings.maintenanceStartTimeStamp, ConfigSettings.Settings.maintenanceEndTimeStamp) = (1, DateParser.UnixTimestampFromCurrentTime() + 3600);
        MaintenanceWidget.Instance!.CheckMaintenanceDate();
        yield return Wait.Seconds(0.6);
        yield return Picture("maintenance");
        Check(!Accueil.Instance._playButton!.IsShown, "nobody plays while the server rests");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        yield return Wait.Seconds(1.5);
        yield return Picture("maintenance-tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(1.5);
        ConfigSettings.Settings.maintenanceEndTimeStamp = 1;
        MaintenanceWidget.Instance.CheckMaintenanceDate();
        yield return Wait.Seconds(0.6);

        UI_PopupStoriesIncentive.Instance!.Show();
        yield return Wait.Seconds(0.6);
        yield return Picture("invitation");
        UI_PopupStoriesIncentive.Instance.UI_Close();
        UI_PopupStoriesIncentive.Instance.Show();
        Check(!UI_PopupStoriesIncentive.Instance.IsShown, "the invitation comes once a day");
        yield return Wait.Seconds(0.6);

        NewsHandler.Instance.DeserializeNewsJSON(new Json { ["actu_id"] = "7", ["actu_text"] = "A second season of The Lantern Keeper is out. The lamp is lit until Sunday." });
        NewsHandler.Instance.DisplayNews();
        yield return Wait.Seconds(0.6);
        yield return Picture("news");
        yield return Tap("Close");
        Check(!UI_Actus.Instance!.IsShown, "news is closed by its button");
        yield return Wait.Seconds(0.6);
    }
}
