/*
 * Opens dropdown buttons of the settings and the language field of a story, then compares the
 * label, the options and the stored choice. Open shows a button and hands back a function that
 * lists its options, because they change while a test runs.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Dropdown lists, and the buttons that open them and show the selected option.</summary>
public sealed class ChoiceTests : AppTest
{
    /// <summary>
    /// A stored number outside 0 to 2 is shown as the nearest option: -1 as Small, 7 as Large. The
    /// stored value stays as it is until somebody chooses.
    /// </summary>
    [TestCase(1, "Normal")]
    [TestCase(-1, "Small")]
    [TestCase(7, "Large")]
    public void A_choice_is_the_number_of_its_text(int kept, string shown)
    {
        Accessibility.Instance.UISizeMode = kept;
        var (button, options) = Open(AccessibilityUISizeDropdownButton.Template());
        WaitUntil(() => button._buttonLabel!.Text == shown);
        button.ShowDropdown();
        Assert.That(options().Select(static option => (option.DisplayText, option.IsSelected)),
            Is.EqualTo(new[] { "Small", "Normal", "Large" }.Select(text => (text, text == shown))));
        Assert.That(Accessibility.Instance.UISizeMode, Is.EqualTo(kept), "opening the list doesn't change the setting");
        options()[2].UI_Click();
        Assert.That((Accessibility.Instance.UISizeMode, button._buttonLabel!.Text, button._dropdown!.IsShown), Is.EqualTo((2, "Large", false)));
    }

    [Test]
    public void A_list_that_is_longer_than_the_window_can_be_scrolled()
    {
        var (button, options) = Open(AccessibilityUISizeDropdownButton.Template());
        var dropdown = button._dropdown!;
        for (int i = 0; i < 30; i++)
            dropdown.AddItem($"{i}", button.CreateItem($"{i}", i, selected: false));
        dropdown.Show();
        Host.AdvanceSeconds(1);
        var list = dropdown.CurrentScrollRect!;
        // The screen height is divided by the scale to compare both heights in the list's own
        // units.
        Assert.That(list.viewport.Height, Is.LessThan(Host.ScreenSize.Y / list.viewport.WorldScale.Y));
        // Zero is the lower end, where the last of the options, number 29, comes into the window
        // and can be tapped.
        list.verticalNormalizedPosition = 0;
        Host.Advance();
        Host.Tap(options()[^1].Rect.WorldCenter);
        Assert.That((Accessibility.Instance.UISizeMode, dropdown.IsShown), Is.EqualTo((29, false)));
    }

    /// <summary>
    /// If "it" isn't offered, the first language is selected. The label is checked apart from it:
    /// with "de en" it reads English while "de" is selected.
    /// </summary>
    [TestCase("fr de", "it", "Français", "fr")]
    [TestCase("de en", "it", "English", "de")]
    [TestCase("de ru", "ru", "P\u0443\u0441\u0441\u043a\u0438\u0439", "ru")]
    public void A_story_is_offered_in_its_own_languages(string offered, string wanted, string label, string selected)
    {
        var game = new Universe().CreateGame(Json.Parse("""{"id":1,"m_name":"lantern"}""", ""));
        // The wanted language is first made available and current. Replacing the list afterwards
        // leaves a current language that the story may not offer.
        game.StoryTranslation.SetTranslations([wanted]);
        game.StoryTranslation.SetCurrentTranslation(wanted);
        game.StoryTranslation.SetTranslations([.. offered.Split(' ')]);
        Progression.Instance.SetCurrentBook(game);
        var tree = LanguageField.Template(LanguageSource.Book);
        Show(tree);
        var field = tree.Get<LanguageField>()!;
        // The second update must not add the languages again, which the comparison of the item
        // names below would show.
        field.UpdateUI();
        field.UpdateUI();
        Assert.That((field._buttonLabel!.Text, field.SelectedItem?.LanguageKey), Is.EqualTo((label, selected)));
        Assert.That(field._dropdown!._parentContainer.Children.Select(static item => item.Name), Is.EqualTo(offered.Split(' ')));
    }

    private static (AccessibilityDropdownButton Button, Func<List<DropDownButtonWidget>> Options) Open(SceneObject tree)
    {
        NavigationService.Instance.SelectFrame(NavigationService.SETTINGS_FRAME, hidePrevious: true);
        Show(AppScenes.Root("UI", null, tree));
        var button = tree.Get<AccessibilityDropdownButton>()!;
        return (button, () => [.. button._dropdown!._parentContainer.GetBelow<DropDownButtonWidget>(inactive: true)]);
    }
}
