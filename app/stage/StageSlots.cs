namespace Corvelle;

/// <summary>
/// The objects in the stage's slots of one kind, for example all figures. Loading a line determines which of them are kept, added and removed.
/// They are removed only when the line is launched, so that nothing disappears before the new objects are loaded.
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

    /// <summary>If two objects have the same key, the first one is used.</summary>
    public void Keep(string key, T instance) => _dictTempExisting.TryAdd(key, instance);

    /// <inheritdoc cref="Keep"/>
    public void Add(string key, T instance)
    {
        if (!_dictTempCreated.TryAdd(key, instance))
            _dictToDestroy.Add(instance);
    }

    /// <param name="newFirst">Whether new objects are launched before those that are kept.</param>
    public void EndLoad(bool newFirst = false)
    {
        var before = _dict;
        var loaded = newFirst ? _dictTempCreated.Concat(_dictTempExisting) : _dictTempExisting.Concat(_dictTempCreated);
        _dict = [];
        foreach (var (key, instance) in loaded)
            _dict.TryAdd(key, instance);
        _dictToDestroy.AddRange(before.Values.Concat(_dictTempExisting.Values).Concat(_dictTempCreated.Values).Except(_dict.Values));
    }

    /// <summary>Returns the objects that are no longer used. Each of them is returned only once.</summary>
    public IEnumerable<T> TakeLeaving()
    {
        var leaving = _dictToDestroy.Where(Engine.Component.Alive).ToArray();
        _dictToDestroy.Clear();
        return leaving;
    }
}
