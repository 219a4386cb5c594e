using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_DebugMenuCharacterExplorer
{
    private const float Width = 760;

    internal readonly Label _layerLabel = new() { Style = Look.SectionTitle };
    internal readonly TabsWidget _zoomTabsWidget = new(), _displayLayersTabsWidget = new();

    private readonly SceneObject _parentLayerItems = Look.Column("Layers", 0);

    /// <summary>Layers that are whole pictures have an order to be looked through.</summary>
    private SceneObject _legacyControls = null!;

    public SceneObject Build()
    {
        var name = Look.Words(_layerLabel, "Expression").Growing();
        var head = Look.Row("Head", Look.Between, Look.IconButton("CloseExplorer", IconName.Back, CloseExplorer), name).Arranged(widths: ChildSize.Fit);
        var orders = Choice("Orders", _displayLayersTabsWidget, Enum.GetNames<DisplayLayerSortingOrder>());
        orders.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        _legacyControls = Look.Row("LegacyControls", Look.Tight,
            orders, DebugParts.Arrow("PreviousLayer", UI_PreviousLayer, isBack: true), DebugParts.Arrow("NextLayer", UI_NextLayer, isBack: false))
                .Arranged(widths: ChildSize.Fit);
        var panel = DebugParts.Page(_parentLayerItems, head, Choice("Zoom", _zoomTabsWidget, "dezoom", "normal", "medium", "zoom", "closeup"), _legacyControls)
            .Arranged(padding: new(Look.Between)).With(Surround.Shadow(Look.PanelCorner), Look.PanelGround());
        panel.Components.Add(new WideOrTall(isTall =>
        {
            DebugWindow.Place(panel.Rect, isTall, Width);
            PlaceFigure();
        }));
        return AddFadingTo(new SceneObject("CharacterExplorer") { Children = { panel, Threshold.Template(this) } }).Filling();
    }

    private static SceneObject Choice(string name, TabsWidget widget, params string[] ids) =>
        TabLine.Build(name, widget, [.. ids.Select(static id => DebugParts.Tab(id, new TabButton { _id = id, _canSelectOnStart = false }))]);
}
