using System.ComponentModel;
using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Hands addresses to whatever the system opens them with: web pages, mail, and links of the program's own scheme.</summary>
public sealed class UrlOpener
{
    public static UrlOpener Instance => Services.Get<UrlOpener>();

    /// <summary>A scheme that may be opened besides http, https and mailto.</summary>
    public string? OwnScheme { get; set; }

    /// <summary>Does the opening. Without a window it only takes note.</summary>
    public Action<string> Launch { get; set; } = LaunchBySystem;

    /// <returns>False when this is no address that may be opened.</returns>
    public bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !IsAllowed(uri.Scheme))
        {
            PlatformLog.Warning(nameof(UrlOpener), $"\"{address}\" is not opened: only http, https, mailto and own links are.");
            return false;
        }
        // As it came if it can: an address loses nothing then, while a Uri puts a slash into "own://goto?x=1".
        Launch(Uri.IsWellFormedUriString(address, UriKind.Absolute) ? address : uri.AbsoluteUri);
        return true;
    }

    private static void LaunchBySystem(string address) => Task.Run(async () =>
    {
        try
        {
            using var opener = Process.Start("xdg-open", [address]);
            await opener.WaitForExitAsync();
            if (opener.ExitCode != 0)
                PlatformLog.Warning(nameof(UrlOpener), $"The system found nothing to open {address.Split(':')[0]} links with.");
        }
        catch (Win32Exception)
        {
            PlatformLog.Warning(nameof(UrlOpener), "Links can't be opened: xdg-open is missing (Debian package xdg-utils).");
        }
    });

    private bool IsAllowed(string scheme) =>
        scheme == Uri.UriSchemeHttp || scheme == Uri.UriSchemeHttps || scheme == Uri.UriSchemeMailto
        || scheme.Equals(OwnScheme, StringComparison.OrdinalIgnoreCase);
}
