using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Where pictures are, by key.</summary>
internal sealed class AssetsFilesService : IStartable
{
    private readonly PathMap _map = new("corvelle_assets_filepaths");

    /// <summary>Once, when the newest map is in use.</summary>
    public event Callback? onFullyInitialized;

    public static AssetsFilesService Instance => Services.Get<AssetsFilesService>();

    public bool IsFullyInitialized => _map.IsFullyInitialized;

    public void Start() => VantorRoutineHost.Start(_map.Update(() => onFullyInitialized?.Invoke()));

    /// <param name="args">Fill the gaps "{0}", "{1}" … of the path.</param>
    /// <returns>None for an unknown key, and for a path with gaps that can't be filled.</returns>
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
