using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The credits that the splash screen shows for a moment, in the languages with the longest texts and in a portrait window.</summary>
internal sealed class CreditSample : Sample
{
    public override SceneObject Build() => Screens.Root(Splash.Credits());

    public override async Coroutine Play()
    {
        var credit = Scenes.First<Credit>()!;
        credit.ManualStart();
        await Wait.Seconds(0.5);
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(0.1);
        await Picture("french");
        i18n.GetInstance().ChangeLanguage("RU");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.5);
        await Picture("russian-tall");
        Check(credit._ideaFromLabel!.Text.Contains("<b>") && !credit._authorsLabel.Owner.Active,
            "the credits show whose idea the story was, and hide the line with the writers");
        credit.ManualStop();
        await Wait.Seconds(0.5);
        Check(Scenes.Find("Words")!.Get<CanvasGroup>()!.Alpha == 0, "the credits have faded out");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
    }
}
