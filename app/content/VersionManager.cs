using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Keeps the three lists of contents – what is built in, what was downloaded, what the network has now –
/// and says of each item whether it can be loaded, and from where.
/// </summary>
internal sealed class VersionManager
{
    /// <summary>The folder of the lists.</summary>
    public const string Lists = "config";

    private Json _resourceFileConfig = new();
    private Json _downloadedFileConfig = new();
    private Routine? _prevRoutine;
    private bool _isInitializing;

    public static VersionManager Instance => Services.Get<VersionManager>();

    /// <summary>The lists are loaded, as far as they can be at present: content can be requested.</summary>
    public bool IsFullInitialized { get; private set; }

    private static string ConfigName => $"{Lists}/{ConfigSettings.Settings.appName}.contents.json";

    public static void Cleanup() => Services.Remove(Instance);

    /// <param name="cdnHash">Hash of the newest list of the content network. Null if there is no network: then the content on the device is used.</param>
    public void Init(string? cdnHash)
    {
        if (!_isInitializing)
        {
            _isInitializing = true;
            LocalContentManager.DeleteUnfinished();
            _resourceFileConfig = LocalContentManager.LoadConfig(ConfigName, fromLocal: false, fromResources: true);
            _downloadedFileConfig = LocalContentManager.LoadConfig(ConfigName, fromLocal: true, fromResources: false);
            // The downloaded list overwrites the built-in one, because it is usually newer.
            ContentManager.Instance.AddContentHandlers(_resourceFileConfig, true);
            ContentManager.Instance.AddContentHandlers(_downloadedFileConfig, true);
        }
        else if (!IsFullInitialized)
            return;
        VantorRoutineHost.Start(OnlineSetup(cdnHash, ConfigSettings.Settings.appName));
    }

    /// <summary>The app contains a copy of the item, though perhaps of an older version.</summary>
    public bool IsBuiltIn(IContentHandler c) => _resourceFileConfig[c.GetName()].HasValue;

    /// <summary>Fetches the network's list for the app or for one game. If the first attempt fails, further ones follow in the background.</summary>
    public async Coroutine OnlineSetup(string? cdnHash, string productName)
    {
        try
        {
            if (cdnHash == null)
                return;
            string name = $"{Lists}/{productName}.online-contents.json";
            var before = LocalContentManager.LoadConfig(name, fromLocal: true, fromResources: false);
            if (ContentManager.Instance.GetHandler(name, false)?.GetHash() != cdnHash)
                ContentManager.Instance.AddContentHandlers(new Json { [name] = new Json { ["hash"] = cdnHash, ["type"] = "Text" } }, true);
            if (ContentManager.Instance.GetHandler(name, false) is not TextContentHandler list)
                return;
            var coming = VantorRoutineHost.Start(Take(list, name, before));
            await Wait.Until(() => coming is not { IsRunning: true } || RemoteContentManager.Instance.HasFailed(list));
        }
        finally
        {
            IsFullInitialized = true;            // in any case, because all requests for content wait for this
        }
    }

    private async Coroutine Take(TextContentHandler list, string name, Json before) => Register(Json.Parse(await list.GetText(), name), before);

    /// <summary>Finds out whether an item can be loaded, and from where. Downloads nothing.</summary>
    public void PrepareContent(IContentHandler c, bool ignoreResources)
    {
        c.SetReadyToLoad(false, true, false);
        if (!ignoreResources && _resourceFileConfig[c.GetName()]["hash"] is { Kind: JsonKind.Text } builtIn && builtIn.Text == c.GetHash())
        {
            c.SetReadyToLoad(true, true, false);
            return;
        }
        var downloaded = _downloadedFileConfig[c.GetName()];
        if (downloaded["hash"] is { Kind: JsonKind.Text } hash && hash.Text == c.GetHash()
            && (c.GetRealHash() == c.GetHash() || downloaded["hashr"].Text == c.GetRealHash())
            && LocalContentManager.IsLocalContentExist(c.GetName()))
        {
            c.SetReadyToLoad(true, false, true);
        }
    }

    /// <summary>Adds a verified download to the list of downloads.</summary>
    public void ContentReady(IContentHandler c)
    {
        var entry = _downloadedFileConfig[c.GetName()];
        bool isNew = entry.Kind != JsonKind.Object;
        if (isNew)
            _downloadedFileConfig[c.GetName()] = entry = new Json();
        entry["hash"] = c.GetHash();
        entry["hashr"] = c.GetRealHash() == c.GetHash() ? Json.None : c.GetRealHash();
        if (isNew)
            entry["type"] = c.GetContentType().ToString();
        SaveDlFiles();
        c.SetReadyToLoad(true, false, false);
    }

    /// <summary>Writes the list of downloads in the next frame; all changes of this one are written together.</summary>
    public void SaveDlFiles()
    {
        VantorRoutineHost.Stop(_prevRoutine);
        _prevRoutine = VantorRoutineHost.Start(Save());
    }

    /// <summary>Makes room: removes the oldest download. False when there is none left.</summary>
    public bool CleanLocalDLFile()
    {
        if (_downloadedFileConfig.Count == 0)
            return false;
        RemoveDLedFile(_downloadedFileConfig.Members.First().Key);
        return true;
    }

    public void RemoveDLedFile(string name)
    {
        _downloadedFileConfig[name] = Json.None;
        SaveDlFiles();
        LocalContentManager.DeleteDLedFile(name);
        if (ContentManager.Instance.GetHandler(name, false) is { } handler)
            PrepareContent(handler, false);
    }

    /// <summary>Adds the contents of a new list of the network. Deletes the downloads that the network no longer has, and those that the app contains.</summary>
    private void Register(Json contents, Json before)
    {
        ContentManager.Instance.AddContentHandlers(contents, true);
        if (contents.Count == 0)
            return;
        foreach (var (name, _) in _downloadedFileConfig.Members.ToList())
        {
            bool isGone = before[name].HasValue && !contents[name].HasValue;
            bool isBuiltIn = contents[name]["hash"].Text is { } hash && hash == _resourceFileConfig[name]["hash"].Text;
            if (isGone || isBuiltIn)
                RemoveDLedFile(name);
        }
    }

    private async Coroutine Save()
    {
        await Wait.Frame;
        LocalContentManager.WriteText(ConfigName, _downloadedFileConfig.ToString());
        _prevRoutine = null;
    }
}
