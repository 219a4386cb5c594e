using Corvelle.Engine;

namespace Corvelle;

/// <summary>One page of the menu over a story. It finds the others through the <see cref="AIOMenuBar"/>, with which it registers.</summary>
internal abstract class AIOMenuBarSubPage : NamedPage<AIOMenuBarSubPage>
{
    protected AIOMenuBar? _menuBar;

    /// <summary>One that is there already stays, and hears what is asked of it.</summary>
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

    /// <summary>The tree of a page: it fades, and the stage is seen behind it.</summary>
    protected static SceneObject Build(AIOMenuBarSubPage page, params SceneObject[] content)
    {
        page._deactivateObjectByDefaultOnHide = false;
        var built = page.AddFadingTo(new SceneObject(page.GetType().Name)).Filling();
        built.Children.AddRange(content);
        return built;
    }
}
