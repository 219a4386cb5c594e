using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the languages of a book mean to its reader: hers is among them, she has just chosen another, or she'd rather not read it.</summary>
internal enum LanguageChoice { Known, Chosen, Refused }

/// <summary>The language in which the reader reads a book, which need not be the app's.</summary>
internal sealed class StoryTranslation(AbstractBook bookHolder)
{
    private List<string>? _translationsList;

    /// <summary>Those that the book is written in, as codes in lower case; until that is known, those of the app.</summary>
    public List<string> AvailableTranslations =>
        _translationsList ??= [.. (ConfigSettings.Settings.languages ?? []).Select(language => language.ToLowerInvariant())];

    private string Key => VantorPrefs.STORY_TRANSLATION + bookHolder.ID.ToString(CultureInfo.InvariantCulture);

    /// <summary>Reads the list that comes with a chapter.</summary>
    /// <param name="langs">The text of a JSON list.</param>
    /// <returns>False when there was no language in it: then nothing has changed.</returns>
    public bool SetTranslations(Json langs)
    {
        var list = Json.Parse(langs.Text, "The languages of a chapter");
        if (list.Kind != JsonKind.List || list.Count == 0)
            return false;
        SetTranslations([.. list.Items.Select(language => language.Text ?? "")]);
        return true;
    }

    /// <summary>Takes over the list that comes with a chapter, and lets the reader choose when her language isn't on it.</summary>
    public async Coroutine<LanguageChoice> Settle(Json langs)
    {
        if (!langs.HasValue)
            return LanguageChoice.Known;
        if (!SetTranslations(langs))
        {
            Log.Error($"langs parameter is not detected as an array string 'X,X' : {langs.Text}");
            return LanguageChoice.Known;
        }
        if (IsTranslationAvailableWithCurrentSettings() || UI_PopupTranslations.Instance is not { } popup)
            return LanguageChoice.Known;
        bool? isChosen = null;
        popup.ShowWithInputCallback(chosen => isChosen = chosen);
        await Wait.Until(() => isChosen != null);
        return isChosen == true ? LanguageChoice.Chosen : LanguageChoice.Refused;
    }

    public void SetTranslations(List<string> languages) => _translationsList = languages;

    public string GetCurrentTranslation() =>
        MyPrefs.GetString(Key, i18n.GetInstance().GetCurrentAppLanguage()).ToLowerInvariant();

    /// <returns>False for a language that the book doesn't have.</returns>
    public bool SetCurrentTranslation(string? languageKey)
    {
        if (string.IsNullOrEmpty(languageKey) || !AvailableTranslations.Contains(languageKey))
            return false;
        MyPrefs.SetString(Key, languageKey);
        return true;
    }

    public bool IsTranslationAvailableWithCurrentSettings() => AvailableTranslations.Contains(GetCurrentTranslation());
}
