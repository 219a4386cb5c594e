using Corvelle.Engine;

namespace Corvelle;

/// <summary>Counts what is being loaded, and covers the screen until all of it is there.</summary>
internal sealed class LoadingManager
{
    private int _loadingCounter;
    private int _clears;
    private LoadingType _curUsedType = LoadingType.Loading;
    private LoadingType _nxtUsedType = LoadingType.Loading;

    /// <summary>Which overlay covers the screen: the game scene's or the menus'.</summary>
    public enum LoadingType { LoadingGame, Loading, LoadingTypeCount }

    public static LoadingManager Instance => Services.Get<LoadingManager>();

    private VantorUI? Overlay => _curUsedType == LoadingType.LoadingGame ? AIOLoadingGame.Instance : AIOLoading.Instance;

    public void StartLoading()
    {
        _loadingCounter++;
        Overlay?.Show();
    }

    public void StopLoading()
    {
        bool wasLast = _loadingCounter <= 1;
        _loadingCounter = Math.Max(0, _loadingCounter - 1);
        if (!wasLast)
            return;
        Overlay?.Hide();
        _curUsedType = _nxtUsedType;
    }

    /// <summary>Counts a load until the returned object is disposed. Disposing it has no effect after <see cref="ClearLoading"/>.</summary>
    public IDisposable Cover()
    {
        StartLoading();
        return new Load(this, _clears);
    }

    public void ClearLoading()
    {
        _clears++;
        _loadingCounter = 0;
        StopLoading();
    }

    public bool IsLoading() => _loadingCounter > 0;

    /// <summary>Sets the overlay for the next load. One that is visible now stays until everything is loaded.</summary>
    public void SetLoadingType(LoadingType type)
    {
        _nxtUsedType = type;
        if (_loadingCounter == 0)
            _curUsedType = type;
    }

    public LoadingType GetLoadingType() => _nxtUsedType;

    private sealed class Load(LoadingManager manager, int clears) : IDisposable
    {
        private bool _isOver;

        public void Dispose()
        {
            if (!_isOver && clears == manager._clears)
                manager.StopLoading();
            _isOver = true;
        }
    }
}
