namespace Corvelle.Engine;

/// <summary>A desktop can't vibrate. Whoever can show it instead listens.</summary>
public sealed class Vibration
{
    public event Action? Felt;

    public static Vibration Instance => Services.Get<Vibration>();

    public void Vibrate() => Felt?.Invoke();
}
