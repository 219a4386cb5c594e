namespace Corvelle.Engine;

/// <summary>A value of a static field that is kept for one run of the program: when the host has closed, it begins anew.</summary>
/// <param name="first">What it is until it is set.</param>
public sealed class PerRun<T>(Func<T> first)
{
    public T Value
    {
        get => Kept.TryGetValue(this, out var value) ? value : Value = first();
        set => Kept[this] = value;
    }

    private static Dictionary<PerRun<T>, T> Kept => Services.Get<Dictionary<PerRun<T>, T>>();
}
