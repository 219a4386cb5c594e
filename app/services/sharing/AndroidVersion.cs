namespace Corvelle;

/// <summary>The system's level where the app runs on a phone.</summary>
internal static class AndroidVersion
{
    /// <summary>0: this is none.</summary>
    public static int GetSDKLevel() => 0;
}
