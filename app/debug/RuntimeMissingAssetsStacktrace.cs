/*
 * Collects the missing assets reported in a scene and passes them on to notifications, to
 * listeners and, at quit, to a log file. AddMissingAsset stamps a report with the current reading
 * position, stores it and then notifies. Suggestions are filled in only on request, from an index
 * of known names that both lookup methods share through _resources.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lists the assets that a story uses but that don't exist. Each scene has its own list. Test builds write it to a file when the app quits.</summary>
internal sealed class RuntimeMissingAssetsStacktrace : VantorComponent
{
    private const string LOG_DIRECTORY_PATH = "/VantorLogs/MissingAssets/";
    private const string LOG_FILENAME_PATTERN = "MissingAssets_{0}.json";

    /// <summary>
    /// Null before the first report but empty after ClearList, so code that reads it has to handle
    /// both.
    /// </summary>
    private List<MissingAsset>? _missingAssets;
    /// <summary>
    /// Built at the first lookup and then kept, so it holds the names for the game that was current
    /// at that moment.
    /// </summary>
    private Dictionary<string, List<string>>? _resources;

    /// <summary>Raised when a missing asset was added or the list was cleared.</summary>
    public event Callback? OnNewMissingAssetAddedEvent;

    public static RuntimeMissingAssetsStacktrace Instance => GetOrCreateInScene<RuntimeMissingAssetsStacktrace>();

    public NotificationsHandler NotificationsHandler { get; } = new();

    /// <summary>Null until the first missing asset is reported.</summary>
    public IReadOnlyList<MissingAsset>? MissingAssets => _missingAssets;

    public void AddMissingAsset(string assetName, MissingAssetType type)
    {
        var progression = Progression.Instance;
        var (scene, phrase, _) = progression.ProgressionValues;
        (_missingAssets ??= []).Add(new(assetName, progression.CurrentChapterAbsoluteId, scene, phrase, type));
        // The entry is already stored here, so a handler that reads MissingAssets finds it.
        NotificationsHandler.AddNotification(new Notification());
        OnNewMissingAssetAddedEvent?.Invoke();
    }

    public void ClearNotifications() => NotificationsHandler.ClearNotifications(notifyListeners: true);

    public void ClearList()
    {
        // A new list instead of Clear: one that was handed out earlier keeps its entries.
        // Notifications stay until ClearNotifications is called.
        _missingAssets = [];
        OnNewMissingAssetAddedEvent?.Invoke();
    }

    public void SearchAllSuggestions()
    {
        if (_missingAssets is not { Count: > 0 } missing)
            return;
        _resources ??= KnownAssets.ByType();
        // MissingAsset is a struct, so the lambda changes a copy, and the suggestions would be
        // lost if it weren't returned into the new list. No event is raised, so callers must
        // redraw by themselves.
        _missingAssets = missing.ConvertAll(asset =>
        {
            asset.SearchForSuggestions(_resources);
            return asset;
        });
    }

    /// <returns>The names of all existing assets of this type; null for speakers.</returns>
    public List<string>? GetResourceListByType(MissingAssetType type)
    {
        _resources ??= KnownAssets.ByType();
        // The index has no keys for these two types; their names are looked up among the
        // backgrounds.
        if (type is MissingAssetType.FOREGROUND or MissingAssetType.TEXTURE)
            type = MissingAssetType.BACKGROUND;
        return _resources.GetValueOrDefault($"{type}");
    }

    protected override void OnQuit()
    {
        if (ConfigSettings.Settings is not { testBuild: true, debugToolsOnTest: true } || _missingAssets is not { Count: > 0 } missing)
            return;
        var now = Clock.LocalNow;
        // Month and day have no leading zeros: the fifth of March gives a name that ends in
        // "_3_5.json".
        string file = DataFolder.Instance.PathOf(LOG_DIRECTORY_PATH + string.Format(null, LOG_FILENAME_PATTERN, $"{now.Year}_{now.Month}_{now.Day}"));
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // Each quit on the same day appends one more array of texts to that day's file.
            File.AppendAllText(file, $"[{string.Join(',', missing.Select(static asset => Quote($"{asset}")))}]");
            Log.Debug("Writing Missing Asset file to", file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} can't be written.", exception.Message);
        }
    }

    /// <summary>A JSON text in plain ASCII.</summary>
    private static string Quote(string text)
    {
        var quoted = new StringBuilder("\"");
        foreach (char letter in text)
        {
            quoted.Append(letter switch
            {
                '"' => "\\\"",
                '\\' => "\\\\",
                '\b' => "\\b",
                '\f' => "\\f",
                '\n' => "\\n",
                '\r' => "\\r",
                '\t' => "\\t",
                >= ' ' and <= '~' => $"{letter}",
                _ => $"\\u{(int)letter:x4}",
            });
        }
        return quoted.Append('"').ToString();
    }
}
