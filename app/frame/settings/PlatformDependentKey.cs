namespace Corvelle;

/// <summary>A key that each platform's store or service gave its own.</summary>
internal sealed record PlatformDependentKey(string _androidKey = "", string _iosKey = "", string _macKey = "", string _winKey = "")
{
    /// <summary>Here too: the game server and all services know this app as the Android one.</summary>
    public string Key => _androidKey;
}
