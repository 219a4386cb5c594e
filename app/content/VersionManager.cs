using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps the lists of what the content network has.</summary>
internal sealed class VersionManager
{
    public static VersionManager Instance => Services.Get<VersionManager>();

    /// <summary>Content can be asked for.</summary>
    public bool IsFullyInitialized { get; private set; }

    /// <param name="cdnHash">Names the newest list. None: there is no content network, and what is built in serves.</param>
    public void Init(string? cdnHash)
    {
        if (cdnHash != null)
            LogManager.Instance.Log(nameof(VersionManager), LogLevel.WARNING, "The content network isn't asked; what is built in serves.", cdnHash);
        IsFullyInitialized = true;
    }
}
