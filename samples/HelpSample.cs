/*
 * Checks when tooltips and tutorial cards take input and when they let it through. Help makes a
 * toggle for each tooltip, and its Aim component links it to a button by name. Play builds on its
 * own earlier steps: _pressed tells whether a tap reached a button, and whether the card has been
 * read decides if it opens again.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A tooltip above or below the button that it explains, and a tutorial card that is shown only once.</summary>
internal sealed class HelpSample : Sample
{
    private const string Card = "SECRETSCENES";

    /// <summary>
    /// Counts the presses of "High" and "Low" together.
    /// </summary>
    private int _pressed;

    public override SceneObject Build() => Screens.Root(
        new SceneObject("Page")
        {
            Children =
            {
                Theme.Button("High", () => _pressed++).At(Theme.Margin, 140, 320, Theme.ButtonHeight),
                Theme.Button("Low", () => _pressed++).At(1700, 1040, 320, Theme.ButtonHeight),
                Theme.Button("Card", () => Scenes.Find("Page")!.StartRoutine(UI_AdvancedTutorials.Instance!.DisplayTutorialINotAlreadySeen(Card, 0)))
                    .At(900, 560, 320, Theme.ButtonHeight),
            },
        }.Filling(),
        Help("HelpHigh", "High", "EXPLI_CONNECTION").At(480, 154, 108, 60), Help("HelpLow", "Low", "GDPR_MORE_TEXT").At(1540, 1054, 108, 60),
        UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_AdvancedTutorials.Template(), UI_Alert.Template());

    public override async Coroutine Play()
    {
        NavigationService.Instance.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: true).AddHistory(null, null);
        await Tap("HelpHigh");
        await Wait.Seconds(0.6);
        await Picture("above");
        await Tap("High");
        await Wait.Seconds(0.6);
        // The first tap on "High" only closes the tooltip and leaves the count at 0; the second
        // one, below, raises it to 1.
        Check(_pressed == 0 && !UI_Tooltip.Instance!.IsShown, "a tap outside the tooltip closes it, and doesn't press the button below");
        await Tap("High");
        Check(_pressed == 1, "after the tooltip has closed, a tap presses the button");

        await Tap("HelpLow");
        await Wait.Seconds(0.6);
        await Picture("below");
        // Changed while the tooltip is open, so the picture shows its text in the new language.
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(0.2);
        await Picture("below french");
        await Press(Key.Down);
        Check(!UI_Tooltip.Instance!.IsShown, "an arrow key closes the tooltip");
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(0.6);

        await Tap("Card");
        await Wait.Until(() => UI_AdvancedTutorials.Instance!.IsShown);
        await Wait.Seconds(0.8);
        // IsShown is already true here, but the card isn't visible yet and has no active "Close".
        // Both the tap and Escape come in this interval and must have no effect on it.
        await Tap("Low");
        await Press(Key.Escape);
        Check(Scenes.Find("Close") is not { ActiveInTree: true } && UI_AdvancedTutorials.Instance!.IsShown,
            "input that was meant for the page doesn't close the card before it is visible");
        // Hidden this early, the card doesn't count as read, so the next tap has to show it again.
        UI_AdvancedTutorials.Instance!.Hide();
        await Wait.Seconds(0.6);
        await Tap("Card");
        await Wait.Seconds(0.3);
        Check(UI_AdvancedTutorials.Instance.IsShown, "a card that was hidden before it could be read is shown again");
        // With the 0.3 seconds above this makes 1.6, the same time that the later cards get before
        // they are used.
        await Wait.Seconds(1.3);
        await Wait.RealSeconds(0.3);
        await Picture("card");
        await Tap("Close");
        await Wait.Seconds(0.6);
        await Tap("Card");
        await Wait.Seconds(0.6);
        // The earlier check found the card shown after 0.3 seconds, so 0.6 is long enough to
        // notice one that opens again.
        Check(!UI_AdvancedTutorials.Instance!.IsShown, "a card that was read isn't shown again");

        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.6);
        // Unlike the routine behind "Card", this call shows the card whether or not it was read:
        // "SAVE" appears twice in this run.
        UI_AdvancedTutorials.Instance.DisplayTutorial("SAVE");
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1.6);
        await Wait.RealSeconds(0.3);
        await Picture("card tall russian");
        // Long Russian texts in a narrow window make the card tall; it has to exceed the page's
        // height, not just reach it.
        Check(UI_AdvancedTutorials.Instance.Owner.Find("Place")!.Find("Card")!.Rect.SizeOnCanvas.Y > ReadingPlace.Page,
            "the card is taller than the page below, and covers all of its text");
        await Tap("Action");
        i18n.GetInstance().ChangeLanguage("EN");
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(0.6);
        UI_AdvancedTutorials.Instance.DisplayTutorial("SAVE");
        await Wait.Seconds(1.6);
        await Press(Key.Enter);
        Check(!UI_AdvancedTutorials.Instance.IsShown, "Enter closes the card");
    }

    /// <summary>
    /// The target is given by name because the button can't be looked up yet while the tree is
    /// being built.
    /// </summary>
    private static SceneObject Help(string name, string target, string key)
    {
        var toggle = new ToggleExtended { IsOn = true };
        var item = Theme.Toggle(name, toggle);
        // Aim gets the same toggle that the item shows, so what it sets in the first frame reaches
        // the visible button.
        item.Components.Add(new Aim { Toggle = toggle, Target = target, Key = key });
        return item;
    }

    /// <summary>Sets the target of a help button in the first frame, because the target doesn't exist earlier.</summary>
    private sealed class Aim : Component
    {
        public required ToggleExtended Toggle { get; init; }

        public required string Target { get; init; }

        public required string Key { get; init; }

        protected override void OnFirstFrame() => Toggle._toolTipInfos = new(Scenes.Find(Target), Key);
    }
}
