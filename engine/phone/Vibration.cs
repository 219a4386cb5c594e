namespace Corvelle.Engine;

/// <summary>The vibration of a phone. A desktop can't vibrate, so subscribers may show it instead.</summary>
public sealed class Vibration
{
    public event Action? Felt;

    public static Vibration Instance => Services.Get<Vibration>();

    public void Vibrate() => Felt?.Invoke();
}
