using System.Collections;
using System.Numerics;

namespace Corvelle.Engine;

/// <summary>One value of a clip over time: <c>Scale = { { 0.1f, 0.9f }, { 0.3f, 1 } }</c>. Without a key at 0 it begins at the current value.</summary>
public sealed class Track : IEnumerable
{
    private readonly List<(float Time, Vector2 Value, Ease Ease)> _keys = [];

    internal bool IsEmpty => _keys.Count == 0;

    /// <param name="time">Seconds, later than the key before.</param>
    /// <param name="ease">Easing from the previous key to this one.</param>
    public void Add(float time, Vector2 value, Ease ease = Ease.CubicOut) => _keys.Add((time, value, ease));

    /// <summary>The same for single numbers; a scale uses it for both width and height.</summary>
    public void Add(float time, float value, Ease ease = Ease.CubicOut) => Add(time, new Vector2(value), ease);

    IEnumerator IEnumerable.GetEnumerator() => _keys.GetEnumerator();

    internal Vector2 At(float time, Vector2 found)
    {
        float since = 0;
        var from = found;
        foreach (var key in _keys)
        {
            if (time < key.Time)
                return Vector2.Lerp(from, key.Value, key.Ease.At((time - since) / (key.Time - since)));
            (since, from) = (key.Time, key.Value);
        }
        return from;
    }
}
