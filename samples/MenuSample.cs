using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The home of the multi-story app: five tabs with their pages, and the way back. The library fills itself from its layout.</summary>
internal sealed class MenuSample : Sample
{
    private readonly Page _second = new();

    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), Page.Template(_second), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template()]);

    public override IEnumerator<Wait> Steps()
    {
        yield return ServedHome.Open();
        yield return Wait.RealSeconds(0.5);
        yield return Wait.Seconds(1.5);
        yield return Picture("library");
        RewardsManager.DailyLoginBonusController.NotificationsHandler.AddNotification(new Notification("dailyloginbonus_claim"));

        AIOLibrary.Instance!.CurrentScrollRect!.SetVerticalPosition(600);
        yield return Wait.Seconds(0.5);
        yield return Picture("scrolled");
        VantorUI.DisplayComingSoonPopup();
        yield return Wait.Seconds(0.6);
        Check(Scenes.Find(nameof(AIONavBar))!.Get<AIONavBar>()!._ground.Color.A == 1, "the bar covers a scrolled page behind a question too");
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        _second.Show();
        yield return Wait.Seconds(0.6);
        yield return Picture("second page");

        yield return Tap("aio_events");
        yield return Wait.Seconds(0.03);
        yield return Picture("between");
        yield return Wait.Seconds(0.6);
        Check(!_second.IsShown && !AIOLibrary.Instance.IsShown, "another tab hides all pages of the first");
        yield return Picture("events");
        yield return Tap("aio_library");
        yield return Wait.Seconds(0.6);
        Check(_second.IsShown && !AIOLibrary.Instance.IsShown, "a tab opens where it was left");
        yield return Tap("Back");
        yield return Wait.Seconds(0.6);
        Check(!_second.IsShown && AIOLibrary.Instance.IsShown, "and the arrow leads back");

        Host.Current.SetScreenSize(720, 1280);
        yield return Wait.Seconds(1);
        AIOLibrary.Instance.CurrentScrollRect!.SetVerticalPosition(0);
        yield return Wait.Seconds(0.5);
        yield return Picture("tall");
        i18n.GetInstance().ChangeLanguage("RU");
        yield return Wait.Seconds(0.5);
        yield return Picture("tall russian");
        Host.Current.SetScreenSize(1280, 720);
        yield return Wait.Seconds(1);
        yield return Picture("russian");
        i18n.GetInstance().ChangeLanguage("FR");
        yield return Wait.Seconds(0.5);
        yield return Picture("french");
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(0.5);
    }

    private sealed class Page : AIOAbstractPage
    {
        public static SceneObject Template(Page page) => Build(page, "SecondPage", Look.Text("A second page", Look.PageTitle).At(Look.Margin, 200, 900, 100));
    }
}
