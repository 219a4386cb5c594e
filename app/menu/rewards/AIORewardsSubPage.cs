/*
 * Shows one tab and builds its sections from the layout when a reload is needed. Show starts
 * ShowDelayed, which awaits the layout, starts the build and then calls the base Show. Entering
 * and leaving the viewport switch the scroll view on and off and are passed on to the sections,
 * leaving with a delay.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab of the rewards page. Its sections are defined by the layout "ui_rewards", under the tab's name.</summary>
internal sealed class AIORewardsSubPage : AIOAbstractPage
{
    private const int SectionsInFrame = 2;

    internal string _pageName = "Bonus";
    internal required SceneObject _scrollViewObject;

    /// <summary>
    /// Filled by the callback in BuildSections, so viewport calls that come before it reach no new
    /// section.
    /// </summary>
    private List<AIOAbstractSection> _sections = [];
    /// <summary>
    /// Stays true while Leave is waiting, and turns false when the content is deactivated.
    /// </summary>
    private bool _isInView;

    public static SceneObject Template(string name)
    {
        var sections = PageMargins.Column("Sections", isUnderTabs: true);
        var list = AIOVerticalScrollRect.Template("List", sections);
        var page = new AIORewardsSubPage
        {
            _pageName = name,
            _scrollViewObject = list,
            _parentItem = sections,
            _addNavigationHistory = false,       // going back leaves the whole rewards page
            _deactivateObjectByDefaultOnHide = false,
        };
        return page.AddFadingTo(new SceneObject(name) { Children = { list } }).Filling();
    }

    public override void Show()
    {
        AIORewardsPage.Instance?.TriggerSubPageChanged(this);
        StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    public override void OnEnterViewport()
    {
        // A tab that is left and entered again within Theme.ArriveTime would otherwise be switched
        // off by the Leave still waiting.
        StopRoutine(nameof(Leave));
        _isInView = _scrollViewObject.Active = true;
        base.OnEnterViewport();
        foreach (var section in _sections)
            section.OnEnterViewport();
    }

    public override void OnExitViewport()
    {
        if (_isInView)
            StartRoutine(nameof(Leave), Leave());
    }

    public void Clear()
    {
        foreach (var section in _sections)
            section.Owner.Destroy();
        _sections = [];
    }

    private async Coroutine ShowDelayed()
    {
        // Active before the await, so the list is already on while the layout loads.
        _scrollViewObject.Active = true;
        if (_needReload)
            BuildSections(await ConfigFilesService.Instance.GetConfigJSON("ui_rewards"));
        _needReload = false;
        base.Show();
        TrackNavigationEvent("Rewards", $"{_pageName} Page", "");
    }

    /// <summary>Deactivates the content after the whole page has faded out.</summary>
    private async Coroutine Leave()
    {
        await Wait.Seconds(Theme.ArriveTime);
        _isInView = _scrollViewObject.Active = false;
        base.OnExitViewport();
        foreach (var section in _sections)
            section.OnExitViewport();
    }

    private void BuildSections(Json layout)
    {
        // Old sections are destroyed once a layout has arrived; without one they stay. For the
        // name "Bonus" the list is then read from "bonus", "sections".
        if (layout.HasValue)
            Clear();
        var sections = layout.GetValueOrDefaultForBuildVersion(_pageName.ToLowerInvariant()).GetValueOrDefaultForBuildVersion("sections");
        if (sections.Kind != JsonKind.List)
        {
            Log.Error("The json config file for sections cannot be read.");
            return;
        }
        StartRoutine(AIOToolsSections.AsyncInstantiateSectionsHierarchy(sections, _parentItem!, null, null, SectionsInFrame, null, built =>
        {
            _sections = built;
            foreach (var section in built)
                section.Show();
        }));
    }
}
