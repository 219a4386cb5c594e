using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Choices from a list over the whole screen: language, size of the interface, speed of the text, avatar.</summary>
internal sealed class ChoiceSample : Sample
{
    public override SceneObject Build()
    {
        ConfigSettings.Settings.languages = ["en", "fr", "it", "es", "pt", "de", "ru", "pl"];
        var page = Look.Column("Page", Look.Groups,
            Look.Text("", Look.PageTitle, "Title").Saying("GDPR_TITLE"),
            Look.Row("Choices", Look.Between,
                LanguageField.Template(LanguageSource.App), AccessibilityUISizeDropdownButton.Template(),
                AccessibilityTypeWriterSpeedDropdownButton.Template(), AccessibilityAvatarDisplayDropdownButton.Template()));
        page.Get<LayoutGroup>()!.Padding = new(Look.Margin, Look.Sections);
        return Screens.Root(page.Filling(), UI_InterfaceBackground.Template(), UI_PopupTranslations.Template());
    }

    public override IEnumerator<Wait> Steps()
    {
        NavigationService.Instance.SelectFrame(NavigationService.SETTINGS_FRAME, hidePrevious: true).AddHistory(null, null);
        yield return Wait.Seconds(0.3);
        yield return Picture("closed");
        yield return TapOpener(nameof(LanguageField));
        yield return Wait.Seconds(0.6);
        yield return Picture("languages");
        yield return Tap("ru");
        yield return Wait.Seconds(0.6);
        Check(Scenes.Find("Title")!.Get<Label>()!.Text.StartsWith("Ваше"), "the whole interface speaks the new language");
        yield return Picture("russian");
        yield return TapOpener(nameof(LanguageField));
        yield return Wait.Seconds(0.6);
        yield return Tap("en");
        yield return Wait.Seconds(0.6);

        yield return TapOpener(nameof(AccessibilityUISizeDropdownButton));
        yield return Wait.Seconds(0.6);
        yield return Picture("sizes");
        yield return Tap("Large");
        yield return Wait.Seconds(0.6);
        Check(Accessibility.Instance.UISizeMode == 2, "the choice is kept by its number");
        yield return Picture("large");
        yield return TapOpener(nameof(AccessibilityUISizeDropdownButton));
        yield return Wait.Seconds(0.6);
        yield return Press(Key.Escape);
        yield return Wait.Seconds(0.6);
        Check(NavigationService.Instance.CurrentFrame!.BackCount == 1, "the list leaves nothing to go back to");
        Accessibility.Instance.UISizeMode = 1;

        Progression.Instance.SetCurrentBook(new Universe().CreateGame(new Json { ["id"] = 1, ["m_name"] = "lantern" }));
        string? chosen = null;
        UI_PopupTranslations.Instance!.ShowWithInputCallback(_ => chosen = Progression.Instance.CurrentBook!.StoryTranslation.GetCurrentTranslation());
        yield return Wait.Seconds(0.6);
        yield return Tap("fr");
        yield return Picture("language of a story");
        yield return Tap("ConfirmLanguage");
        Check(chosen == "fr", "a story can be read in another language than the app's");
        yield return Wait.Seconds(0.6);
    }

    private static Wait TapOpener(string field) => Tap(Scenes.Find(field)!.Rect.WorldCenter);
}
