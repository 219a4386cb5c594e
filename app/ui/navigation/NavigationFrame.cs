namespace Corvelle;

/// <summary>
/// The back history of one tab or flow: the screens that can be left with the back key. The last one is on top.
/// Hiding a screen removes its entry, so loops over the history go over a copy.
/// </summary>
internal sealed class NavigationFrame(string name)
{
    /// <summary>The frame for ordinary screens and popups. In all other frames the first page is the root page, which the back key doesn't close.</summary>
    public const string Screens = "UI";

    private readonly List<NavigationHistory> _historyList = [];

    public event Action<NavigationFrame>? OnNavigationFrameChangeEvent;

    public string Name => name;

    public IReadOnlyList<NavigationHistory> HistoryList => _historyList;

    public int BackCount => _historyList.Count;

    public bool CanGoBack => BackCount >= (name == Screens ? 1 : 2);

    public void AddHistory(VantorUI? page, UIParameters? parameters)
    {
        if (_historyList.LastOrDefault() is { } last && last.IsEqual(page, parameters))
            return;
        _historyList.Add(new(page, parameters));
        OnNavigationFrameChangeEvent?.Invoke(this);
    }

    public void RemoveHistory(VantorUI? page, UIParameters? parameters)
    {
        if (_historyList.Find(entry => entry.IsEqual(page, parameters)) is { } found)
            _historyList.Remove(found);
    }

    /// <summary>Hides the pages of this frame. <see cref="ExecuteLastHistory"/> shows the last one again.</summary>
    public void HideAll()
    {
        foreach (var entry in _historyList.ToArray())
            entry.Delete();
    }

    public void ClearAllHistory(bool keepfirst)
    {
        var entries = _historyList.ToArray();
        foreach (var entry in entries.Skip(keepfirst ? 1 : 0))
            entry.Delete();
        _historyList.Clear();
        if (keepfirst)
            _historyList.AddRange(entries.Take(1));
        OnNavigationFrameChangeEvent?.Invoke(this);
    }

    public void ExecuteLastHistory() => _historyList.LastOrDefault()?.Execute();

    /// <summary>Closes the page on top and shows the one below it.</summary>
    public void GoBack()
    {
        if (BackCount == 0)
            return;
        var last = _historyList[^1];
        var before = BackCount > 1 ? _historyList[^2] : null;
        int rest = BackCount - 1;
        last.Delete();
        _historyList.Remove(last);
        if (BackCount <= rest)                   // otherwise closing a question has answered it, and the answer has opened the next question
            before?.Execute();
        OnNavigationFrameChangeEvent?.Invoke(this);
    }
}
