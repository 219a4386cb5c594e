namespace Corvelle.Engine;

/// <summary>Addresses that the system has opened with this program.</summary>
public sealed class AppLinks
{
    public static AppLinks Instance => Services.Get<AppLinks>();

    /// <summary>One came while the program ran.</summary>
    public event Action<string>? Activated;

    /// <summary>What the program was started with; empty when it was nothing.</summary>
    public string LaunchAddress { get; set; } = "";

    public void Activate(string address) => Activated?.Invoke(address);
}
