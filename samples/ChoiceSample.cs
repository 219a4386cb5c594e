/*
 * Opens the lists of options by pointer and by keys, and checks that the choice is stored, the
 * list is gone from the back history and the focus returns. The settings frame is selected first,
 * with one entry of its own as the base for these back steps. The second half gives the progress a
 * current book and asks for the language of a story, where the answer comes through a callback.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Choices from a list over the whole screen: language, size of the interface, speed of the text, avatar.</summary>
internal sealed class ChoiceSample : Sample
{
    public override SceneObject Build()
    {
        // Set before the language field is built; the steps below tap "ru", "en" and "fr" from
        // this list.
        ConfigSettings.Settings.languages = ["en", "fr", "it", "es", "pt", "de", "ru", "pl"];
        var page = Theme.Column("Page", Theme.GroupGap,
            Theme.Text("", Theme.PageTitle, "Title").Localized("GDPR_TITLE"),
            Theme.Row("Choices", Theme.CardGap,
                LanguageField.Template(LanguageSource.App), AccessibilityUISizeDropdownButton.Template(),
                AccessibilityTypeWriterSpeedDropdownButton.Template(), AccessibilityAvatarDisplayDropdownButton.Template()));
        page.Get<LayoutGroup>()!.Padding = new(Theme.Margin, Theme.SectionGap);
        return Screens.Root(page.Filling(), UI_InterfaceBackground.Template(), UI_PopupTranslations.Template());
    }

    public override async Coroutine Play()
    {
        // This entry has no UI. It is the one that remains when BackCount is expected to be 1
        // after a list was closed.
        NavigationService.Instance.SelectFrame(NavigationService.SETTINGS_FRAME, hidePrevious: true).AddHistory(null, null);
        await Wait.Seconds(0.3);
        await Picture("closed");
        await TapOpener(nameof(LanguageField));
        await Wait.Seconds(0.6);
        await Picture("languages");
        await Tap("ru");
        // A single frame, so that the picture and the check catch the list while it still fades
        // and its options have to exist.
        await Wait.Frame;
        await Picture("languages fading");
        Check(Scenes.Find("fr") != null, "all languages stay in the list while it fades out");
        await Wait.Seconds(0.6);
        Check(Scenes.Find("Title")!.Get<Label>()!.Text.StartsWith("Ваше"), "texts outside the list change to the chosen language, too");
        await Picture("russian");
        await TapOpener(nameof(LanguageField));
        await Wait.Seconds(0.6);
        await Tap("en");
        await Wait.Seconds(0.6);

        await TapOpener(nameof(AccessibilityUISizeDropdownButton));
        await Wait.Seconds(0.6);
        await Picture("sizes");
        await Tap("Large");
        await Wait.Seconds(0.6);
        Check(Accessibility.Instance.UISizeMode == 2, "the chosen size is stored as its index in the list");
        await Picture("large");
        await TapOpener(nameof(AccessibilityUISizeDropdownButton));
        await Wait.Seconds(0.6);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(NavigationService.Instance.CurrentFrame!.BackCount == 1, "a closed list leaves no entry in the back history");
        // The keys must open the list of sizes, where index 2 is chosen. Up goes from 2 to 1 and
        // Enter stores it; a list that started at its first option could not show this.
        await Press(Key.Tab);
        await Press(Key.Tab);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        await Picture("keys");
        await Press(Key.Up);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        Check(Accessibility.Instance.UISizeMode == 1, "the arrow keys start at the chosen option");
        Check(Selection.Current?.Name == "Open", "the button that opened the list has the focus again");

        Progression.Instance.SetCurrentBook(new Universe().CreateGame(new Json { ["id"] = 1, ["m_name"] = "lantern" }));
        string? chosen = null;
        // The callback ignores its argument and reads the translation of the current book, so the
        // book has to be set before the popup opens.
        UI_PopupTranslations.Instance!.ShowWithInputCallback(_ => chosen = Progression.Instance.CurrentBook!.StoryTranslation.GetCurrentTranslation());
        await Wait.Seconds(0.6);
        await Tap("fr");
        await Picture("language of a story");
        await Tap("ConfirmLanguage");
        Check(chosen == "fr", "a story can have another language than the app");
        await Wait.Seconds(0.6);
        // Starts as null, so that false proves the callback was called with a refusal and wasn't
        // just left out.
        bool? isChosen = null;
        UI_PopupTranslations.Instance.ShowWithInputCallback(answer => isChosen = answer);
        await Wait.Seconds(0.6);
        await Press(Key.Escape);
        Check(isChosen == false, "the back key declines the change of language");
        await Wait.Seconds(0.6);
    }

    /// <summary>
    /// Finds the field by its type's name and taps its center, where the button that opens the list
    /// lies.
    /// </summary>
    private static Coroutine TapOpener(string field) => Tap(Scenes.Find(field)!.Rect.WorldCenter);
}
