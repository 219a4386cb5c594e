using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture of the library: loaded when it is first wanted, then kept until it is let go.</summary>
/// <param name="fallback">Where to look when there is no picture at the path; asked once, then it is the path.</param>
internal sealed class Artwork(string? path, Func<string?>? fallback = null)
{
    private string? _path = path;
    private Func<string?>? _fallback = fallback;
    private Sprite? _sprite;

    public bool IsLoaded => _sprite != null;

    /// <summary>Hands over the picture of a path; none when there is none. An app with one game looks there first.</summary>
    public static void Load(string? path, Action<Sprite?> callback)
    {
        if (string.IsNullOrEmpty(path))
            callback(null);
        else
            VantorRoutineHost.Start(Find(path, callback));
    }

    /// <param name="name">Of a pack, in the shop's own folder.</param>
    public static void LoadFromShop(string name, Action<Sprite?> callback) => Load(AssetsFilesService.Instance.GetAssetFilePathFormat("shop_folder") + name, callback);

    public void Get(Action<Sprite?> callback)
    {
        if (_sprite != null)
        {
            callback(_sprite);
            return;
        }
        Load(_path, sprite =>
        {
            _sprite = sprite;
            if (sprite == null && _fallback != null && !string.IsNullOrEmpty(_path))
            {
                _path = _fallback();
                _fallback = null;
                Get(callback);
            }
            else
                callback(sprite);
        });
    }

    public void Unload() => _sprite = null;

    private static async Coroutine Find(string path, Action<Sprite?> callback) =>
        callback(await TextureContentHandler.GetResource(path, ConfigSettings.Settings.appName));
}
