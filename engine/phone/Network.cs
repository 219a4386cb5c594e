using System.Net.NetworkInformation;

namespace Corvelle.Engine;

public sealed class Network
{
    private const double Trust = 1; // seconds to keep an answer, because routines ask every frame and the system is slow

    private double _askedAt = double.NegativeInfinity;
    private bool _isUp;
    private (string Address, Uri? Uri) _last = ("", null);

    public static Network Instance => Services.Get<Network>();

    /// <summary>Nothing can be reached, as in flight mode.</summary>
    public bool IsOff { get; set; }

    /// <summary>Whether a request to this server could succeed. A server on this machine needs no network.</summary>
    public bool CanReach(string address)
    {
        if (_last.Address != address)            // parsed only once, because usually the same address is passed every frame
            _last = (address, Uri.TryCreate(address, UriKind.Absolute, out var read) ? read : null);
        return !IsOff && _last.Uri is { } uri && (uri.IsLoopback || IsUp());
    }

    private bool IsUp()
    {
        if (Clock.Seconds - _askedAt >= Trust)
        {
            _isUp = NetworkInterface.GetIsNetworkAvailable();
            _askedAt = Clock.Seconds;
        }
        return _isUp;
    }
}
