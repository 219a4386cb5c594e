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

    /// <summary>A whole number, sent as a number or as text; a fraction is cut off. 0 for all else.</summary>
    public static int AsInteger(this Json value) => (int)(value.Number ?? 0);

    public static float AsReal(this Json value) => (float)(value.Number ?? 0);

    /// <summary>The text of a text, number or flag; empty for lists, objects and missing values.</summary>
    public static string AsText(this Json value) => value.Text ?? "";

    /// <summary>True also for any text that isn't empty or "false", even for "0".</summary>
    public static bool AsFlag(this Json value) => value.Flag ?? value is { HasValue: true, Text: not (null or "") };

    private static int MinorVersion(string bundleVersion) =>
        bundleVersion.Split('.') is [_, var minor, ..] && int.TryParse(minor, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
