using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Configuration documents and text tables, by key. A key may stand for several files, which are read in turn and become one;
/// each comes from the content network, or else from the copy that is built in.
/// </summary>
internal sealed class ConfigFilesService : IStartable
{
    public const string TAG_LANG = "%LANG%";
    public const string TAG_BUILD = "%BUILD%";
    public const string TAG_GAME = "%GAME%";
    public const string TAG_BOOKID = "%BOOKID%";
    public const string BUILD_PROD = "prod";
    public const string BUILD_TEST = "test";

    private static readonly string[] _fallbackLanguages = ["en", "fr"];

    private readonly PathMap _map = new("corvelle_config_filepaths");

    /// <summary>Returns whether a line of a table is used; <paramref name="output"/> is the line as it shall be read.</summary>
    public delegate bool AcceptLineAndUpdateIt(string input, out string output);

    /// <summary>Raised once, when the latest path map is in use.</summary>
    public event Callback? onFullyInitialized;

    public static ConfigFilesService Instance => Services.Get<ConfigFilesService>();

    public bool IsFullyInitialized => _map.IsFullyInitialized;

    public void Start() => VantorRoutineHost.Start(_map.Update(() => onFullyInitialized?.Invoke()));

    /// <summary>Returns the document of a key as a <see cref="Loaded{T}"/>: it is loaded when it is first awaited, and then cached.</summary>
    /// <param name="take">Called with the document before any code that awaits it continues.</param>
    public static Loaded<Json> Keep(string key, Action<Json>? take = null) => new(async () =>
    {
        Log.Debug("Loading config file", key);
        var document = await Instance.GetConfigJSON(key);
        if (!document.HasValue)
        {
            Log.Error("Config file not loaded properly. Maybe the file has not been found.", key);
            return null;
        }
        take?.Invoke(document);
        return document;
    });

    /// <returns>
    /// The document of a key, merged from all its files: members of later files
    /// replace those of earlier ones. <see cref="Json.None"/> if there is none.
    /// </returns>
    /// <param name="doCDNLoad">False to read only built-in files.</param>
    /// <param name="tags">Values for the placeholders in the paths, where they differ from the defaults.</param>
    public async Coroutine<Json> GetConfigJSON(string key, bool doCDNLoad = true, IReadOnlyDictionary<string, string>? tags = null)
    {
        await Wait.Until(() => IsFullyInitialized);
        var result = Json.None;
        foreach (var template in _map.FindForVersion(key).Items)
        {
            string path = ReplaceTags(template.Text ?? "", tags);
            var current = doCDNLoad ? Json.Parse(await LoadCDNFile(path), path) : Json.None;
            if (!current.HasValue)
                current = Json.Parse(LoadLocalFile(path), path);
            result = MergeJSON(result, current);
        }
        return result;
    }

    /// <returns>The table of a key, with the lines of all its files; null if the path map doesn't contain the key.</returns>
    public async Coroutine<Dictionary<string, string>?> GetCSVToDictionaryRoutine(
        string key, bool doCDNLoad = true, AcceptLineAndUpdateIt? lineCallback = null, IReadOnlyDictionary<string, string>? tags = null)
    {
        var templates = _map.Find(key).Items;
        if (templates.Count == 0)
            return null;
        var table = new StringBuilder();
        foreach (var template in templates)
        {
            string path = ReplaceTags(template.Text ?? "", tags);
            string? current = doCDNLoad ? await LoadCDNFile(path) : null;
            table.Append(string.IsNullOrEmpty(current) ? LoadLocalFile(path) : current);
        }
        return CSVToDictionary(table.ToString(), lineCallback);
    }

    /// <summary>Returns the table of a key in the reader's language. If the path map doesn't contain the key, the fallback languages are tried.</summary>
    public async Coroutine<Dictionary<string, string>?> GetLocalizationCSVToDictionaryRoutine(
        string key, bool doCDNLoad = true, AcceptLineAndUpdateIt? lineCallback = null, IReadOnlyList<string>? fallbackLanguage = null)
    {
        var table = await GetCSVToDictionaryRoutine(key, doCDNLoad, lineCallback);
        foreach (string language in fallbackLanguage ?? _fallbackLanguages)
        {
            if (table != null)
                break;
            var tags = new Dictionary<string, string> { [TAG_LANG] = language };
            table = await GetCSVToDictionaryRoutine(key, doCDNLoad, lineCallback, tags);
        }
        return table;
    }

    /// <summary>Reads lines of "key;text". The last line of a key counts.</summary>
    public static Dictionary<string, string> CSVToDictionary(string csvText, AcceptLineAndUpdateIt? lineCallback)
    {
        var table = new Dictionary<string, string>();
        foreach (string line in csvText.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            string text = line;
            if ((lineCallback == null || lineCallback(line, out text)) && text.Split(';', 2) is [var key, var value])
                table[key] = value;
        }
        return table;
    }

    /// <summary>Copies the members of the second document into the first. A member that is in both is replaced, not merged.</summary>
    public static Json MergeJSON(Json first, Json second)
    {
        if (!second.HasValue)
            return first;
        if (first.Kind != JsonKind.Object || second.Kind != JsonKind.Object)
            return second;
        foreach (var (name, value) in second.Members)
            first[name] = value;
        return first;
    }

    public static string ReplaceTags(string source, IReadOnlyDictionary<string, string>? tags)
    {
        var settings = ConfigSettings.Settings;
        return source
            .Replace(TAG_LANG, GetTagOrDefault(tags, TAG_LANG, i18n.GetInstance().GetCurrentAppLanguage().ToLowerInvariant()))
            .Replace(TAG_GAME, GetTagOrDefault(tags, TAG_GAME, settings.appName.ToLowerInvariant()))
            .Replace(TAG_BOOKID, GetTagOrDefault(tags, TAG_BOOKID, ""))
            .Replace(TAG_BUILD, GetTagOrDefault(tags, TAG_BUILD, settings.testBuild ? BUILD_TEST : BUILD_PROD));
    }

    public static string GetTagOrDefault(IReadOnlyDictionary<string, string>? tags, string key, string defaultValue) =>
        tags?.GetValueOrDefault(key) ?? defaultValue;

    public static string? LoadLocalFile(string filePath) => Resources.Instance.Text(filePath);

    public static Coroutine<string?> LoadCDNFile(string filePath) => TextContentHandler.GetResource(filePath);
}
