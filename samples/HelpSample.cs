using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A bubble that points at what it explains, from above and from below; and a card that explains something once.</summary>
internal sealed class HelpSample : Sample
{
    private const string Card = "SECRETSCENES";

    private int _pressed;

    public override SceneObject Build() => Screens.Root(
        new SceneObject("Page")
        {
            Children =
            {
                Look.Button("High", () => _pressed++).At(Look.Margin, 140, 320, Look.ButtonHeight),
                Look.Button("Low", () => _pressed++).At(1700, 1040, 320, Look.ButtonHeight),
                Look.Button("Card", () => Scenes.Find("Page")!.StartRoutine(UI_AdvancedTutorials.Instance!.DisplayTutorialINotAlreadySeen(Card, 0))).At(900, 560, 320, Look.ButtonHeight),
            },
        }.Filling(),
        Help("HelpHigh", "High", "EXPLI_CONNECTION").At(480, 154, 108, 60), Help("HelpLow", "Low", "GDPR_MORE_TEXT").At(1540, 1054, 108, 60),
        UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_AdvancedTutorials.Template(), UI_Alert.Template());

    public override IEnumerator<Wait> Steps()
    {
        NavigationService.Instance.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: true).AddHistory(null, null);
        yield return Tap("HelpHigh");
        yield return Wait.Seconds(0.6);
        yield return Picture("above");
        yield return Tap("High");
        yield return Wait.Seconds(0.6);
        Check(_pressed == 0 && !UI_Tooltip.Instance!.IsShown, "a tap anywhere closes the bubble, and does nothing else");
        yield return Tap("High");
        Check(_pressed == 1, "then the button can be pressed again");

        yield return Tap("HelpLow");
        yield return Wait.Seconds(0.6);
        yield return Picture("below");
        i18n.GetInstance().ChangeLanguage("FR");
        yield return Wait.Seconds(0.2);
        yield return Picture("below french");
        yield return Press(Key.Escape);
        i18n.GetInstance().ChangeLanguage("EN");
        yield return Wait.Seconds(0.6);

        yield return Tap("Card");
        yield return Wait.Until(() => UI_AdvancedTutorials.Instance!.IsShown);
        yield return Wait.Seconds(0.8);
        Check(Scenes.Find("Close") is not { ActiveInTree: true }, "first there is time to read");
        yield return Wait.Seconds(0.8);
        yield return Wait.RealSeconds(0.3);
        yield return Picture("card");
        yield return Tap("Close");
        yield return Wait.Seconds(0.6);
        yield return Tap("Card");
        yield return Wait.Seconds(0.6);
        Check(!UI_AdvancedTutorials.Instance!.IsShown, "it comes once");

        Host.Current.SetScreenSize(720, 1280);
        yield return Wait.Seconds(0.6);
        UI_AdvancedTutorials.Instance.DisplayTutorial("SAVE");
        i18n.GetInstance().ChangeLanguage("RU");
        yield return Wait.Seconds(1.6);
        yield return Wait.RealSeconds(0.3);
        yield return Picture("card tall russian");
        yield return Tap("Action");
        i18n.GetInstance().ChangeLanguage("EN");
        Host.Current.SetScreenSize(1280, 720);
        yield return Wait.Seconds(0.6);
    }

    private static SceneObject Help(string name, string target, string key)
    {
        var toggle = new ToggleExtended { IsOn = true };
        var item = Look.Toggle(name, toggle);
        item.Components.Add(new Aim { Toggle = toggle, Target = target, Key = key });
        return item;
    }

    /// <summary>Finds the target when the page is there.</summary>
    private sealed class Aim : Component
    {
        public required ToggleExtended Toggle { get; init; }

        public required string Target { get; init; }

        public required string Key { get; init; }

        protected override void OnFirstFrame() => Toggle._toolTipInfos = new(Scenes.Find(Target), Key);
    }
}
