/*
 * Holds boxed values in one dictionary and mirrors them to a JSON file. Start loads them; setters
 * go through Keep, which marks the store as changed and starts a delay. Step, called each frame,
 * checks that delay and hands Write to another thread. The gate guards changes and copying, while
 * a second lock lets one write run at a time.
 */
namespace Corvelle.Engine;

/// <summary>Values that persist between runs: integers, texts and floats by key. Changes are saved automatically within a second.</summary>
public sealed class PreferenceStore : IStartable, IDisposable
{
    private const double SaveDelay = 0.5;        // s
    private const double RetryDelay = 10;

    private readonly JsonFile _file = new(DataFolder.Instance.PathOf("preferences.json"));
    private readonly Dictionary<string, object> _values = [];
    private readonly Lock _gate = new();
    private readonly Lock _writing = new();
    private bool _changed;
    private double _since, _delay;

    public static PreferenceStore Instance => Services.Get<PreferenceStore>();

    public void Start()
    {
        // Fills the dictionary directly, not through Keep, so loading doesn't count as a change
        // and cause a save.
        var saved = _file.Read();
        foreach (var (key, value) in saved["integers"].Members)
            _values[key] = value.Int ?? 0;
        foreach (var (key, value) in saved["floats"].Members)
            _values[key] = (float)(value.Number ?? 0);
        foreach (var (key, value) in saved["texts"].Members)
            _values[key] = value.Text ?? "";
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>
    /// The stored type must match, without conversion: after Set("a", 1), GetFloat("a") returns the
    /// fallback.
    /// </summary>
    public int GetInt(string key, int otherwise = 0) => _values.GetValueOrDefault(key) is int value ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) => _values.GetValueOrDefault(key) is float value ? value : otherwise;

    public string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key) as string ?? otherwise;

    public void Set(string key, int value) => Keep(key, value);

    public void Set(string key, float value) => Keep(key, value);

    /// <summary>Null deletes the entry; the empty text is a value.</summary>
    public void Set(string key, string? value) => Keep(key, value);

    public void Delete(string key) => Keep(key, null);

    public void Clear()
    {
        // Dictionary allows removal during enumeration; adding a key here would throw.
        foreach (string key in _values.Keys)
            Delete(key);
    }

    /// <summary>Saves at once, on another thread.</summary>
    public void Save() => Task.Run(Write);

    /// <summary>Returns when everything is on the disk.</summary>
    public void Dispose() => Write();

    /// <summary>Called once a frame: saves changes after a short delay, and tries again later if that fails.</summary>
    internal void Step()
    {
        lock (_gate)
        {
            // The retry delay is set before the save, so a failed write is repeated after 10 s,
            // not in the next frame.
            if (!_changed || Clock.Seconds - _since < _delay)
                return;
            (_since, _delay) = (Clock.Seconds, RetryDelay);
        }
        Save();
    }

    private void Keep(string key, object? value)
    {
        lock (_gate)
        {
            // Boxed values are equal only if their types match, so 1 replaced by 1f is a change.
            // Deleting a missing key compares null with null and stops here.
            if (Equals(_values.GetValueOrDefault(key), value))
                return;
            if (value == null)
                _values.Remove(key);
            else
                _values[key] = value;
            // Only the first change starts the delay; changes at 0.1 s and 0.4 s are both saved at
            // about 0.5 s.
            if (!_changed)
                (_since, _delay) = (Clock.Seconds, SaveDelay);
            _changed = true;
        }
    }

    private void Write()
    {
        // Held during the file access, so an older copy can't overwrite a newer one.
        lock (_writing)
        {
            Json copy;
            lock (_gate)
            {
                if (!_changed)
                    return;
                // Cleared along with copying, so a change made during the slow write marks the
                // store again.
                _changed = false;
                copy = Copy();
            }
            if (_file.Write(copy))
                return;
            lock (_gate)
                _changed = true;
        }
    }

    private Json Copy()
    {
        Json integers = new(), floats = new(), texts = new();
        foreach (var (key, value) in _values)
        {
            if (value is int integer)
                integers[key] = integer;
            else if (value is float number)
                floats[key] = float.IsFinite(number) ? number : 0;
            else
                texts[key] = (string)value;
        }
        return new() { ["integers"] = integers, ["floats"] = floats, ["texts"] = texts };
    }
}
