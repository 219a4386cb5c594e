using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's language, and the translations into it.</summary>
internal sealed class i18n : IStartable
{
    private const string FallbackLanguage = "EN";

    /// <summary>Time during which the transition panel covers the screen, so that the change of language isn't visible.</summary>
    private const float SecondsCovered = 1;

    private static readonly (string Code, string Name)[] _languages =
    [
        ("FR", "French"), ("EN", "English"), ("ES", "Spanish"), ("IT", "Italian"),
        ("DE", "German"), ("PT", "Portuguese"), ("PL", "Polish"), ("RU", "Russian"),
    ];

    // Some single-story apps have their own versions of the texts below. The keys of these versions have a suffix.
    private static readonly Dictionary<string, string> _suffixesOfBuilds = new()
    {
        ["app.corvelle.saltlight.lantern"] = "_LANTERN",
        ["app.corvelle.farorbit.vesper"] = "_VESPER",
    };

    private static readonly HashSet<string> _textsOfBuilds =
    [
        "LA_SCENE_SECRETE", "HISTOIRE_LONGUE_PAS_ASSEZ_INFLUENCE", "HISTOIRE_LONGUE_GO_HISTOIRE_SECRETE",
        "HISTOIRE_LONGUE_CONFIRM_NORMALE_EXPLI", "HISTOIRE_LONGUE_ASSEZ_INFLUENCE", "HISTOIRE_LONGUE_EXPLI_1", "PAS_ASSEZ_ENERGIE",
    ];

    private string _language = FallbackLanguage;

    /// <summary>The language changed, or its texts did: look them up again.</summary>
    public event Callback? OnLanguageChangeEvent;

    public static i18n GetInstance() => Services.Get<i18n>();

    /// <summary>The text of a key in the reader's language, ready to be shown.</summary>
    public static string Translate(string? key, string? testBuildNotes = null) => GetInstance().getTranslation(key, testBuildNotes: testBuildNotes);

    public void Start()
    {
        if (ConfigSettings.Instance.IsInit)
            ValidateLanguageBasedOnConfigSettings();
        else
            ConfigSettings.OnInitEvent += ValidateLanguageBasedOnConfigSettings;
        VantorLocalization.Instance.OnChangeEvent += OnLocalizationChangeEventHandler;
        Log.Debug($"Default lang {Device.Instance.Language.EnglishName}");
        Log.Debug($"Saved lang {GetSavedLanguage()}");
        SetLocalLanguage(GetSavedLanguage());
    }

    /// <summary>The text of a key, ready to be shown. A key that starts with "$" is the text itself.</summary>
    /// <param name="testBuildNotes">Added in test builds.</param>
    public string getTranslation(string? k, bool autoFormatMarkup = true, string? testBuildNotes = null)
    {
        if (string.IsNullOrWhiteSpace(k))
            return "";
        string text = k.StartsWith('$') ? k : VantorLocalization.Instance.GetText(KeyForBuild(k)) ?? "";
        if (ConfigSettings.Settings.testBuild && !string.IsNullOrEmpty(testBuildNotes))
            text += $"\n TEST BUILD Notes : {testBuildNotes}";
        return autoFormatMarkup ? text.FormatAllMarkup() : text;
    }

    /// <summary>Looks a text up without logging an error if the key is unknown.</summary>
    public bool TryGetTranslation(string k, out string? result) => VantorLocalization.Instance.TryGetText(k, out result, debugInfosOnError: false);

    /// <param name="language">A code in upper case.</param>
    public void ChangeLanguage(string language)
    {
        if (GetSavedLanguage() == language)
            return;
        UI_TransitionPanel.Instance?.FadeInAndOut(SecondsCovered, null);
        SaveLanguageToPrefs(language);
        SetLocalLanguage(language);
        OnLanguageChangeEvent?.Invoke();
        if (SceneService.GetCurrentSceneType() == SceneType.GAME)
            SceneService.Instance.LoadScene(SceneType.GAME, null);
    }

    /// <summary>The language code in upper case.</summary>
    public string GetCurrentAppLanguage() => _language;

    /// <summary>The language that the reader has chosen; otherwise the device's language, which is then stored in the preferences.</summary>
    public string GetSavedLanguage()
    {
        string saved = MyPrefs.GetString(VantorPrefs.PLAYER_LANGUAGE);
        if (saved != "")
            return ConvertLanguageStringToLanguageCode(saved);
        string device = GetDeviceLanguage();
        SaveLanguageToPrefs(device);
        ValidateLanguageBasedOnConfigSettings();
        return device;
    }

    public static string GetDeviceLanguage() =>
        ConvertLanguageStringToLanguageCode(Device.Instance.Language.TwoLetterISOLanguageName.ToUpperInvariant());

    public void SetLocalLanguage(string s) => _language = ConvertLanguageStringToLanguageCode(s);

    public static void SaveLanguageToPrefs(string language) => MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, language);

    /// <summary>Switches to English if the server doesn't offer the current language.</summary>
    public void ValidateLanguageBasedOnConfigSettings()
    {
        if (!ConfigSettings.Instance.IsInit || ConfigSettings.Settings.languages is not { Length: > 0 } offered)
            return;
        string saved = GetSavedLanguage();
        if (offered.Contains(saved.ToLowerInvariant()))
            return;
        Log.Error($"Language not supported : {saved}", $"fallback to {FallbackLanguage}");
        ChangeLanguage(FallbackLanguage);
    }

    private void OnLocalizationChangeEventHandler() => OnLanguageChangeEvent?.Invoke();

    private static string ConvertLanguageStringToLanguageCode(string text) =>
        _languages.FirstOrDefault(language => text == language.Code || text == language.Name).Code ?? FallbackLanguage;

    private static string KeyForBuild(string key) =>
        _textsOfBuilds.Contains(key) && _suffixesOfBuilds.TryGetValue(ConfigSettings.Settings.bundleID, out string? suffix) ? key + suffix : key;
}
