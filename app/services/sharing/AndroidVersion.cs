namespace Corvelle;

/// <summary>The API level of Android.</summary>
internal static class AndroidVersion
{
    /// <summary>Always 0, as this isn't Android.</summary>
    public static int GetSDKLevel() => 0;
}
