using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal static partial class ExtensionMethods
{
    private const int OlderVersions = 5;

    /// <summary>
    /// A member in the form made for this version of the app: version 1.3 takes "1.3|key" before "1.2|key", "1.1|key" and "key".
    /// Forms older than five versions no longer count.
    /// </summary>
    public static Json GetValueOrDefaultForBuildVersion(this Json jsonRoot, string key, Json? defaultValue = null)
    {
        int minor = MinorVersion(ConfigSettings.Settings.bundleVersion);
        for (int version = minor; version >= Math.Max(1, minor - OlderVersions); version--)
        {
            if (jsonRoot[$"1.{version}|{key}"] is { HasValue: true } found)
                return found;
        }
        return jsonRoot[key] is { HasValue: true } plain ? plain : defaultValue ?? Json.None;
    }

    private static int MinorVersion(string bundleVersion) =>
        bundleVersion.Split('.') is [_, var minor, ..] && int.TryParse(minor, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
