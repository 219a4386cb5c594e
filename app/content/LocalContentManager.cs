using Corvelle.Engine;

namespace Corvelle;

/// <summary>The two places where content lies on the device: downloaded files, and the copies that are built in.</summary>
internal static partial class LocalContentManager
{
    /// <summary>Suffix of files that are still being downloaded or aren't verified yet.</summary>
    public const string Unfinished = ".new";

    // A separate folder, so that it can be cleared without losing preferences and accounts.
    private const string Folder = "content";

    public static string GetLocalContentPath(string name) => DataFolder.Instance.PathOf($"{Folder}/{name}");

    public static string GetResourcesContentPath(string name) =>
        Path.GetExtension(name) is { Length: > 0 } extension ? name.Replace(extension, "") : name;

    /// <summary>Checks a name from a manifest: it must not be empty, absolute or lead to a parent folder.</summary>
    public static bool IsContentName(string name) =>
        !Path.IsPathRooted(name) && !name.Contains('\0') && name.Split('/', '\\').All(part => part is not ("" or "." or ".."));

    /// <summary>The downloaded folders at this path, in any letter case.</summary>
    public static IReadOnlyList<string> FindFolders(string path)
    {
        if (!IsContentName(path))
        {
            Log.Error($"\"{path}\" is no folder of contents.");
            return [];
        }
        IEnumerable<string> found = [DataFolder.Instance.PathOf(Folder)];
        foreach (string part in path.Split('/'))
        {
            found = found.Where(Directory.Exists).SelectMany(Directory.GetDirectories)
                .Where(folder => Path.GetFileName(folder).Equals(part, StringComparison.OrdinalIgnoreCase)).ToList();
        }
        return [.. found];
    }

    /// <summary>The names of all downloaded folders except for the one with the lists of contents.</summary>
    public static List<string> FindFoldersWithoutLists()
    {
        string folder = DataFolder.Instance.PathOf(Folder);
        return Directory.Exists(folder)
            ? [.. Directory.GetDirectories(folder).Select(Path.GetFileName).OfType<string>().Where(static name => name != VersionManager.Lists)]
            : [];
    }

    public static bool IsLocalContentExist(string name) => File.Exists(GetLocalContentPath(name));

    /// <returns>The texture; null if there is none or if it is damaged.</returns>
    public static async Coroutine<Texture?> LoadTexture(string name, bool fromLocal, bool fromResources)
    {
        var texture = fromLocal && IsLocalContentExist(name) ? await PVRLoad(GetLocalContentPath(name)) : null;
        return texture == null && fromResources ? await LoadBuiltInTexture(GetResourcesContentPath(name)) : texture;
    }

    public static async Coroutine<Texture?> LoadBuiltInTexture(string path)
    {
        var texture = Resources.Instance.FileOf(path, ResourceKind.Picture) is { } file ? Texture.Load(file) : null;
        await Wait.Until(() => texture is not { IsReady: false });
        return texture is { IsDamaged: false } ? texture : null;
    }

    public static async Coroutine<Texture?> PVRLoad(string filepath)
    {
        Texture? texture = null;
        bool isOver = false;
        PvrFile.Load(filepath, result => (texture, isOver) = (result, true), failure =>
        {
            Log.Warning($"WRONG FILE FORMAT ! for : {filepath}", failure.Message);
            isOver = true;
        });
        await Wait.Until(() => isOver);
        return texture;
    }

    public static string? LoadText(string name, bool fromLocal, bool fromResources)
    {
        string path = GetLocalContentPath(name);
        if (fromLocal && File.Exists(path))
        {
            try
            {
                return File.ReadAllText(path);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error($"Unable to read local file '{path}': {exception.Message}", exception.StackTrace);
            }
        }
        return fromResources ? Resources.Instance.Text(GetResourcesContentPath(name)) : null;
    }

    /// <returns>The file's content; an empty object if the file is missing or invalid.</returns>
    public static Json LoadConfig(string name, bool fromLocal, bool fromResources) =>
        Json.Parse(LoadText(name, fromLocal, fromResources), name) is { Kind: JsonKind.Object } config ? config : new Json();

    public static void WriteText(string name, string text) => AtomicFile.Write(GetLocalContentPath(name), text);

    /// <summary>Deletes incomplete files of downloads during which the program was ended.</summary>
    public static void DeleteUnfinished()
    {
        string folder = DataFolder.Instance.PathOf(Folder);
        if (!Directory.Exists(folder))
            return;
        foreach (string pattern in new[] { $"*{Unfinished}", $"*{Unfinished}.part" })
        {
            foreach (string file in Directory.GetFiles(folder, pattern, SearchOption.AllDirectories))
                DeleteDLedFile(Path.GetRelativePath(folder, file));
        }
    }

    public static void DeleteDLedFile(string name)
    {
        try
        {
            if (IsLocalContentExist(name))
                File.Delete(GetLocalContentPath(name));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception.Message, exception.StackTrace);
        }
    }

    /// <returns>The clip; null if there is none or if it is damaged.</returns>
    public static async Coroutine<SoundClip?> LoadAudioClip(string name, bool fromLocal, bool fromResources)
    {
        string? file = fromLocal && IsLocalContentExist(name) ? GetLocalContentPath(name)
            : fromResources ? Resources.Instance.FileOf(GetResourcesContentPath(name), ResourceKind.Sound)
            : null;
        var clip = file == null ? null : SoundClip.Load(file);
        await Wait.Until(() => clip is not { IsReady: false });
        return clip is { Length: > 0 } ? clip : null;
    }

    /// <summary>Bytes.</summary>
    public static long GetFreeSpace() => Device.Instance.FreeSpace;

    public static string HashFromString(string datas) => MD5.Md5Sum32(datas);

    /// <returns>The hash of a file's content; null if the file can't be read.</returns>
    public static async Coroutine<string?> HashFromFile(string filePath)
    {
        byte[]? digest = null;
        bool isOver = false;
        FileDigest.Md5(filePath, result => (digest, isOver) = (result, true));
        await Wait.Until(() => isOver);
        return digest == null ? null : ZBase32Encoder.Encode(digest);
    }
}
