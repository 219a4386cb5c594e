/*
 * Drives an alert, a question and a choice with pointer and key input and compares the answers
 * that come back. Build sets the popups beside a page whose buttons open them, and Play then acts
 * as the reader. The callbacks made by Answer append to _answers, so the list tells which answers
 * were given and in what order. The steps depend on their order: the list is cleared for the
 * second part only after the first comparison, and the back history is checked last, once the
 * popups have closed.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The three popups over a page: an alert, a question and a choice, answered with the pointer, Enter and Escape.</summary>
internal sealed class PopupSample : Sample
{
    private readonly List<string> _answers = [];

    /// <summary>
    /// The lambdas read Instance when a button is tapped, not while the tree is built, so the
    /// popups needn't exist when their buttons are made.
    /// </summary>
    public override SceneObject Build() => Screens.Root(
        Screens.Page(
            Theme.Button("Alert", () => UI_Alert.StaticDisplay(Answer("ok"), "The connection was lost.")),
            Theme.Button("Confirm", () => UI_Confirm.Instance!.Display(Answer("yes"), Answer("no"),
                "You have read chapter 3 of season 1.\nBegin it again from the first line?")),
            Theme.Button("Choice", () => UI_PopupChoice.Instance!.Display(
                Answer("first"), Answer("second"), Answer("cancel"), "Two saves were found. Which one do you want to go on with?", "The one on this device",
                "The one of my account", null))),
        UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template());

    public override async Coroutine Play()
    {
        await Tap("Alert");
        // The first alert is still open, so this one has to be dropped: "never" must not turn up
        // in _answers, and one tap on OK gives just "ok".
        UI_Alert.StaticDisplay(Answer("never"), "Never seen");
        await Wait.Seconds(0.6);
        await Picture("alert");
        await Tap("OK");
        await Wait.Seconds(0.6);
        Check(!UI_InterfaceBackground.Instance!.IsShown, "the page isn't darkened any more after the alert has closed");

        await Tap("Confirm");
        await Wait.Seconds(0.6);
        await Picture("confirm");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Tap("Confirm");
        await Wait.Seconds(0.3);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);

        await Tap("Choice");
        await Wait.Seconds(0.6);
        await Picture("choice");
        await Tap("Choice2");
        await Wait.Seconds(0.6);

        UI_Alert.StaticDisplay(Answer("read"),
            string.Join(' ', Enumerable.Repeat("The server says more than anybody would want to read, and doesn't come to an end.", 12)));
        await Wait.Seconds(0.6);
        await Picture("long");
        await Tap("OK");
        await Wait.Seconds(0.6);

        // The callback of an answer may open the next popup, which then has to receive the back key.
        UI_Confirm.Instance!.Display(null, () => UI_Alert.StaticDisplay(Answer("next"), "Then not."), "Shall we?");
        await Wait.Seconds(0.6);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(UI_Alert.Instance!.IsShown && NavigationService.Instance.CurrentUI == UI_Alert.Instance,
            "the alert that the answer has opened receives the back key");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // OK gives "ok", Escape and Enter on the question give "no" and "yes", Choice2 gives
        // "second", and the long alert gives "read". Escape on the last question records nothing
        // itself but opens the alert, whose own Escape gives "next".
        Check(string.Join(' ', _answers) == "ok no yes second read next",
            $"each popup has one answer, and an alert during another one is dropped, not {string.Join(' ', _answers)}");
        await TellSomethingOverAQuestion();
        await ShowTallInRussian();
        Check(NavigationService.Instance.CurrentFrame!.BackCount == 0, "the closed popups leave no entry in the back history");
    }

    /// <summary>Opens an alert over a question: it ignores input until it could be read, and a key press answers only one of the two.</summary>
    private async Coroutine TellSomethingOverAQuestion()
    {
        _answers.Clear();
        UI_Confirm.Instance!.Display(Answer("yes"), Answer("no"), "Do you want to quit?");
        await Wait.Seconds(0.6);
        UI_Alert.StaticDisplay(Answer("read"), "The connection was lost.");
        // Taps by position, because Tap by name waits up to 30 frames for a PopupInputBlocker to
        // go, which could outlast the time in which input has to be ignored.
        await Tap(Scenes.Find("OK")!.Rect.WorldCenter);
        await Press(Key.Enter);
        Check(_answers.Count == 0, "a new alert ignores input until the reader could have read it");
        await Wait.Seconds(0.3);
        await Picture("message over a question");
        await Press(Key.Enter);
        // If one key press reached both popups, the list would hold "yes" as well.
        Check(string.Join(' ', _answers) == "read", $"Enter answers only the alert and not the question below, not {string.Join(' ', _answers)}");
        await Wait.Seconds(0.6);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(string.Join(' ', _answers) == "read no", "Escape answers the question after the alert has closed");
    }

    /// <summary>Shows the longest texts in a portrait window.</summary>
    private async Coroutine ShowTallInRussian()
    {
        var scaler = Scenes.Find("UI_AiO")!.Get<CanvasScaler>()!;
        var (wide, size) = (scaler.Reference, Host.Current.ScreenSize);
        Host.Current.SetScreenSize(720, 1280);
        scaler.Reference = new(wide.Y, wide.X);
        i18n.GetInstance().ChangeLanguage("RU");
        // Has to follow the change of language: the text is looked up here and passed on as a
        // plain string.
        string text = i18n.Translate("HISTOIRE_LONGUE_CONFIRM_NORMALE_EXPLI");
        UI_PopupChoice.Instance!.Display(null, null, null, text, "Продолжить с этого устройства", "Загрузить сохранение из учётной записи", null);
        await Wait.Seconds(0.6);
        await Picture("tall-russian");
        UI_PopupChoice.Instance.Cancel();
        i18n.GetInstance().ChangeLanguage("EN");
        Host.Current.SetScreenSize((int)size.X, (int)size.Y);
        scaler.Reference = wide;
        // Leaves the popup time to close, because Play checks the back history right after this.
        await Wait.Seconds(0.6);
    }

    private Popup.CallbackEventHandler Answer(string name) => () => _answers.Add(name);
}
