using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Server;

/// <summary>
/// The key that app and server share. It comes from an environment variable, otherwise
/// from a file in the data folder, which the first of them to start creates.
/// </summary>
internal static class SigningKey
{
    public const string Variable = "CORVELLE_KEY";
    public const string FileName = "signing.key";

    private const int Length = 30;
    private const string Symbols = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

    // App and server may load the key at the same time, and File.Move doesn't reliably notice a target that has just been created.
    private static readonly Lock _gate = new();

    public static string Load(string dataFolder, Action<string>? onFault)
    {
        if (Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } given)
        {
            if (IsSound(given))
                return given;
            onFault?.Invoke($"{Variable} must be {Length} printable ASCII characters. The key in the data folder is used instead.");
        }
        var path = Path.Combine(dataFolder, FileName);
        lock (_gate)
        {
            if (!File.Exists(path))
                Make(dataFolder, path);
            else if (!IsSound(Read(path)))
            {
                var aside = $"{path}.damaged";
                File.Move(path, aside, overwrite: true);
                onFault?.Invoke($"{path} doesn't hold {Length} printable ASCII characters. It is kept as {aside}, and a new key is made.");
                Make(dataFolder, path);
            }
            return Read(path);
        }
    }

    private static string Read(string path) => File.ReadAllText(path).Trim();

    private static bool IsSound(string key) => key.Length == Length && key.All(symbol => symbol is >= ' ' and <= '~');

    /// <summary>Writes the key to a temporary file and renames that, so that nobody reads an incomplete key. An existing key is kept.</summary>
    private static void Make(string dataFolder, string path)
    {
        Directory.CreateDirectory(dataFolder);
        var draft = $"{path}.{Guid.NewGuid():N}";
        var onlyForTheUser = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            onlyForTheUser.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var file = new FileStream(draft, onlyForTheUser))
            {
                file.Write(Encoding.ASCII.GetBytes(RandomNumberGenerator.GetString(Symbols, Length)));
                file.Flush(flushToDisk: true);   // otherwise the file could be empty after a power cut
            }
            File.Move(draft, path, overwrite: false);
        }
        catch (IOException) when (File.Exists(path))
        {
            // Another process has created the key meanwhile.
        }
        finally
        {
            File.Delete(draft);
        }
    }
}
