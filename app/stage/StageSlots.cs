namespace Corvelle;

/// <summary>
/// What stands in the places of one kind. Loading a line says what stays, comes and goes; only its launch lets the old ones go,
/// so that nothing leaves before the new is ready.
/// </summary>
internal sealed class StageSlots<T> where T : VantorComponent
{
    private readonly List<T> _dictToDestroy = [];
    private readonly OrderedDictionary<string, T> _dictTempExisting = [];
    private readonly OrderedDictionary<string, T> _dictTempCreated = [];
    private OrderedDictionary<string, T> _dict = [];

    /// <summary>In the order in which they are launched.</summary>
    public IReadOnlyList<T> All => _dict.Values;

    public T? Get(string key) => _dict.GetValueOrDefault(key);

    public void BeginLoad()
    {
        _dictTempExisting.Clear();
        _dictTempCreated.Clear();
    }

    /// <summary>Of two with one key the first counts.</summary>
    public void Keep(string key, T instance) => _dictTempExisting.TryAdd(key, instance);

    /// <inheritdoc cref="Keep"/>
    public void Add(string key, T instance)
    {
        if (!_dictTempCreated.TryAdd(key, instance))
            _dictToDestroy.Add(instance);
    }

    /// <param name="newFirst">Those that came are launched before those that stay.</param>
    public void EndLoad(bool newFirst = false)
    {
        var (before, loaded) = (_dict, newFirst ? _dictTempCreated.Concat(_dictTempExisting) : _dictTempExisting.Concat(_dictTempCreated));
        _dict = [];
        foreach (var (key, instance) in loaded)
            _dict.TryAdd(key, instance);
        _dictToDestroy.AddRange(before.Values.Concat(_dictTempExisting.Values).Concat(_dictTempCreated.Values).Except(_dict.Values));
    }

    /// <summary>Those that have no place any more, each of them once.</summary>
    public IEnumerable<T> TakeLeaving()
    {
        var leaving = _dictToDestroy.Where(Engine.Component.Alive).ToArray();
        _dictToDestroy.Clear();
        return leaving;
    }
}
