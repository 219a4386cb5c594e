using Corvelle.Engine;

namespace Corvelle;

/// <summary>The layers of the stage.</summary>
internal static class LayerSorting
{
    public const string LayerBg = "BG";
    public const string LayerBgFx = "BG_FX";
    public const string LayerCh = "CH";
    public const string LayerChFx = "CH_FX";
    public const string LayerFg = "FG";
    public const string LayerFgFx = "FG_FX";

    /// <summary>Farthest first.</summary>
    public static readonly string[] All = [LayerBg, LayerBgFx, LayerCh, LayerChFx, LayerFg, LayerFgFx];

    /// <summary>Moves an object and its descendants to a layer. Only the object itself gets a new order within the layer.</summary>
    public static void ChangeLayer(SceneObject @object, string layerName, int depth)
    {
        ChangeLayersRecursively(@object, layerName);
        if (@object.Get<StageGraphic>() is { } own)
            (own.Layer, own.Order) = (layerName, depth);
    }

    public static void ChangeLayersRecursively(SceneObject transform, string layerName)
    {
        foreach (var child in transform.Children)
        {
            child.Get<StageGraphic>()?.Layer = layerName;
            ChangeLayersRecursively(child, layerName);
        }
    }
}
