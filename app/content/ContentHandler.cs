using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the pictures, texts and sounds of the content network: finds them, and downloads them if necessary.</summary>
internal abstract class ContentHandler(string name, string? hash) : IContentHandler
{
    private string? _hash = hash;
    private string? _realhash;
    private bool _isReadyToLoad;
    private bool _needToCheckLocalHash;
    private bool _isChecking;

    /// <summary>Whether the built-in copy is to be loaded instead of the downloaded file. Valid once the content is ready.</summary>
    protected bool FromResources { get; private set; }

    public abstract ContentManager.ContentType GetContentType();

    public bool IsReadyToLoad() => _isReadyToLoad;

    public void SetReadyToLoad(bool ready, bool fromResource, bool needToCheckHash)
    {
        _isReadyToLoad = ready;
        FromResources = fromResource;
        _needToCheckLocalHash |= needToCheckHash;
    }

    public virtual bool IsInMemory() => false;

    public string GetName() => name;

    public string? GetHash() => _hash;

    public string? GetRealHash() => _realhash ?? _hash;

    public virtual void SetHash(string? hash)
    {
        _hash = hash;
        _isReadyToLoad = false;
    }

    public void SetRealHash(string? hash) => _realhash = hash;

    public bool HaveRealHash() => _realhash != null;

    public virtual void Dispose() { }

    /// <summary>
    /// Finds content by a short path: first among that of the content network, then among the built-in copies.
    /// If only a damaged file was found, tries once more, after that file was verified and if necessary downloaded again.
    /// </summary>
    /// <param name="candidates">Content paths without extension, the best first.</param>
    /// <param name="recheck">Whether a file that was downloaded again is verified once more at its next use.</param>
    protected static async Coroutine<T?> Find<THandler, T>(
        IReadOnlyList<string> candidates, Func<THandler, Coroutine<T?>> load, Func<Coroutine<T?>> loadBuiltIn, bool doFallback, bool recheck)
        where THandler : ContentHandler
        where T : class
    {
        T? result = null;
        for (int attempt = doFallback ? 2 : 1; attempt > 0; attempt--)
        {
            THandler? found = null;
            foreach (string candidate in candidates)
            {
                if (ContentManager.Instance.GetHandler(candidate, ignoreExtension: true) is not THandler handler)
                    continue;
                found = handler;
                result = await load(handler);
                if (result != null)
                    break;
            }
            result ??= await loadBuiltIn();
            if (result != null || found == null)
                break;
            if (attempt > 1 && found.IsReadyToLoad())
            {
                found.SetReadyToLoad(false, false, recheck);
                VersionManager.Instance.PrepareContent(found, ignoreResources: true);
            }
        }
        return result;
    }

    /// <summary>Waits until there is something to load: a verified file or the built-in copy.</summary>
    protected async Coroutine GetReady()
    {
        await Wait.Until(() => !_isChecking);
        if (_isReadyToLoad && !FromResources && _needToCheckLocalHash)
            await CheckLocalHash();
        if (!_isReadyToLoad)
            await RemoteContentManager.Instance.Fetch(this);
    }

    private async Coroutine CheckLocalHash()
    {
        _isChecking = true;
        try
        {
            string? local = await LocalContentManager.HashFromFile(LocalContentManager.GetLocalContentPath(name));
            if (local != null && local == GetRealHash())
                _needToCheckLocalHash = false;
            else
                _isReadyToLoad = false;
        }
        finally
        {
            _isChecking = false;
        }
    }
}
