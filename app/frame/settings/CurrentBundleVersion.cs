namespace Corvelle;

internal static class CurrentBundleVersion
{
    public const string version = "1.3.292";
    public const string shortVersion = "1.3.292";
}
