/*
 * Shows a figure by activating one of its owner's child objects, each a whole picture. Init must
 * run first, because it fills the table in which ShowLayer looks up a name, with fallbacks.
 * ShowLayer doesn't hide the previous layer, so a switch needs HideAllLayers before it, as in
 * Browse. Both share _sortingOrderOffset, the amount by which the current sprites have been moved
 * in front.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A figure with one whole picture for each face and outfit: "mara_happy", "mara_happy_travail".</summary>
internal sealed class CharacterInstanceDisplayLegacy : CharacterInstanceDisplay
{
    private static readonly string[] _usualOutfits = ["", "_travail", "_casual"];

    private readonly SortedDictionary<string, SceneObject> _layersDict = new(StringComparer.Ordinal);
    private List<string> _assetsLayerNames = [];
    private int _explorerIndex = -1;
    private int _sortingOrderOffset;

    public IReadOnlyDictionary<string, SceneObject> Layers => _layersDict;

    /// <summary>The layer that was shown last. It is kept when the layers are hidden.</summary>
    public SceneObject? CurrentLayer { get; private set; }

    public override void Init()
    {
        if (CharacterInstance == null)
            throw new InvalidOperationException("CharacterInstance has not been set");
        // If two children have the same name, the first one is kept.
        _layersDict.Clear();
        foreach (var layer in Owner.Children)
            _layersDict.TryAdd(layer.Name, layer);
        _assetsLayerNames = [.. Owner.Children.Select(static layer => layer.Name).Distinct()];
    }

    public override void ShowLayer(string expression)
    {
        if (GetLayerNameCorrected(expression) is not { } name)
        {
            ReportMissing(expression);
            // For "mara_angry" this tries "mara_calm", "mara_calm_travail" and "mara_calm_casual",
            // then takes the first listed layer. The name stays null only if there are no layers.
            name = GetLayerNameCorrected(CalmOf(expression)) ?? _assetsLayerNames.FirstOrDefault();
        }
        if (name != null)
        {
            var layer = _layersDict[name];
            if (layer == CurrentLayer && layer.Active)
                return;
            CurrentLayer = layer;
            layer.Active = true;
            _currentLayerRenderers = [.. layer.GetBelow<StageSprite>()];
            // The new sprites take the tint that was reached last, so a darkened figure stays dark
            // when its expression changes.
            SetColor(_currentColor);
        }
        foreach (var renderer in _currentLayerRenderers ?? [])
            renderer.Mood = LooksController.Instance.CharactersMaterial.Mood;
        if (CurrentLayer != null)
            _explorerIndex = _assetsLayerNames.IndexOf(CurrentLayer.Name);
        UpdateSortingOrder();
    }

    public override void HideAllLayers()
    {
        // The offset is taken back while the list still holds the old sprites. From zero, the next
        // ShowLayer gives its sprites the full offset.
        MoveInOrder(-_sortingOrderOffset);
        _sortingOrderOffset = 0;
        foreach (var layer in _layersDict.Values)
            layer.Active = false;
    }

    public override List<string> GetLayersSorted(DisplayLayerSortingOrder sortingOrder)
    {
        // In "mara_happy_travail", Expression (1) picks "happy" and Outfit (2) picks "travail". A
        // name without that part yields null and sorts first; ties keep the ordinal order of the
        // keys, since OrderBy is stable.
        string? Part(string name) => name.Split('_').ElementAtOrDefault((int)sortingOrder);
        return sortingOrder == DisplayLayerSortingOrder.Character
            ? [.. _layersDict.Keys]
            : [.. _layersDict.Keys.OrderBy(Part, StringComparer.CurrentCulture)];
    }

    public override void NextLayer(DisplayLayerSortingOrder sortingOrder) => Browse(sortingOrder, 1);

    public override void PreviousLayer(DisplayLayerSortingOrder sortingOrder) => Browse(sortingOrder, -1);

    /// <summary>Brings nearer figures in front.</summary>
    protected override void UpdateSortingOrder()
    {
        // Adds only the difference, so repeated calls don't add up: from offset 10 to 30, the
        // sprites move by 20.
        MoveInOrder(SceneryParameters.ZoomParameters.SortingOrderOffset - _sortingOrderOffset);
        _sortingOrderOffset = SceneryParameters.ZoomParameters.SortingOrderOffset;
    }

    private void MoveInOrder(int by)
    {
        foreach (var renderer in _currentLayerRenderers ?? [])
            renderer.Order += by;
    }

    /// <summary>
    /// Tries the exact name before the outfits, and respects case; null if nothing fits.
    /// </summary>
    private string? GetLayerNameCorrected(string layerName) =>
        _usualOutfits.Select(outfit => layerName + outfit).FirstOrDefault(_layersDict.ContainsKey);

    private void Browse(DisplayLayerSortingOrder sortingOrder, int step)
    {
        _assetsLayerNames = GetLayersSorted(sortingOrder);
        if (_assetsLayerNames.Count == 0)
            return;
        if (_explorerIndex < 0)
            _explorerIndex = _assetsLayerNames.IndexOf(SceneryParameters.AssetName);
        // Browsing stops at the ends: with 5 layers, a step of 1 from index 4 stays at 4. Without
        // a known position it begins at 0.
        _explorerIndex = _explorerIndex < 0 ? 0 : Math.Clamp(_explorerIndex + step, 0, _assetsLayerNames.Count - 1);
        HideAllLayers();
        ShowLayer(_assetsLayerNames[_explorerIndex]);
    }
}
