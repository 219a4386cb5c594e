using System.Text;

namespace Corvelle.Engine;

/// <summary>
/// Writes a file beside the old one and renames it over it: whoever reads finds the old or the new one, never half of one.
/// Only the user may read it: an id in it can be enough to read as its owner.
/// </summary>
public static class AtomicFile
{
    /// <inheritdoc cref="Write(string, ReadOnlySpan{byte}, string)"/>
    public static bool Write(string path, string text, string? spare = null) => Write(path, Encoding.UTF8.GetBytes(text), spare);

    /// <param name="spare">Where the old file stays.</param>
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
                    stream.Flush(flushToDisk: true);    // else a power cut may keep the new name and lose the content
                }
                if (spare != null && File.Exists(path))
                    File.Copy(path, spare, overwrite: true);
                File.Move(fresh, path, overwrite: true);
            }
            finally
            {
                File.Delete(fresh);              // what is left of it on a full disk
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
