using Corvelle.Engine;

namespace Corvelle;

/// <summary>The menu of a paused story, with its pages. There is none outside the game scene.</summary>
internal sealed class AIOMenuBar : VantorUI, IOnly<AIOMenuBar>
{
    private readonly Dictionary<string, VantorUI> _subPages = [];
    private VantorUI? _currentSubPage;

    public static AIOMenuBar? Instance => Services.Find<AIOMenuBar>();

    public void Register(string id, VantorUI subPage) => _subPages[id] = subPage;

    public void ShowPage(string id, UIParameters? parameters)
    {
        if (!_subPages.TryGetValue(id, out var subPage))
            return;
        _currentSubPage?.Hide();
        _currentSubPage = subPage;
        subPage.Show(parameters);
    }
}
