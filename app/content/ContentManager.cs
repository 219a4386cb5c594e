using Corvelle.Engine;

namespace Corvelle;

/// <summary>The catalogue of everything that the content network has. Names are not case-sensitive.</summary>
internal sealed class ContentManager
{
    public enum ContentType { Texture, Text, Audio }

    private readonly Dictionary<string, IContentHandler> _handlers = [];
    private readonly Dictionary<string, IContentHandler> _handlersNoExt = [];

    public static ContentManager Instance => Services.Get<ContentManager>();

    /// <summary>By content path in lower case.</summary>
    public IReadOnlyDictionary<string, IContentHandler> Handlers => _handlers;

    /// <summary>Removes the download queue, the manifests and the catalogue. Each is created again when it is next used.</summary>
    public static void Cleanup()
    {
        RemoteContentManager.Cleanup();
        VersionManager.Cleanup();
        Services.Remove(Instance);
    }

    public void AddContentHandlers(string? jsonConfig, bool overwriteExisting) =>
        AddContentHandlers(Json.Parse(jsonConfig, "The list of contents"), overwriteExisting);

    /// <param name="config">For each content path "hash" (the version), "type", and "hashr" if the file's hash differs from its version.</param>
    public void AddContentHandlers(Json config, bool overwriteExisting)
    {
        foreach (var (name, entry) in config.Members)
        {
            string key = name.ToLowerInvariant();
            if (key.Contains("_test.") && !ConfigSettings.Settings.testBuild)
                continue;
            string? hash = TextOf(entry["hash"]), realHash = TextOf(entry["hashr"]);
            if (!_handlers.TryGetValue(key, out var handler))
                Add(key, name, hash, TextOf(entry["type"]), realHash);
            else if (overwriteExisting && (handler.GetHash() != hash || (realHash != null && !(handler.HaveRealHash() && handler.GetRealHash() == realHash))))
            {
                handler.SetHash(hash);
                handler.SetRealHash(realHash);
                VersionManager.Instance.PrepareContent(handler, false);
            }
        }
    }

    /// <param name="ignoreExtension">Whether the name has no extension. If several files differ only in their extension, the last one is found.</param>
    public IContentHandler? GetHandler(string name, bool ignoreExtension) =>
        (ignoreExtension ? _handlersNoExt : _handlers).GetValueOrDefault(name.ToLowerInvariant());

    /// <summary>The manifests are complete, and everything in the download queue has been tried at least once.</summary>
    public bool IsAllMandatoryReady() => VersionManager.Instance.IsFullInitialized && RemoteContentManager.Instance.HasTriedAll;

    public int GetHandlerCount() => _handlers.Count;

    public int GetHandlerReadyCount() => _handlers.Values.Count(handler => handler.IsReadyToLoad());

    public int GetHandlerInMemoryCount() => _handlers.Values.Count(handler => handler.IsInMemory());

    /// <summary>Deletes a downloaded folder. What was in it is fetched again when it is asked for.</summary>
    public void DeleteLocalCDNDirectory(string pathToDelete)
    {
        var folders = LocalContentManager.FindFolders(pathToDelete);
        if (folders.Count == 0)
            return;
        foreach (string folder in folders)
            Directory.Delete(folder, recursive: true);
        foreach (var handler in HandlersBelow(pathToDelete))
            Reset(handler);
    }

    /// <summary>Deletes the downloaded files of one kind.</summary>
    public void DeleteLocalCDNDirectoryForFileType(string pathToDelete, ContentType contentType)
    {
        if (LocalContentManager.FindFolders(pathToDelete).Count == 0)
            return;
        foreach (var handler in HandlersBelow(pathToDelete))
        {
            if (handler.GetContentType() != contentType || !LocalContentManager.IsLocalContentExist(handler.GetName()))
                continue;
            LocalContentManager.DeleteDLedFile(handler.GetName());
            Reset(handler);
        }
    }

    private static string? TextOf(Json value) => value.Kind == JsonKind.Text ? value.Text : null;

    private static void Reset(IContentHandler handler)
    {
        handler.SetReadyToLoad(false, false, true);
        VersionManager.Instance.PrepareContent(handler, false);
    }

    private void Add(string key, string name, string? hash, string? type, string? realHash)
    {
        if (!LocalContentManager.IsContentName(name))
        {
            Log.Error($"\"{name}\" is no name for content and is left out.");
            return;
        }
        IContentHandler? handler = type switch
        {
            "Texture" => new TextureContentHandler(name, hash),
            "Character" or "Text" => new TextContentHandler(name, hash),
            "Audio" => new AudioClipContentHandler(name, hash),
            _ => null,
        };
        if (handler == null)
        {
            Log.Error($"Content Manager : Content {name} / {hash} / {type}", " => Unsupported Type");
            return;
        }
        handler.SetRealHash(realHash);
        _handlers[key] = handler;
        _handlersNoExt[Path.ChangeExtension(key, null)] = handler;
        VersionManager.Instance.PrepareContent(handler, false);
    }

    private IEnumerable<IContentHandler> HandlersBelow(string path) =>
        _handlers.Where(entry => entry.Key.StartsWith(path.ToLowerInvariant(), StringComparison.Ordinal)).Select(entry => entry.Value);
}
