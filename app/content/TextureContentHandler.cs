using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture of the content network.</summary>
internal sealed class TextureContentHandler(string name, string? hash) : ContentHandler(name, hash)
{
    // Pictures are named after the compression that they were first made for.
    private const string Suffix = "-etc";

    private static readonly Vector2 _middle = new(0.5f);

    /// <returns>The sprite with this path (without extension); null if there is none that can be drawn.</returns>
    public static async Coroutine<Sprite?> GetResource(string path, string? gameName = null, string? universName = null, bool doFallback = true)
    {
        var sprite = await Find(path, gameName, universName, doFallback);
        if (sprite == null)
            Log.Error("Asset can't be found :", $"{path} ({gameName}, {universName})");
        return sprite;
    }

    /// <summary>Like <see cref="GetResource"/>, but without logging an error if there is no picture: for callers that then try something else.</summary>
    public static async Coroutine<Sprite?> Find(string path, string? gameName, string? universName, bool doFallback = true)
    {
        await Wait.Until(() => VersionManager.Instance.IsFullInitialized);
        var owners = ContentOwners.Of(gameName, universName);
        string name = path + Suffix;
        var candidates = new List<string> { $"common/assets/{name}", name, $"{owners.Game}/assets/{name}" };
        if (!ConfigSettings.Settings.aioBuild)
            candidates.Insert(1, $"standalones/assets/{name}");
        if (owners.HasBook)
            candidates.Add($"{owners.Universe}/assets/{name}");
        return await Find<TextureContentHandler, Sprite>(
            candidates, static handler => handler.GetSprite(), () => GetBuiltInSprite(path), doFallback, recheck: false);
    }

    public override ContentManager.ContentType GetContentType() => ContentManager.ContentType.Texture;

    public async Coroutine<Texture?> GetTexture()
    {
        await GetReady();
        return await TexturePoolManager.Instance.Get(GetName(), () => LocalContentManager.LoadTexture(GetName(), !FromResources, FromResources));
    }

    /// <param name="rect">A part of the texture, in pixels from its lower left corner. The default is the whole texture.</param>
    /// <param name="pivot">As fractions of the size; null: the middle.</param>
    public async Coroutine<Sprite?> GetSprite(PixelRect rect = default, Vector2? pivot = null) =>
        await GetTexture() is { } texture ? new Sprite(texture, rect == default ? null : rect) { Pivot = pivot ?? _middle } : null;

    private static async Coroutine<Sprite?> GetBuiltInSprite(string path)
    {
        if (Resources.Instance.Record<Template>(path)?.Make() is { } made)
        {
            var shown = made.Get<StageSprite>() ?? made.Children.FirstOrDefault(child => child.Name == "img")?.Get<StageSprite>();
            return shown?.Sprite;
        }
        var texture = await TexturePoolManager.Instance.Get($"built in: {path}", () => LocalContentManager.LoadBuiltInTexture(path));
        return texture == null ? null : new Sprite(texture);
    }

    /// <summary>A cache of the textures that were loaded last. One that is removed stays in memory for as long as a sprite uses it.</summary>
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

        public void Clear() => Array.Clear(_pool);

        /// <returns>The texture with this name, which is loaded if it isn't in the cache. Calls during the loading get the same texture.</returns>
        public async Coroutine<Texture?> Get(string name, Func<Coroutine<Texture?>> load)
        {
            await Wait.Until(() => !_loading.Contains(name));
            var texture = GetTextureFromName(name);
            if (texture == null)
            {
                _loading.Add(name);
                try
                {
                    texture = await load();
                }
                finally
                {
                    _loading.Remove(name);
                }
                if (texture != null)
                    PushTexture(name, texture);
            }
            return texture;
        }
    }
}
