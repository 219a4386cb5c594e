using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Downloads contents, five at once: first what somebody waits for, then what a chapter will need.
/// A file replaces an older one only after it was verified.
/// </summary>
internal sealed class RemoteContentManager
{
    private const string Folder = "0145/cdn/";
    private const int MaxRetry = 5;
    private const int MaxParallelDL = 5;
    private const long FreeSpaceLimit = 10 << 20;

    private static readonly TimeSpan _timeout = TimeSpan.FromSeconds(10);

    private readonly List<IContentHandler> _toDl = [];
    private readonly List<IContentHandler> _toForceDl = [];
    private readonly List<IContentHandler> _currentDLings = [];
    private readonly Dictionary<string, int> _dlRetry = [];
    private readonly List<IContentHandler> _awaited = [];        // contains an item once for each caller that waits for it
    private bool _wasWarningDisplayed;

    public static RemoteContentManager Instance => Services.Get<RemoteContentManager>();

    /// <summary>The worker is running.</summary>
    public bool IsDownloading { get; private set; }

    /// <summary>Bytes that the device can still take.</summary>
    internal Func<long> FreeSpace { get; set; } = LocalContentManager.GetFreeSpace;

    private static string RemoteFileURL =>
        (ConfigSettings.Settings.contentHost is { Length: > 0 } host ? host : ConfigSettings.Settings.BaseHost) + Folder;

    public static void Cleanup() => Services.Remove(Instance);

    public IReadOnlyList<IContentHandler> GetCurrentDLing() => _currentDLings;

    /// <summary>Queues an item that will be needed.</summary>
    public void AddContent(IContentHandler c)
    {
        if (!_toDl.Contains(c) && !_toForceDl.Contains(c))
            _toDl.Add(c);
        StartDownloadingIfNeed();
    }

    /// <summary>Removes an item from the queue, unless a caller is waiting for it.</summary>
    public void RemoveContent(IContentHandler c)
    {
        _toDl.Remove(c);
        if (!_awaited.Contains(c))
            _toForceDl.Remove(c);
    }

    /// <summary>Puts an item before all others.</summary>
    public void ForceDl(IContentHandler toForce)
    {
        if (_currentDLings.Contains(toForce))
            return;
        _toDl.Remove(toForce);
        _toForceDl.Remove(toForce);
        _toForceDl.Insert(0, toForce);
        StartDownloadingIfNeed();
    }

    /// <summary>Puts an item before all others and waits until it can be loaded. If a download fails, the item keeps its priority.</summary>
    public async Coroutine Fetch(IContentHandler item)
    {
        _awaited.Add(item);
        try
        {
            ForceDl(item);
            await Wait.Until(item.IsReadyToLoad);
        }
        finally
        {
            _awaited.Remove(item);
        }
    }

    public void StartDownloadingIfNeed()
    {
        if (!IsDownloading)
            VantorRoutineHost.Start(DlWorkRoutine());
    }

    public bool IsLowFreeSpace() => FreeSpace() <= FreeSpaceLimit;

    /// <summary>All that is waiting or on its way.</summary>
    public int DLWaitingCountForPrio() => _toDl.Count + _toForceDl.Count + _currentDLings.Count;

    /// <summary>Every item in the queue has been tried at least once.</summary>
    public bool HasTriedAll => _toDl.Concat(_toForceDl).Concat(_currentDLings).All(HasFailed);

    /// <summary>The first download of the item has failed, and it is being tried again.</summary>
    public bool HasFailed(IContentHandler item) => _dlRetry.ContainsKey(item.GetName());

    public int DLWaitingCount() => _toDl.Count;

    public int ForcedDLWaitingCount() => _toForceDl.Count;

    private async Coroutine DlWorkRoutine()
    {
        IsDownloading = true;
        try
        {
            bool lowSpace = false;
            while (_toForceDl.Count > 0 || _toDl.Count > 0)
            {
                if (IsLowFreeSpace())
                {
                    lowSpace = true;
                    await MakeRoom();
                }
                bool forced = _toForceDl.Count > 0;
                if (!forced && lowSpace)
                {
                    Warn("WARNING_FREE_SPACE");
                    return;
                }
                if (PopNextContent(forced ? _toForceDl : _toDl) is not { } item || item.IsReadyToLoad())
                {
                    await Wait.Frame;
                    continue;
                }
                if (IsLowFreeSpace() && VersionManager.Instance.IsBuiltIn(item))
                {
                    item.SetReadyToLoad(true, true, false);
                    continue;
                }
                await Wait.Until(() => _currentDLings.Count < MaxParallelDL);
                VantorRoutineHost.Start(Download(item, forced));
            }
        }
        finally
        {
            IsDownloading = false;
        }
    }

    private async Coroutine MakeRoom()
    {
        while (IsLowFreeSpace())
        {
            if (!VersionManager.Instance.CleanLocalDLFile())
            {
                Warn("ERROR_FREE_SPACE");
                return;
            }
            await Wait.Seconds(0.1);
        }
    }

    /// <summary>Shows a warning, but only once in each run of the app. The reader can go on with the content that is there.</summary>
    private void Warn(string text)
    {
        if (_wasWarningDisplayed)
            return;
        _wasWarningDisplayed = true;
        VantorRoutineHost.Start(UI_Alert.Say(i18n.Translate(text)));
    }

    private IContentHandler? PopNextContent(List<IContentHandler> queue)
    {
        var next = queue.Find(item => !_currentDLings.Contains(item));
        if (next != null)
            queue.Remove(next);
        return next;
    }

    private async Coroutine Download(IContentHandler toDL, bool isForce)
    {
        _currentDLings.Add(toDL);
        try
        {
            string path = LocalContentManager.GetLocalContentPath(toDL.GetName()), fresh = path + LocalContentManager.Unfinished;
            string url = RemoteFileURL + LocalContentManager.ConvertPathToCDN(toDL.GetName(), toDL.GetRealHash() ?? "");
            if (await DLFileFromURLToPath(url, fresh) && await Check(toDL, fresh) && Replace(path, fresh))
            {
                _dlRetry.Remove(toDL.GetName());
                VersionManager.Instance.ContentReady(toDL);
            }
            else
                Retry(toDL, isForce);
        }
        finally
        {
            _currentDLings.Remove(toDL);
        }
    }

    private static async Coroutine<bool> DLFileFromURLToPath(string url, string filepath)
    {
        using var call = HttpCall.Download(url, filepath, _timeout);
        await Wait.Until(() => call.IsDone);
        const int NothingLeftToSend = 416;       // a server may send this status for an empty file
        if (call.Status == NothingLeftToSend)
            return AtomicFile.Write(filepath, "");
        if (call.Failed)
        {
            Log.Error($"{filepath} FAILED !");
            Log.Error($"{call.Error} : {url}");
        }
        return !call.Failed;
    }

    private static async Coroutine<bool> Check(IContentHandler toDL, string path)
    {
        string? hash = await LocalContentManager.HashFromFile(path);
        bool isGood = hash != null && hash == toDL.GetRealHash();
        if (!isGood)
        {
            Log.Error($"Wrong Hash for {path} / expected : {toDL.GetRealHash()} get : {hash}");
            File.Delete(path);
        }
        return isGood;
    }

    private static bool Replace(string path, string fresh)
    {
        try
        {
            File.Move(fresh, path, overwrite: true);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception.Message, exception.StackTrace);
            return false;
        }
    }

    /// <summary>Queues a failed item again, at the end; after the last attempt the built-in copy is used.</summary>
    private void Retry(IContentHandler toDL, bool isForce)
    {
        string name = toDL.GetName();
        int count = _dlRetry[name] = _dlRetry.GetValueOrDefault(name) + 1;
        Log.Debug($"RETRY {count}");
        if (count < MaxRetry)
        {
            (isForce || _awaited.Contains(toDL) ? _toForceDl : _toDl).Add(toDL);
            StartDownloadingIfNeed();
            return;
        }
        toDL.SetReadyToLoad(true, true, false);
        _dlRetry.Remove(name);
    }
}
