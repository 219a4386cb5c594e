namespace Corvelle;

/// <summary>A page that its root page finds by name. The root shows one of its pages at a time, and is of the same type itself.</summary>
internal abstract class NamedPage<T> : AIOAbstractPage where T : NamedPage<T>
{
    /// <summary>The name by which links, rows and cards open the page.</summary>
    internal required string _id;

    protected T? _currentPage;
    private readonly List<T> _subPagesList = [];

    public string ID => _id;

    public void RegisterPage(T page)
    {
        if (!_subPagesList.Contains(page))
            _subPagesList.Add(page);
    }

    /// <summary>Opens the page with this name, if there is one.</summary>
    public void ShowPage(string id, UIParameters? parameters = null)
    {
        if (_subPagesList.Find(page => page._id == id) is { } found)
            ShowPage(found, parameters);
    }

    /// <param name="parameters">Null for those of the last time, which is how the navigation history recognizes the page.</param>
    public virtual void ShowPage(T page, UIParameters? parameters = null)
    {
        _currentPage?.Hide();
        SetCurrentPage(page);
        page.Show(parameters ?? page.Parameters);
    }

    public virtual void SetCurrentPage(T page) => _currentPage = page;

    /// <summary>Shows the root behind one of its pages, without adding it to the history.</summary>
    public void ShowRoot() => ShowWithoutHistory();

    /// <summary>Hides the open page, and clears the navigation history except for its first entry.</summary>
    /// <returns>Whether there was a way back.</returns>
    protected bool CloseOpenPage()
    {
        _currentPage?.Hide();
        if (NavigationService.Instance.CurrentFrame is not { CanGoBack: true } frame)
            return false;
        frame.ClearAllHistory(keepfirst: true);
        return true;
    }

    /// <summary>Shows the page with which the root begins. Going back from there leaves the root.</summary>
    /// <param name="page">Its <see cref="AIOAbstractPage._addNavigationHistory"/> must be false, because the history entry of the root leads to it.</param>
    protected void ShowFirst(T page)
    {
        NavigationService.Instance.AddHistory(this, Parameters);
        SetCurrentPage(page);
        page.Return(page.Parameters);
    }
}
