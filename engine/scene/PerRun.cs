namespace Corvelle.Engine;

/// <summary>Holds the value of a static field and resets it when the host closes, so that tests don't influence each other.</summary>
/// <param name="first">Creates the initial value.</param>
public sealed class PerRun<T>(Func<T> first)
{
    public T Value
    {
        get => Kept.TryGetValue(this, out var value) ? value : Value = first();
        set => Kept[this] = value;
    }

    private static Dictionary<PerRun<T>, T> Kept => Services.Get<Dictionary<PerRun<T>, T>>();
}
