using System.ComponentModel;
using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Hands addresses to whatever the system opens them with: web pages, mail, and links of the program's own scheme.</summary>
public sealed class UrlOpener
{
    public UrlOpener() => Launch = LaunchBySystem;

    /// <summary>The system has nothing that opens this address. It says so within a moment, or not at all.</summary>
    public event Action<string>? Failed;

    public static UrlOpener Instance => Services.Get<UrlOpener>();

    /// <summary>A scheme that may be opened besides http, https and mailto.</summary>
    public string? OwnScheme { get; set; }

    /// <summary>Does the opening. Without a window it only takes note.</summary>
    public Action<string> Launch { get; set; }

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

    /// <summary>Shows the folder with what the program has written. No other one can be asked for.</summary>
    public void OpenOwnFolder() => Launch(new Uri(DataFolder.Instance.Root).AbsoluteUri);

    public void TellFailed(string address) => Failed?.Invoke(address);

    private void LaunchBySystem(string address) => MainThread.Run(() => FindObstacle(address), obstacle =>
    {
        if (obstacle == null)
            return;
        PlatformLog.Warning(nameof(UrlOpener), obstacle);
        TellFailed(address);
    });

    /// <summary>Opens an address; says why when that fails.</summary>
    private static async Task<string?> FindObstacle(string address)
    {
        string scheme = address.Split(':')[0];
        try
        {
            // Else a browser would be shown a scheme that it doesn't know either.
            if (scheme is not ("http" or "https" or "mailto" or "file") && await SchemeHandler.Find(scheme) == "")
                return $"No program here follows {scheme} links.";
            using var opener = Process.Start("xdg-open", [address]);
            await opener.WaitForExitAsync();
            return opener.ExitCode == 0 ? null : $"The system found nothing to open {scheme} links with.";
        }
        catch (Win32Exception)
        {
            return "Links can't be opened: xdg-open is missing (Debian package xdg-utils).";
        }
    }

    private bool IsAllowed(string scheme) =>
        scheme == Uri.UriSchemeHttp || scheme == Uri.UriSchemeHttps || scheme == Uri.UriSchemeMailto
        || scheme.Equals(OwnScheme, StringComparison.OrdinalIgnoreCase);
}
