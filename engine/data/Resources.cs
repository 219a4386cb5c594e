namespace Corvelle.Engine;

public enum ResourceKind { Text, Picture, Sound, Font, Other }

/// <summary>
/// The files and objects that are built into the program. Files are found by their path without extension, in any letter case,
/// in the first folder that has them; one path may hold a file of each kind. Records are objects that code registers under a path.
/// </summary>
public sealed class Resources
{
    private readonly Dictionary<(Type, string), Func<object>> _makers = [];
    private readonly Dictionary<(Type, string), object> _records = [];
    private Task<ILookup<string, string>>[] _folders = [];

    public static Resources Instance => Services.Get<Resources>();

    /// <summary>Adds a folder, which is searched after those added before. It is indexed on another thread; the first lookup waits for that.</summary>
    public void AddFolder(string folder) => _folders = [.. _folders, Task.Run(() => Index(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder))))];

    /// <summary>The full name of the file of this kind at this path, or null.</summary>
    public string? FileOf(string path, ResourceKind kind) =>
        _folders.Select(folder => folder.Result[path].FirstOrDefault(file => KindOf(file) == kind)).FirstOrDefault(file => file != null);

    /// <summary>All paths that start with this text and have a file of this kind, in alphabetical order.</summary>
    public IEnumerable<string> PathsFrom(string start, ResourceKind kind) => _folders
        .SelectMany(static folder => folder.Result)
        .Where(files => files.Key.StartsWith(start, StringComparison.OrdinalIgnoreCase) && files.Any(file => KindOf(file) == kind))
        .Select(static files => files.Key).Distinct(StringComparer.OrdinalIgnoreCase).Order(StringComparer.Ordinal);

    /// <summary>Null when there is no such text.</summary>
    public string? Text(string path) => Read(path, ResourceKind.Text, File.ReadAllText);

    public byte[]? Bytes(string path, ResourceKind kind) => Read(path, kind, File.ReadAllBytes);

    public Stream? Open(string path, ResourceKind kind) => Read(path, kind, File.OpenRead);

    /// <summary>Registers a function that creates the record at a path. It is called at the first use of the record.</summary>
    public void Register<T>(string path, Func<T> make) where T : class => _makers[Key<T>(path)] = make;

    /// <summary>The record at this path: the same object each time, until it is dropped. Null when there is none of this type.</summary>
    public T? Record<T>(string path) where T : class
    {
        var key = Key<T>(path);
        if (!_records.TryGetValue(key, out object? record) && _makers.TryGetValue(key, out var make))
            _records[key] = record = make();
        return (T?)record;
    }

    /// <summary>Removes the record that was created, so that the next use creates a new one.</summary>
    public void Drop<T>(string path) where T : class => _records.Remove(Key<T>(path));

    private static (Type, string) Key<T>(string path) => (typeof(T), path.ToUpperInvariant());

    private static ILookup<string, string> Index(string folder)
    {
        string[] files = [];
        try
        {
            files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error(nameof(Resources), $"The folder {folder} can't be read: {exception.Message}");
        }
        Array.Sort(files, StringComparer.Ordinal);
        return files.ToLookup(
            file => Path.ChangeExtension(file[(folder.Length + 1)..], null).Replace('\\', '/'), StringComparer.OrdinalIgnoreCase);
    }

    private static ResourceKind KindOf(string file) => Path.GetExtension(file).ToLowerInvariant() switch
    {
        ".txt" or ".json" or ".csv" => ResourceKind.Text,
        ".png" or ".jpg" or ".jpeg" or ".webp" or ".svg" => ResourceKind.Picture,
        ".wav" or ".mp3" or ".ogg" => ResourceKind.Sound,
        ".ttf" or ".otf" => ResourceKind.Font,
        _ => ResourceKind.Other,
    };

    private T? Read<T>(string path, ResourceKind kind, Func<string, T> read) where T : class
    {
        if (FileOf(path, kind) is not { } file)
            return null;
        try
        {
            return read(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error(nameof(Resources), $"{file} can't be read: {exception.Message}");
            return null;
        }
    }
}
