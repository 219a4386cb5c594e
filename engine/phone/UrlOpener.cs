using System.ComponentModel;
using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Opens addresses with the programs that the system has for them: web pages, mail, and links of the program's own scheme.</summary>
public sealed class UrlOpener
{
    public UrlOpener() => Launch = LaunchBySystem;

    /// <summary>The system has no program to open this address. Raised shortly after the attempt.</summary>
    public event Action<string>? Failed;

    public static UrlOpener Instance => Services.Get<UrlOpener>();

    /// <summary>A scheme that may be opened besides http, https and mailto.</summary>
    public string? OwnScheme { get; set; }

    /// <summary>True while it isn't known yet whether a program can open the last link.</summary>
    public bool IsLooking { get; private set; }

    /// <summary>Opens an address. The headless host only logs it.</summary>
    public Action<string> Launch { get; set; }

    /// <returns>False when this is no address that may be opened.</returns>
    public bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || !IsAllowed(uri.Scheme))
        {
            PlatformLog.Warning(nameof(UrlOpener), $"\"{address}\" is not opened: only http, https, mailto and own links are.");
            return false;
        }
        // Unchanged if possible, because a Uri would add a slash to "own://goto?x=1".
        Launch(Uri.IsWellFormedUriString(address, UriKind.Absolute) ? address : uri.AbsoluteUri);
        return true;
    }

    /// <summary>Opens the program's data folder. For safety, other folders can't be opened.</summary>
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

    /// <summary>Whether a program can open links of this scheme. Otherwise the system would start a browser, which can't open them either.</summary>
    private static async Task<bool> IsKnown(string scheme) => scheme is "http" or "https" or "mailto" or "file" || await SchemeHandler.Find(scheme) != "";

    /// <summary>Returns the reason if it fails, otherwise null. Without a desktop it returns only when the opened program has ended.</summary>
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
