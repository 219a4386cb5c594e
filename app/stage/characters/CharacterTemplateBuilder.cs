/*
 * Turns a JSON layer map and a bank of sprites into the object tree of a figure. The constructor
 * parses the map and rejects one without a usable list; GenerateTemplate then builds the tree,
 * adds the components and hands the figure to the callback. While MakeLayer creates the layers, it
 * also collects _scaleOffset and _offsetY, which BuildLayerTree applies to the whole tree
 * afterwards. A missing name or bounds costs the figure all its layers, whereas a missing sprite
 * is only logged.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal enum CharacterTemplateHierarchyStructure { Legacy, PSD }

/// <summary>Builds a figure from its layers. The first layer of the map is in front of all others.</summary>
internal sealed class CharacterTemplateBuilder : AbstractTemplateBuilder
{
    private const float UnitsPerPixel = 0.01f;

    /// <summary>A figure is scaled by 2 if one of its layers has exactly this height in pixels.</summary>
    private const int DoublingHeight = 512;

    private readonly string _universeName;
    private readonly IReadOnlyDictionary<string, Sprite> _spritesBank;
    private readonly Json _map;
    private SceneObject? _generated;
    /// <summary>
    /// The largest scale that a layer asked for. It starts at 1, so a smaller scale has no effect.
    /// </summary>
    private float _scaleOffset = 1;
    private float _offsetY;

    /// <param name="spritesBank">By the layer's name without ".png".</param>
    /// <param name="layerMap">JSON with the names, groups and positions of the layers.</param>
    public CharacterTemplateBuilder(string characterName, string universeName, IReadOnlyDictionary<string, Sprite> spritesBank, string layerMap)
        : base(characterName)
    {
        (_universeName, _spritesBank) = (universeName, spritesBank);
        // Each entry must have "sprites": a list makes it a group, any other value a single layer.
        _map = Json.Parse(layerMap, characterName);
        if (ListSprites.Kind != JsonKind.List || ListSprites.Items.Any(static entry => entry["sprites"].Kind == JsonKind.None))
            throw new InvalidDataException($"The layer map of {characterName} has no list of layers.");
    }

    public CharacterTemplateHierarchyStructure HierarchyStructure => CharacterTemplateHierarchyStructure.PSD;

    /// <summary>
    /// Counts top-level entries, so a group counts as one.
    /// </summary>
    public int MaxCountToGenerate => ListSprites.Count;

    public int CurrentCountGenerated => 0;

    private Json ListSprites => _map["sprites"];

    /// <summary>The sorting order of a figure. It is fixed within a universe, so it doesn't depend on which figure comes onto the stage first.</summary>
    public static int GetBaseSortingOrderByUniverse(string characterName, string universeName)
    {
        // Places are 100 apart: place 0 gives 100, place 3 gives 400. An unknown figure gets 0.
        int place = FigureTable.Instance.PlaceOf(characterName, universeName);
        if (place >= 0)
            return 100 + 100 * place;
        Log.Error($"Character not found for Sorting Order ! : <color=#FF0000>{characterName}</color>", universeName);
        return 0;
    }

    public static void SortChildrenByName(SceneObject root)
    {
        // Only direct children are sorted, so the layers inside a figure's tree keep the order of
        // the map.
        int index = 0;
        foreach (var child in root.Children.OrderBy(static child => child.Name, StringComparer.CurrentCulture).ToList())
            root.Children.Move(child, index++);
    }

    public override void GenerateTemplate(Action<SceneObject>? callback)
    {
        base.GenerateTemplate(callback);
        _generated = new SceneObject(Name.ToLowerInvariant());
        if (BuildLayerTree() is { } tree)
            _generated.Children.Add(tree);
        _generated.Components.Add(new CharacterInstance());
        _generated.Components.Add(new SpriteController());
        SortChildrenByName(_generated);
        // Set before the callback runs, so that the callback already finds the finished status.
        Status = BuilderStatus.Generated;
        _callback?.Invoke(_generated);
    }

    public override void Dispose()
    {
        base.Dispose();
        // This is the same object that the callback received, so its receiver can't use it after
        // Dispose.
        if (Component.Alive(_generated))
            _generated.DestroyNow();
    }

    /// <returns>Null if the map is incomplete. The figure has no layers then.</returns>
    private SceneObject? BuildLayerTree()
    {
        try
        {
            // Stays hidden until CharacterInstanceDisplayPSD.Init activates it.
            var tree = new SceneObject("psd_hierarchy") { Active = false };
            var (middle, _) = ReadBounds(_map);
            // Counts down by one for each layer: with base 200 and 30 ungrouped layers, the first
            // gets 230 and the last 201. Members of a group draw from the same counter, which
            // keeps them between the group's neighbours.
            int order = GetBaseSortingOrderByUniverse(Name, _universeName) + ListSprites.Count;
            foreach (var entry in ListSprites.Items)
            {
                if (entry["sprites"].Kind != JsonKind.List)
                {
                    tree.Children.Add(MakeLayer(entry, middle, order--));
                    continue;
                }
                // A "=" must survive here, because PSDGroup.Type recognises an Override group by
                // it.
                var group = new SceneObject(Read(entry, "name").Text!.Replace("?", "").Replace("!", ""));
                foreach (var member in entry["sprites"].Items.Where(static member => member.Kind == JsonKind.Object))
                    group.Children.Add(MakeLayer(member, middle, order--));
                tree.Children.Add(group);
            }
            // Has to follow the loop, since the scale is known only after the last layer.
            tree.Rect.Scale = new(_scaleOffset);
            tree.Rect.LocalPosition = new(0, _offsetY);
            return tree;
        }
        catch (InvalidDataException exception)
        {
            Log.Error($"Generating the character {Name} failed: {exception.Message}", _universeName);
            return null;
        }
    }

    /// <param name="documentMiddle">The point of the drawing that is placed at the figure's position.</param>
    private SceneObject MakeLayer(Json entry, Vector2 documentMiddle, int order)
    {
        string name = Read(entry, "name").Text!, key = name.Replace(".png", "");
        // Without a sprite the layer is still created, with a null Sprite, and keeps its name and
        // its place in the order.
        if (!_spritesBank.TryGetValue(key, out var sprite))
            Log.Error($"{key} not found in {Name} / {_universeName}");
        var (middle, size) = ReadBounds(entry);
        var (scale, height, isFlat) = FigureTable.Instance.PlacingOf(Name);
        // One such layer is enough for the whole figure: if the table says 1.3 and a single layer
        // is 512 high, Math.Max ends at 2.
        if (size.Y == DoublingHeight)
            scale = 2;
        _scaleOffset = Math.Max(_scaleOffset, scale);
        _offsetY = height;
        // With the drawing's middle at (500, 800) and the layer's at (650, 300), this is (1.5,
        // -5). Y is negated below, so the layer lies 5 units up; for a flat figure it is 0.
        var place = (middle - documentMiddle) * UnitsPerPixel;
        return new SceneObject(Path.GetFileNameWithoutExtension(name))
        {
            Components = { new StageSprite { Layer = LayerSorting.LayerCh, Order = order, Sprite = sprite } },
            Rect = { LocalPosition = new(place.X, isFlat ? 0 : -place.Y), Z = 1 },
        };
    }

    private static Json Read(Json entry, string member) =>
        entry[member] is { HasValue: true } value ? value : throw new InvalidDataException($"An entry of the layer map has no {member}.");

    /// <summary>Pixels of the drawing, y downwards.</summary>
    private static (Vector2 Middle, Vector2 Size) ReadBounds(Json entry)
    {
        // Missing bounds throw, but a missing side counts as 0. Left 100, top 50, right 300 and
        // bottom 562 give the middle (200, 306) and the size (200, 512).
        var bounds = Read(entry, "bounds");
        var low = new Vector2(bounds["left"].Int ?? 0, bounds["top"].Int ?? 0);
        var high = new Vector2(bounds["right"].Int ?? 0, bounds["bottom"].Int ?? 0);
        return ((low + high) / 2, high - low);
    }
}
