using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture of the content network.</summary>
internal sealed class TextureContentHandler(string name, string? hash) : ContentHandler(name, hash)
{
    // Pictures are named after the compression that they were first made for.
    private const string Suffix = "-etc";

    private static readonly Vector2 _middle = new(0.5f);

    /// <summary>Hands over the sprite of a path without extension, when it can be drawn; none when there is none.</summary>
    public static async Steps GetResource(
        string path, Action<Sprite?> callback, string? gameName = null, string? universName = null, bool doFallback = true)
    {
        var sprite = await Find(path, gameName, universName, doFallback);
        if (sprite == null)
            LogManager.Instance.Log(nameof(TextureContentHandler), LogLevel.ERROR, "Asset can't be found :", $"{path} ({gameName}, {universName})");
        callback(sprite);
    }

    /// <summary>For those who have somewhere else to look: that there is none isn't an error yet.</summary>
    public static async Steps<Sprite?> Find(string path, string? gameName, string? universName, bool doFallback = true)
    {
        await Wait.Until(() => VersionManager.Instance.IsFullInitialized);
        var owners = ContentOwners.Of(gameName, universName);
        string name = path + Suffix;
        var candidates = new List<string> { $"common/assets/{name}", name, $"{owners.Game}/assets/{name}" };
        if (!ConfigSettings.Settings.aioBuild)
            candidates.Insert(1, $"standalones/assets/{name}");
        if (owners.HasBook)
            candidates.Add($"{owners.Universe}/assets/{name}");
        Sprite? sprite = null;
        await Wait.For(Find<TextureContentHandler, Sprite>(
            candidates, (handler, result) => handler.GetSprite(result), result => GetBuiltInSprite(path, result), doFallback, recheck: false, result => sprite = result));
        return sprite;
    }

    public override ContentManager.ContentType GetContentType() => ContentManager.ContentType.Texture;

    public async Steps GetTexture(Action<Texture?> callback)
    {
        await GetReady();
        await TexturePoolManager.Instance.Get(
            GetName(), result => LocalContentManager.LoadTexture(GetName(), result, !FromResources, FromResources), callback);
    }

    /// <param name="rect">A part of the texture, in pixels from its lower left corner. None, or an empty one: all of it.</param>
    /// <param name="pivot">As fractions of the size; none: the middle.</param>
    public async Steps GetSprite(Action<Sprite?> callback, PixelRect rect = default, Vector2? pivot = null)
    {
        Texture? texture = null;
        await GetTexture(result => texture = result);
        callback(texture == null ? null : new Sprite(texture, rect == default ? null : rect) { Pivot = pivot ?? _middle });
    }

    private static async Steps GetBuiltInSprite(string path, Action<Sprite?> callback)
    {
        if (Resources.Instance.Record<Template>(path)?.Make() is { } made)
        {
            var shown = made.Get<StageSprite>() ?? made.Children.FirstOrDefault(child => child.Name == "img")?.Get<StageSprite>();
            callback(shown?.Sprite);
            return;
        }
        Texture? texture = null;
        await TexturePoolManager.Instance.Get(
            $"built in: {path}", result => LocalContentManager.LoadBuiltInTexture(path, result), result => texture = result);
        callback(texture == null ? null : new Sprite(texture));
    }

    /// <summary>Keeps the pictures that were loaded last. What drops out lives on as long as a sprite shows it.</summary>
    internal sealed class TexturePoolManager
    {
        private const int PoolSize = 16;

        private readonly (string Name, Texture Texture)?[] _pool = new (string, Texture)?[PoolSize];
        private readonly HashSet<string> _loading = [];
        private int _curPos;

        public static TexturePoolManager Instance => Services.Get<TexturePoolManager>();

        public Texture? GetTextureFromName(string name) => _pool.FirstOrDefault(slot => slot?.Name == name)?.Texture;

        public void PushTexture(string name, Texture texture)
        {
            _pool[_curPos] = (name, texture);
            _curPos = (_curPos + 1) % PoolSize;
        }

        /// <summary>Hands over the picture of this name, loading it if need be. Who asks while it is loading shares it.</summary>
        public async Steps Get(string name, Func<Action<Texture?>, Steps> load, Action<Texture?> callback)
        {
            await Wait.Until(() => !_loading.Contains(name));
            var texture = GetTextureFromName(name);
            if (texture == null)
            {
                _loading.Add(name);
                try
                {
                    await load(result => texture = result);
                }
                finally
                {
                    _loading.Remove(name);
                }
                if (texture != null)
                    PushTexture(name, texture);
            }
            callback(texture);
        }
    }
}
