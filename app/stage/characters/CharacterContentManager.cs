using Corvelle.Engine;

namespace Corvelle;

/// <summary>Loads a figure: from layers that are cut out of its sprite sheets, or else from a built-in template or built-in pictures.</summary>
internal static class CharacterContentManager
{
    private const string LayerMapExtension = ".layers";

    /// <param name="path">Of the built-in template.</param>
    /// <returns>The tree of the figure, which isn't part of a scene yet; null if there is no such figure.</returns>
    public static async Coroutine<SceneObject?> GetResource(string templateName, string path, string? _, string universName)
    {
        string folder = $"CH/{universName}/{templateName}";
        if (await GetSheet(folder) is { } sprites && await TextContentHandler.GetResource(folder + LayerMapExtension) is { } layerMap)
            return Build(templateName, universName, sprites, layerMap);
        return Resources.Instance.Record<Template>(path)?.Make() ?? BuildFromPictures(templateName, universName, folder);
    }

    /// <returns>The sprites of a figure's layers by name. Null if it has no layers, which isn't an error.</returns>
    public static async Coroutine<Dictionary<string, Sprite>?> GetSheet(string folder)
    {
        await Wait.Until(static () => VersionManager.Instance.IsFullInitialized);
        if (!IsKnown(folder) || await TextContentHandler.GetResource(folder) is not { } places)
            return null;
        return Json.Parse(places, folder) is { HasValue: true } description ? await CutSprites(folder, description) : null;
    }

    private static bool IsKnown(string path) =>
        ContentManager.Instance.GetHandler(path, ignoreExtension: true) != null || Resources.Instance.FileOf(path, ResourceKind.Text) != null;

    private static async Coroutine<Dictionary<string, Sprite>> CutSprites(string folder, Json description)
    {
        var sprites = new Dictionary<string, Sprite>();
        var pages = new Dictionary<string, Texture?>();
        foreach (var (name, place) in description.Members)
        {
            var area = new PixelRect(place["x"].Int ?? -1, place["y"].Int ?? -1, place["w"].Int ?? -1, place["h"].Int ?? -1);
            if (place["txt"].Text is not { } page || area.X < 0 || area.Y < 0 || area.Width < 1 || area.Height < 1)
                continue;
            // A missing sheet is stored as null, so that it isn't requested again for each of its layers.
            if (!pages.ContainsKey(page))
                pages[page] = (await TextureContentHandler.GetResource($"{folder}_{page}"))?.Texture;
            if (pages[page] is { } texture)
                sprites[name] = new Sprite(texture, area);
        }
        return sprites;
    }

    private static SceneObject? Build(string name, string universe, Dictionary<string, Sprite> sprites, string layerMap)
    {
        SceneObject? made = null;
        try
        {
            new CharacterTemplateBuilder(name, universe, sprites, layerMap).GenerateTemplate(result => made = result);
        }
        catch (InvalidDataException exception)
        {
            Log.Error($"The layers of {universe}/{name} can't be read.", exception.Message);
        }
        return made;
    }

    /// <summary>A figure without layers has a whole picture for each face: "gull_happy".</summary>
    private static SceneObject? BuildFromPictures(string name, string universe, string folder)
    {
        int order = CharacterTemplateBuilder.GetBaseSortingOrderByUniverse(name, universe);
        var figure = new SceneObject(name) { Components = { new CharacterInstance(), new SpriteController() } };
        foreach (string path in Resources.Instance.PathsFrom($"{folder}_", ResourceKind.Picture))
        {
            var sprite = new Sprite(Texture.Load(Resources.Instance.FileOf(path, ResourceKind.Picture)!));
            figure.Children.Add(new SceneObject(Path.GetFileName(path).ToLowerInvariant())
            {
                Components = { new StageSprite { Layer = LayerSorting.LayerCh, Order = order, Sprite = sprite } },
            });
        }
        if (figure.Children.Count > 0)
            return figure;
        Log.Error("Asset can't be found", folder, source: "CharacterContentHandler");
        return null;
    }
}
