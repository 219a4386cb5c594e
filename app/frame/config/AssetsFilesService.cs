using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Finds the file paths of pictures by key.</summary>
internal sealed class AssetsFilesService : IStartable
{
    private readonly PathMap _map = new("corvelle_assets_filepaths");

    /// <summary>Raised once, when the latest path map is in use.</summary>
    public event Callback? onFullyInitialized;

    public static AssetsFilesService Instance => Services.Get<AssetsFilesService>();

    public bool IsFullyInitialized => _map.IsFullyInitialized;

    public void Start() => VantorRoutineHost.Start(_map.Update(() => onFullyInitialized?.Invoke()));

    /// <param name="args">Values for the placeholders "{0}", "{1}" … in the path.</param>
    /// <returns>Null if the key is unknown, or if a placeholder of its path has no value.</returns>
    public string? GetAssetFilePathFormat(string key, params object[] args)
    {
        string? path = _map.FindForVersion(key).Text;
        try
        {
            return path == null || args.Length == 0 ? path : string.Format(CultureInfo.InvariantCulture, path, args);
        }
        catch (FormatException)
        {
            Log.Error($"The path of \"{key}\" contains a placeholder that has no value.", path);
            return null;
        }
    }
}
