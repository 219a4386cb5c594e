using System.Text;

namespace Corvelle.Engine;

/// <summary>
/// Writes a temporary file and renames it over the old one, so that the file always has either the complete old or the complete
/// new content. Only the current user may read the file, because an id in it can be enough to access an account.
/// </summary>
public static class AtomicFile
{
    /// <inheritdoc cref="Write(string, ReadOnlySpan{byte}, string)"/>
    public static bool Write(string path, string text, string? spare = null) => Write(path, Encoding.UTF8.GetBytes(text), spare);

    /// <param name="spare">Path for a copy of the previous version.</param>
    /// <returns>False when it couldn't be written; the log has the reason.</returns>
    public static bool Write(string path, ReadOnlySpan<byte> content, string? spare = null)
    {
        try
        {
            string fresh = path + ".new";
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Delete(fresh);
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            try
            {
                using (var stream = new FileStream(fresh, options))
                {
                    stream.Write(content);
                    stream.Flush(flushToDisk: true);    // otherwise a power failure may leave an empty file under the final name
                }
                if (spare != null && File.Exists(path))
                    File.Copy(path, spare, overwrite: true);
                File.Move(fresh, path, overwrite: true);
            }
            finally
            {
                File.Delete(fresh);              // remains only if writing has failed, as on a full disk
            }
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error(nameof(AtomicFile), $"{path} can't be written: {exception.Message}");
            return false;
        }
    }
}
