/*
 * Lists the assets of one type as rows that can be pressed. The rows are created when the page is
 * first shown with names available, and are kept for later visits; each row opens its own file.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>All pictures, sounds or figures that the app has for the story being read, by their names.</summary>
internal sealed class UI_DebugMenuAssetsBrowserWindow : UI_SelectionWindow
{
    internal required MissingAssetType _type;

    private readonly SceneObject _itemParent = Theme.Column("Files", Theme.TinyGap);
    private List<string>? _resources;

    /// <summary>Null until the list is filled.</summary>
    private List<UI_DebugMenuAssetsBrowserItem>? _listInstances;

    public SceneObject Content() => DebugParts.Page(_itemParent);

    public override void Show()
    {
        Fill();
        base.Show();
    }

    private void Fill()
    {
        // Asks again at the next visit only if the result was null.
        _resources ??= RuntimeMissingAssetsStacktrace.Instance.GetResourceListByType(_type);
        if (_listInstances != null || _resources is not { Count: > 0 } names)
            return;
        // Names that contain "_off" get no row.
        _listInstances = [.. names.Distinct().Where(static name => !name.Contains("_off")).Select(name => InstantiateItem(name, _type, _itemParent))];
    }

    private static UI_DebugMenuAssetsBrowserItem InstantiateItem(string filename, MissingAssetType type, SceneObject parent)
    {
        // The row adds its folder to the name without the ending, so the background "beach.jpg" is
        // loaded as "bg/beach".
        var item = new UI_DebugMenuAssetsBrowserItem { Filename = filename.Replace(".jpg", ""), Type = type };
        parent.Children.Add(item.Build());
        return item;
    }
}
