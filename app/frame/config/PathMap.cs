using Corvelle.Engine;

namespace Corvelle;

/// <summary>Maps keys to file paths. The built-in map is used until the one of the content network has been loaded.</summary>
internal sealed class PathMap
{
    private readonly string _path;
    private Json _jsonNode;

    /// <param name="name">The file's name before "_prod" or "_test".</param>
    public PathMap(string name)
    {
        _path = $"files/config/{VantorComponent.GetConfigFilePath(name)}";
        _jsonNode = Json.Parse(Resources.Instance.Text(_path), _path);
    }

    /// <summary>True once the latest map is in use. This can be the built-in one.</summary>
    public bool IsFullyInitialized { get; private set; }

    /// <summary>Returns the entry of a key.</summary>
    public Json Find(string key) => _jsonNode[key];

    /// <summary>Returns the latest entry of a key for this version of the app or one of the five before it; otherwise the general entry.</summary>
    public Json FindForVersion(string key) => _jsonNode.GetValueOrDefaultForBuildVersion(key);

    public async Coroutine Update(Action completed)
    {
        if (await TextContentHandler.GetResource(_path) is { } text)
            Replace(Json.Parse(text, _path));
        IsFullyInitialized = true;
        completed();
    }

    private void Replace(Json map)
    {
        if (map.Kind == JsonKind.Object)
            _jsonNode = map;
        else
            Log.Warning("The path map of the content network isn't a JSON object; the previous map stays in use.", _path);
    }
}
