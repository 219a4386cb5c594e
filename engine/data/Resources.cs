namespace Corvelle.Engine;

public enum ResourceKind { Text, Picture, Sound, Font, Other }

/// <summary>
/// What is built into the program. Files are found by their path without extension, in any letter case, in the first folder
/// that has them; one path may hold a file of each kind. Records are objects that code registers under a path.
/// </summary>
public sealed class Resources
{
    private readonly Dictionary<(Type, string), Func<object>> _makers = [];
    private readonly Dictionary<(Type, string), object> _records = [];
    private Task<ILookup<string, string>>[] _folders = [];

    public static Resources Instance => Services.Get<Resources>();

    /// <summary>Adds a folder, to be searched after those before it. It is indexed on another thread; the first question waits for that.</summary>
    public void AddFolder(string folder) => _folders = [.. _folders, Task.Run(() => Index(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder))))];

    /// <summary>The file of this kind at this path, for those who decode it; null when there is none.</summary>
    public string? FileOf(string path, ResourceKind kind) =>
        _folders.Select(folder => folder.Result[path].FirstOrDefault(file => KindOf(file) == kind)).FirstOrDefault(file => file != null);

    /// <summary>All paths that begin so and have a file of this kind, in order.</summary>
    public IEnumerable<string> PathsFrom(string start, ResourceKind kind) => _folders
        .SelectMany(static folder => folder.Result)
        .Where(files => files.Key.StartsWith(start, StringComparison.OrdinalIgnoreCase) && files.Any(file => KindOf(file) == kind))
        .Select(static files => files.Key).Distinct(StringComparer.OrdinalIgnoreCase).Order(StringComparer.Ordinal);

    /// <summary>Null when there is no such text.</summary>
    public string? Text(string path) => Read(path, ResourceKind.Text, File.ReadAllText);

    public byte[]? Bytes(string path, ResourceKind kind) => Read(path, kind, File.ReadAllBytes);

    public Stream? Open(string path, ResourceKind kind) => Read(path, kind, File.OpenRead);

    /// <summary>Tells how to make the record at a path. It is made at its first use.</summary>
    public void Register<T>(string path, Func<T> make) where T : class => _makers[Key<T>(path)] = make;

    /// <summary>The record at this path: the same object each time, until it is dropped. Null when there is none of this type.</summary>
    public T? Record<T>(string path) where T : class
    {
        var key = Key<T>(path);
        if (!_records.TryGetValue(key, out object? record) && _makers.TryGetValue(key, out var make))
            _records[key] = record = make();
        return (T?)record;
    }

    /// <summary>Forgets the record that was made, so that its next use makes a new one.</summary>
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
