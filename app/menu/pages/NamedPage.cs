namespace Corvelle;

/// <summary>A page that is found by its name among those of the same root, which shows one of them at a time. The root is such a page, too.</summary>
internal abstract class NamedPage<T> : AIOAbstractPage where T : NamedPage<T>
{
    /// <summary>Links, rows and cards open the page by it.</summary>
    internal required string _id;

    protected T? _currentPage;
    private readonly List<T> _subPagesList = [];

    public string ID => _id;

    public void RegisterPage(T page)
    {
        if (!_subPagesList.Contains(page))
            _subPagesList.Add(page);
    }

    /// <summary>Nothing when there is no page of that name.</summary>
    public void ShowPage(string id, UIParameters? parameters = null)
    {
        if (_subPagesList.Find(page => page._id == id) is { } found)
            ShowPage(found, parameters);
    }

    /// <param name="parameters">None: those of before, which are what the way back knows the page by.</param>
    public virtual void ShowPage(T page, UIParameters? parameters = null)
    {
        _currentPage?.Hide();
        SetCurrentPage(page);
        page.Show(parameters ?? page.Parameters);
    }

    public virtual void SetCurrentPage(T page) => _currentPage = page;

    /// <summary>Behind one of its pages.</summary>
    public void ShowRoot() => ShowWithoutHistory();

    /// <summary>Hides the open page and forgets how one came there.</summary>
    /// <returns>Whether there was a way back.</returns>
    protected bool CloseOpenPage()
    {
        _currentPage?.Hide();
        if (NavigationService.Instance.CurrentFrame is not { CanGoBack: true } frame)
            return false;
        frame.ClearAllHistory(keepfirst: true);
        return true;
    }

    /// <summary>From it the way back leads out of the root.</summary>
    protected void ShowFirst(T page)
    {
        NavigationService.Instance.AddHistory(this, Parameters);
        SetCurrentPage(page);
        page.Return(page.Parameters);            // the way back leads here by the root
    }
}
