using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's saves, and which of them is played.</summary>
internal sealed class SavesManager
{
    /// <summary>Another save is played now.</summary>
    public event Callback? onSwitchActiveProfile;

    public static SavesManager Instance => Services.Get<SavesManager>();

    /// <summary>The reader's id; none while the device has none.</summary>
    public string? _currentSaveId { get; private set; }

    internal void TellActiveProfileSwitched() => onSwitchActiveProfile?.Invoke();
}
