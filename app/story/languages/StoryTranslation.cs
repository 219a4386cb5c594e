using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The result of looking for the reader's language in a book: it is available, she has chosen another one, or she has declined to read it.</summary>
internal enum LanguageChoice { Known, Chosen, Refused }

/// <summary>The language in which a book is read. It may differ from that of the interface.</summary>
internal sealed class StoryTranslation(AbstractBook bookHolder)
{
    private List<string>? _translationsList;

    /// <summary>The codes of the book's languages in lower case; until they are known, those of the app.</summary>
    public List<string> AvailableTranslations =>
        _translationsList ??= [.. (ConfigSettings.Settings.languages ?? []).Select(language => language.ToLowerInvariant())];

    private string Key => VantorPrefs.STORY_TRANSLATION + bookHolder.ID.ToString(CultureInfo.InvariantCulture);

    /// <summary>Reads the list of languages that the server sends with a chapter.</summary>
    /// <param name="langs">The text of a JSON list.</param>
    /// <returns>False if the list is empty. The previous languages are kept then.</returns>
    public bool SetTranslations(Json langs)
    {
        var list = Json.Parse(langs.Text, "The languages of a chapter");
        if (list.Kind != JsonKind.List || list.Count == 0)
            return false;
        SetTranslations([.. list.Items.Select(language => language.Text ?? "")]);
        return true;
    }

    /// <summary>Reads the list of languages, and lets the reader choose one if hers isn't available.</summary>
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

    /// <returns>False if the book isn't available in this language.</returns>
    public bool SetCurrentTranslation(string? languageKey)
    {
        if (string.IsNullOrEmpty(languageKey) || !AvailableTranslations.Contains(languageKey))
            return false;
        MyPrefs.SetString(Key, languageKey);
        return true;
    }

    public bool IsTranslationAvailableWithCurrentSettings() => AvailableTranslations.Contains(GetCurrentTranslation());
}
