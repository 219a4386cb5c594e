using Corvelle.Engine;

namespace Corvelle;

/// <summary>One page of the menu over a story. It finds the others through the <see cref="AIOMenuBar"/>, with which it registers.</summary>
internal abstract class AIOMenuBarSubPage : AIOAbstractPage
{
    internal required string _id;

    protected AIOMenuBar? _menuBar;
    protected AIOMenuBarSubPage? _currentPage;
    private readonly List<AIOMenuBarSubPage> _subPagesList = [];

    public string ID => _id;

    public void RegisterPage(AIOMenuBarSubPage page)
    {
        if (!_subPagesList.Contains(page))
            _subPagesList.Add(page);
    }

    public void ShowPage(string id, UIParameters? parameters)
    {
        if (_subPagesList.Find(page => page._id == id) is { } found)
            ShowPage(found, parameters);
    }

    public void ShowPage(AIOMenuBarSubPage page, UIParameters? parameters)
    {
        if (_currentPage != page)
            _currentPage?.Hide();
        SetCurrentPage(page);
        page.Show(parameters);
    }

    public virtual void SetCurrentPage(AIOMenuBarSubPage page) => _currentPage = page;

    public override void Show()
    {
        if (_menuBar is { } bar && bar != this)
            bar.Hold(this);
        base.Show();
    }

    protected override void OnFirstFrame()
    {
        _menuBar = AIOMenuBar.Instance;
        _menuBar?.RegisterPage(this);
    }

    /// <summary>The tree of a page: it fades, and the stage is seen behind it.</summary>
    protected static SceneObject Build(AIOMenuBarSubPage page, params SceneObject[] content)
    {
        page._deactivateObjectByDefaultOnHide = false;
        var built = new SceneObject(page.GetType().Name)
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, page },
        }.Filling();
        built.Children.AddRange(content);
        return built;
    }
}
