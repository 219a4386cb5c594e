using Corvelle.Engine;

namespace Corvelle;

/// <summary>Says where files are, by key. The built-in map serves until the content network's own has come.</summary>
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

    /// <summary>The newest map is in use, or there is none newer.</summary>
    public bool IsFullyInitialized { get; private set; }

    /// <summary>Looks a key up as it stands.</summary>
    public Json Find(string key) => _jsonNode[key];

    /// <summary>Looks a key up for this version of the app.</summary>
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
