/*
 * Tracks overlapping loads with one counter: IsLoading stays true until each start is matched by a
 * stop, or ClearLoading is called.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Counts what is being loaded.</summary>
internal sealed class LoadingManager
{
    private int _loadingCounter;

    public static LoadingManager Instance => Services.Get<LoadingManager>();

    public void StartLoading() => _loadingCounter++;

    /// <summary>
    /// Never below 0, or a surplus stop would swallow the next start.
    /// </summary>
    public void StopLoading() => _loadingCounter = Math.Max(0, _loadingCounter - 1);

    public void ClearLoading() => _loadingCounter = 0;

    public bool IsLoading() => _loadingCounter > 0;
}
