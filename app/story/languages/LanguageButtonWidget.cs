using Corvelle.Engine;

namespace Corvelle;

/// <summary>A button with the name of a language in that language.</summary>
internal sealed class LanguageButtonWidget : DropDownButtonWidget
{
    private string _languageKey = "";

    /// <summary>Language code in lower case.</summary>
    public string LanguageKey
    {
        get => _languageKey;
        set
        {
            _languageKey = value;
            DisplayText = GetLanguageLabelText(value);
            UpdateUI();
        }
    }

    public static new SceneObject Template() => Build(new LanguageButtonWidget());

    public static string GetLanguageLabelText(string language) => language switch
    {
        "fr" => "Français",
        "es" => "Español",
        "de" => "Deutsch",
        "it" => "Italiano",
        "pt" => "Português",
        "pl" => "Polski",
        "ru" => "P\u0443\u0441\u0441\u043a\u0438\u0439",    // starts with a Latin P
        _ => "English",
    };

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        UpdateUI();
    }
}
