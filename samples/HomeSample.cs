using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the app with one game, and news that came with an answer of the server.</summary>
internal sealed class HomeSample : Sample
{
    public override SceneObject Build()
    {
        ConfigSettings.Settings.appDisplayName = "The Lantern Keeper";
        return Screens.Root(Accueil.Template(), UI_InterfaceBackground.Template(), UI_FirstLaunch.Template(), UI_Actus.Template());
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
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(1.5);

        NewsHandler.Instance.DeserializeNewsJSON(new Json { ["actu_id"] = "7", ["actu_text"] = "A second season of The Lantern Keeper is out. The lamp is lit until Sunday." });
        NewsHandler.Instance.DisplayNews();
        yield return Wait.Seconds(0.6);
        yield return Picture("news");
        yield return Tap("Close");
        Check(!UI_Actus.Instance!.IsShown, "news is closed by its button");
        yield return Wait.Seconds(0.6);
    }
}
