using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture of the library. It is loaded on first use, and kept until it is unloaded.</summary>
/// <param name="fallback">Gives another path if there is no picture at the first one. Called once; its path is used from then on.</param>
internal sealed class Artwork(string? path, Func<string?>? fallback = null)
{
    private string? _path = path;
    private Func<string?>? _fallback = fallback;
    private Sprite? _sprite;

    public bool IsLoaded => _sprite != null;

    /// <summary>Calls back with the picture, or null if there is none. It is searched in the app's contents, not in those of the current game.</summary>
    public static void Load(string? path, Action<Sprite?> callback)
    {
        if (string.IsNullOrEmpty(path))
            callback(null);
        else
            VantorRoutineHost.Start(Find(path, callback));
    }

    /// <param name="name">Name of a picture in the shop's folder.</param>
    public static void LoadFromShop(string name, Action<Sprite?> callback) =>
        Load(AssetsFilesService.Instance.GetAssetFilePathFormat("shop_folder") + name, callback);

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
