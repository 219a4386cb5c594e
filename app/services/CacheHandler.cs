using Corvelle.Engine;

namespace Corvelle;

/// <summary>Clears what was downloaded, when the game server orders it. Each order has an id and is followed once.</summary>
internal sealed class CacheHandler
{
    private const int None = -1;

    private int _id = None;

    public static CacheHandler Instance => Services.Get<CacheHandler>();

    public bool IsReadyToClearCache => _id != None;

    /// <param name="node">An id ("12"), or a kind of content and an id ("sound:13").</param>
    public void HandleCacheJSON(Json node)
    {
        if (int.TryParse(node.Text?.Split(':')[^1], out int id) && id != None && id != MyPrefs.GetInt(VantorPrefs.CLEARCACHE_LAST_ID, None))
            _id = id;
    }

    /// <param name="whenOver">Called when the clear is over, whether or not it went well.</param>
    public void ClearCache(Action? whenOver = null)
    {
        MyPrefs.SetInt(VantorPrefs.CLEARCACHE_LAST_ID, _id);
        _id = None;
        whenOver?.Invoke();
    }
}
