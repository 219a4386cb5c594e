/*
 * Builds the explorer's panel: a head with the back button and the current name, the zoom tabs,
 * the controls for legacy figures and the column that the layer rows are added to. The other half
 * of the class fills these fields and reacts to the tabs.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_DebugMenuCharacterExplorer
{
    private const float Width = 760;

    internal readonly Label _layerLabel = new() { Style = Theme.SectionTitle };
    internal readonly TabsWidget _zoomTabsWidget = new(), _displayLayersTabsWidget = new();

    private readonly SceneObject _parentLayerItems = Theme.Column("Layers", 0);

    /// <summary>Sort order and arrow buttons, only for figures whose layers are complete pictures.</summary>
    private SceneObject _legacyControls = null!;

    public SceneObject Build()
    {
        var name = Theme.Text(_layerLabel, "Expression").Growing();
        var head = Theme.Row("Head", Theme.CardGap, Theme.IconButton("CloseExplorer", IconName.Back, CloseExplorer), name).Arranged(widths: ChildSize.Fit);
        // The tab ids are the enum's own names, because the selection handler parses the id back
        // into a sorting order.
        var orders = Choice("Orders", _displayLayersTabsWidget, Enum.GetNames<DisplayLayerSortingOrder>());
        orders.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        _legacyControls = Theme.Row("LegacyControls", Theme.SmallGap,
            orders, DebugParts.Arrow("PreviousLayer", UI_PreviousLayer, isBack: true), DebugParts.Arrow("NextLayer", UI_NextLayer, isBack: false))
                .Arranged(widths: ChildSize.Fit);
        // These zoom ids must match the cases in OnZoomTabSelectEvent; another id would leave the
        // zoom as it is.
        var panel = DebugParts.Page(_parentLayerItems, head, Choice("Zoom", _zoomTabsWidget, "dezoom", "normal", "medium", "zoom", "closeup"), _legacyControls)
            .Arranged(padding: new(Theme.CardGap)).With(OuterEffect.Shadow(Theme.PanelCorner), Theme.PanelBackground());
        panel.Components.Add(new OrientationLayout(isTall =>
        {
            DebugWindow.Place(panel.Rect, isTall, Width);
            // The free part of the stage changes with the orientation, so the figure moves along
            // with the panel.
            PlaceFigure();
        }));
        return AddFadingTo(new SceneObject("CharacterExplorer") { Children = { panel, PopupInputBlocker.Template(this) } }).Filling();
    }

    private static SceneObject Choice(string name, TabsWidget widget, params string[] ids) =>
        TabLine.Build(name, widget, [.. ids.Select(static id => DebugParts.Tab(id, new TabButton { _id = id, _canSelectOnStart = false }))]);
}
