/*
 * Fills a wrapping row with a button for each translation of the current book. Template leaves the
 * row empty, so UpdateUI has to be called to fill it. A click goes to Choose, which sets the
 * book's translation and rebuilds the row to move the highlight.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The languages that the current book can be read in, each by its own name.</summary>
internal sealed class LanguageField : VantorUI
{

    /// <summary>The code of the chosen one.</summary>
    public string? SelectedItem { get; private set; }

    public static SceneObject Template()
    {
        var list = Look.Row("Languages", Look.Tight);
        list.Get<LayoutGroup>()!.Flow = Flow.Wrap;
        list.Components.Add(new LanguageField());
        return list;
    }

    public void UpdateUI()
    {
        foreach (var child in Owner.Children)
            child.Destroy();
        // Without a book the row stays empty and SelectedItem keeps its last value.
        if (Progression.Instance.CurrentBook?.StoryTranslation is not { } translation)
            return;
        // The fallback to the first translation is just shown as selected; it is not set in the
        // book until a click.
        SelectedItem = translation.IsTranslationAvailableWithCurrentSettings() ? translation.GetCurrentTranslation() : translation.AvailableTranslations.FirstOrDefault();
        foreach (string key in translation.AvailableTranslations)
        {
            // Some native names begin with a small letter, so français becomes Français.
            string name = CultureInfo.GetCultureInfo(key).NativeName;
            Owner.Children.Add(Look.Button(char.ToUpperInvariant(name[0]) + name[1..], () => Choose(key), key == SelectedItem ? ButtonKind.Main : ButtonKind.Plain).Sized(width: 256));
        }
    }

    private void Choose(string key)
    {
        SelectedItem = key;
        Progression.Instance.CurrentBook?.StoryTranslation.SetCurrentTranslation(key);
        UpdateUI();
    }
}
