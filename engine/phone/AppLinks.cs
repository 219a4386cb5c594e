namespace Corvelle.Engine;

/// <summary>Addresses that the system has opened with this program.</summary>
public sealed class AppLinks
{
    public static AppLinks Instance => Services.Get<AppLinks>();

    /// <summary>A link was opened while the program ran.</summary>
    public event Action<string>? Activated;

    /// <summary>The link with which the program was started; empty if there was none.</summary>
    public string LaunchAddress { get; set; } = "";

    public void Activate(string address) => Activated?.Invoke(address);
}
