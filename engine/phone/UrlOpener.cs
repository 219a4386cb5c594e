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

    /// <summary>The system hasn't said yet whether anything here follows the link that was opened last.</summary>
    public bool IsLooking { get; private set; }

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

    private void LaunchBySystem(string address)
    {
        string scheme = address.Split(':')[0];
        void Report(string? obstacle)
        {
            if (obstacle == null)
                return;
            PlatformLog.Warning(nameof(UrlOpener), obstacle);
            TellFailed(address);
        }
        IsLooking = true;
        MainThread.Run(() => IsKnown(scheme), isKnown =>
        {
            IsLooking = false;
            if (isKnown)
                MainThread.Run(() => Start(address, scheme), Report);
            else
                Report($"No program on this system opens {scheme} links.");
        });
    }

    /// <summary>Where none follows it, a browser would be shown a scheme that it doesn't know either.</summary>
    private static async Task<bool> IsKnown(string scheme) => scheme is "http" or "https" or "mailto" or "file" || await SchemeHandler.Find(scheme) != "";

    /// <summary>Says why when it fails. Without a desktop it ends only with the program that was opened.</summary>
    private static async Task<string?> Start(string address, string scheme)
    {
        try
        {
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
