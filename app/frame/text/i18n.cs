using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's language, and every text in it.</summary>
internal sealed class i18n
{
    /// <summary>The language changed, or its texts did: look them up again.</summary>
    public event Callback? OnLanguageChangeEvent;

    public static i18n GetInstance() => Services.Get<i18n>();

    public void ChangeLanguage(string language)
    {
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, language);
        OnLanguageChangeEvent?.Invoke();
    }
}
