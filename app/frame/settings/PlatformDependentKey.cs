namespace Corvelle;

/// <summary>A key of a store or service, which is different on each platform.</summary>
internal sealed record PlatformDependentKey(string _androidKey = "", string _iosKey = "", string _macKey = "", string _winKey = "")
{
    /// <summary>The Android key is also used on computers, because the game server and all services treat this app as the Android one.</summary>
    public string Key => _androidKey;
}
