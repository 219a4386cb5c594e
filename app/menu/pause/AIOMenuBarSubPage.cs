using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the pages in the menu over a story. They register with the <see cref="AIOMenuBar"/>, which opens them by name.</summary>
internal abstract class AIOMenuBarSubPage : NamedPage<AIOMenuBarSubPage>
{
    protected AIOMenuBar? _menuBar;

    /// <summary>Shows a page. If it is open already, it isn't hidden first, but still gets the new parameters.</summary>
    public override void ShowPage(AIOMenuBarSubPage page, UIParameters? parameters = null)
    {
        if (_currentPage != page)
            _currentPage?.Hide();
        SetCurrentPage(page);
        page.Show(parameters);
    }

    public override void Show()
    {
        if (_menuBar is { } bar && bar != this)
            bar.OpenWith(this);
        base.Show();
    }

    protected override void OnFirstFrame()
    {
        _menuBar = AIOMenuBar.Instance;
        _menuBar?.RegisterPage(this);
    }

    /// <summary>Creates the objects of a page that fades in and out. It has no background, so that the stage stays visible.</summary>
    protected static SceneObject Build(AIOMenuBarSubPage page, params SceneObject[] content)
    {
        page._deactivateObjectByDefaultOnHide = false;
        var built = page.AddFadingTo(new SceneObject(page.GetType().Name)).Filling();
        built.Children.AddRange(content);
        return built;
    }
}
