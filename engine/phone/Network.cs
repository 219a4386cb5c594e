using System.Net.NetworkInformation;

namespace Corvelle.Engine;

public sealed class Network
{
    private const double Trust = 1; // s: routines ask in every frame, and the system takes its time

    private double _askedAt = double.NegativeInfinity;
    private bool _isUp;
    private (string Address, Uri? Uri) _last = ("", null);

    public static Network Instance => Services.Get<Network>();

    /// <summary>Nothing can be reached, as in flight mode.</summary>
    public bool IsOff { get; set; }

    /// <summary>Whether it makes sense to ask this server. One on this machine needs no network.</summary>
    public bool CanReach(string address)
    {
        if (_last.Address != address)            // mostly the same one is asked about, in every frame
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
