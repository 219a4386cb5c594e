using System.Diagnostics.CodeAnalysis;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Texts and release notes in the reader's language. The built-in ones are loaded first, then the latest ones from the content network.</summary>
internal sealed class VantorLocalization : VantorComponent
{
    private Dictionary<string, string> _localizations = [];
    private Dictionary<string, string> _changeLogs = [];
    private string? _currentLanguage;
    private bool _isLoading;

    /// <summary>Raised when the latest texts have been loaded.</summary>
    public event Callback? OnChangeEvent;

    public static VantorLocalization Instance => GetOrCreate<VantorLocalization>("Localization");

    /// <summary>Loads the texts. The routine ends when they are available.</summary>
    public Coroutine Init() => LoadAllLocalizationFiles();

    public void LoadFile()
    {
        if (!_isLoading)
            StartRoutine(LoadAllLocalizationFiles());
    }

    public void ForceReloadLocalization()
    {
        _currentLanguage = null;
        LoadFile();
    }

    /// <summary>Returns the text of a key. If the key is unknown, logs an error and returns null.</summary>
    public string? GetText(string key) => TryGetText(key, out string? text, debugInfosOnError: true) ? text : null;

    public bool TryGetText(string key, [NotNullWhen(true)] out string? resultText, bool debugInfosOnError)
    {
        LoadFile();
        if (_localizations.TryGetValue(key, out resultText))
            return true;
        if (debugInfosOnError)
            Log.Error($"Localization key not found in {i18n.GetInstance().GetCurrentAppLanguage()}", key);
        return false;
    }

    public IReadOnlyDictionary<string, string> GetChangeLogs() => _changeLogs;

    /// <summary>Skips comments, and replaces the two characters "\n" by a line break.</summary>
    public static bool AcceptLineAndUpdateIt(string input, out string output)
    {
        output = input.Replace(@"\n", "\n");
        return !input.StartsWith('#');
    }

    protected override void OnCreate()
    {
        ConfigFilesService.Instance.onFullyInitialized += ForceReloadLocalization;
        WhenDestroyed(() => ConfigFilesService.Instance.onFullyInitialized -= ForceReloadLocalization);
    }

    private async Coroutine LoadAllLocalizationFiles()
    {
        string language = i18n.GetInstance().GetCurrentAppLanguage().ToLowerInvariant();
        // A language without texts isn't loaded again: listeners look texts up after each load, and this would start the next one.
        if (language == _currentLanguage && (_localizations.Count > 0 || !_isLoading))
            return;
        _isLoading = true;
        try
        {
            _currentLanguage = language;
            await LoadTables(newest: false);
            await LoadTables(newest: true);
        }
        finally
        {
            _isLoading = false;
        }
        OnChangeEvent?.Invoke();
    }

    private async Coroutine LoadTables(bool newest)
    {
        var files = ConfigFilesService.Instance;
        _localizations = await files.GetLocalizationCSVToDictionaryRoutine("localization", newest, AcceptLineAndUpdateIt) ?? _localizations;
        _changeLogs = await files.GetLocalizationCSVToDictionaryRoutine("changelog", newest, AcceptLineAndUpdateIt) ?? _changeLogs;
    }
}
