using Corvelle.Engine;

namespace Corvelle;

/// <summary>The library: a page whose sections are defined by the layout "ui_library".</summary>
internal sealed class AIOLibrary : AIOAbstractPage, ISingleton<AIOLibrary>
{
    private const int SectionsInFrame = 3;

    internal required SceneObject _content;
    internal ScrollViewVerticalOptiProcessScript? _scrollViewOptimizationScript;

    private static readonly Loaded<Json> _json = ConfigFilesService.Keep("ui_library");

    private List<AIOAbstractSection> _sectionList = [];

    public static AIOLibrary? Instance => Services.Find<AIOLibrary>();

    /// <summary>The layout; empty until it is loaded.</summary>
    public static Json Json => _json.Value ?? Json.None;

    public static SceneObject Template()
    {
        var sections = PageMargins.Column("Sections");
        var list = AIOVerticalScrollRect.Template("List", sections);
        return Build(new AIOLibrary { _content = sections, _scrollViewOptimizationScript = list.Get<ScrollViewVerticalOptiProcessScript>() }, "Library", list);
    }

    /// <summary>If something has changed, the sections are rebuilt first; then the page appears only if its tab is still selected.</summary>
    public override void Show()
    {
        if (_needReload)
        {
            VantorRoutineHost.Start(Reload());
            return;
        }
        TrackNavigationEvent("Library", "Library Home", "");
        ShowAllSections();
        base.Show();
    }

    public override void Renew()
    {
        if (IsShown && _needReload)
            Show();
    }

    public override void Hide()
    {
        base.Hide();
        WhenFaded(HideAllSections);
    }

    public void Clear()
    {
        _sectionList = [];
        foreach (var child in _content.Children)
            child.Destroy();
        _scrollViewOptimizationScript?.Reset();
    }

    public void LoadJson(Json json, Action? callbackWhenReady)
    {
        if (!json["sections"].HasValue)
            return;
        StartRoutine(nameof(LoadJson), AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", json, _content, null, SectionsInFrame,
            sections => _sectionList = sections,
            sections =>
            {
                _sectionList = sections;
                CheckChildrenComponentsReferences();
                _scrollViewOptimizationScript?.LaunchProcess();
                callbackWhenReady?.Invoke();
            }));
    }

    public void ShowAllSections()
    {
        foreach (var section in _sectionList)
        {
            if (Alive(section) && section.IsDisplayable)
                section.Show();
        }
        _scrollViewOptimizationScript?.Refresh();
    }

    public void HideAllSections()
    {
        foreach (var section in _sectionList)
        {
            if (Alive(section) && section.IsDisplayable)
                section.Hide();
        }
    }

    private async Coroutine Reload()
    {
        await AIOToolsSections.LoadSectionDefinitionsJson();
        if (await _json is not { } layout || !Alive(this))
            return;                              // the next Show tries again
        _needReload = false;
        Clear();                                 // Show may have been called twice, and both calls have waited for the layout
        LoadJson(layout, () =>
        {
            if (IsShown)
                ShowAllSections();               // not Show(), because a popup may have opened over the page
            else if (IsSelected)
                Show();
        });
    }
}
