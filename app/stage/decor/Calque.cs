/*
 * Turns a resource name into an object under a root, with its scale, place and drawing order set.
 * AddCalque first takes a distance suffix off the names of figures, because the templates are
 * looked up without it. Make then finds the template or falls back to an empty one, so the caller
 * gets an object even if the picture is missing.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Puts a built-in picture or figure on a layer of the stage.</summary>
internal static class Calque
{
    private const string Blurred = "_flou", AlwaysInFront = "piano";
    private const float DepthBetweenLayers = 20;
    private const int InFront = 2000;

    /// <summary>
    /// The empty suffix matches any name, so it must stay last. "anna_zoom" becomes "anna" with
    /// scale 1.5 and height -6.
    /// </summary>
    private static readonly (string Suffix, float Scale, float Height)[] _distances = [("_zoom", 1.5f, -6), ("_dezoom", 0.7f, -1), ("", 1, -2.5f)];

    public static SceneObject AddCalque(SceneObject root, string resource, string defaultLayerName, float x, float y, int depth)
    {
        var (scale, height) = (1f, 0f);
        if (defaultLayerName == LayerSorting.LayerCh)
        {
            (string suffix, scale, height) = Array.Find(_distances, distance => resource.EndsWith(distance.Suffix, StringComparison.Ordinal));
            resource = resource[..^suffix.Length];
        }
        var made = Make(resource, defaultLayerName);
        var own = made.Rect;
        own.Scale = new(scale);
        own.Z += root.Rect.Z + DepthBetweenLayers * depth;
        // A layer set in the template takes precedence over the caller's.
        string layer = made.Get<StageGraphic>()?.Layer is { Length: > 0 } given ? given : defaultLayerName;
        // Only the drawing order is raised, not Z: a piano at depth 3 gets order 2003.
        LayerSorting.ChangeLayer(made, layer, resource.Contains(AlwaysInFront) ? depth + InFront : depth);
        made.Components.Add(new SpriteController());
        root.Children.Add(made);
        own.WorldPosition = root.Rect.WorldPosition + new Vector2(x, y + height);
        return made;
    }

    private static SceneObject Make(string resource, string layer)
    {
        var template = Resources.Instance.Record<Template>(resource);
        if (template == null && resource.Contains(LayerSorting.LayerCh))
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset(resource, MissingAssetType.CHARACTER);
        // A background without a blurred version is shown sharp, and is reported as missing only
        // if that fails too.
        if (template == null && layer == LayerSorting.LayerBg && resource.Contains(Blurred))
            template = Resources.Instance.Record<Template>(resource.Replace(Blurred, ""));
        if (template != null)
            return template.Make();
        Log.Error($"{resource} doesn't exist - Fallback Empty");
        RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset(resource, MissingAssetType.BACKGROUND);
        return Resources.Instance.Record<Template>("empty")!.Make();
    }
}
