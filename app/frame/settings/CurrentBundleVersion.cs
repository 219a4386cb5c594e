using Corvelle.Engine;

namespace Corvelle;

internal static class CurrentBundleVersion
{
    public static string version => Device.Instance.AppVersion;

    public static string shortVersion => version;
}
