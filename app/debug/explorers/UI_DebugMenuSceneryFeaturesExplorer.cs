/*
 * Builds one screen with a line of tabs above two pages, one for effects and one for looks, and
 * opens it on a chosen tab. Build makes both pages and gives each tab button the page it displays,
 * while the shared tabs widget remembers the selection. SelectTab relies on that memory to reopen
 * the tab used last.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page for trying out effects and colour moods on the stage. Each has a tab.</summary>
internal sealed class UI_DebugMenuSceneryFeaturesExplorer : VantorUI
{
    public const string Effects = "Effects", Looks = "Looks";

    internal readonly TabsWidget _tabsWidget = new();

    public UI_DebugMenuSceneryFeaturesExplorer() => _deactivateObjectByDefaultOnHide = false;

    public SceneObject Build()
    {
        var (effects, looks) = (new UI_DebugMenuFXExplorer(), new UI_DebugMenuLooksExplorer());
        return new SceneObject("Scenery")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), this },
            Children =
            {
                TabLine.Build("Features", _tabsWidget, Tab(Effects, effects), Tab(Looks, looks)).At(0, 0, 600, Theme.SmallHeight),
                new SceneObject("Feature")
                {
                    Children = { effects.Around(Effects, effects.Content().Filling()), looks.Around(Looks, looks.Content().Filling()) },
                }.Filling(top: Theme.SmallHeight + Theme.CardGap),
            },
        };
    }

    /// <summary>The tab that was open last, or the first one.</summary>
    public void SelectTab() => SelectTab(_tabsWidget.CurrentButtonSelected?.ID ?? Effects);

    public void SelectTab(string tab)
    {
        // The button is selected before the check, so a screen that is already open only changes
        // its tab, and a hidden one is shown with its tab already chosen.
        _tabsWidget.SelectButton(tab);
        if (!IsShown)
            Show();
    }

    private static SceneObject Tab(string name, UI_SelectionWindow page) =>
        DebugParts.Tab(name, new TabButton { _id = name, _windowToDisplay = page, _canSelectOnStart = false });
}
