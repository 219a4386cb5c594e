using Corvelle.Engine;

namespace Corvelle;

/// <summary>Simulates the ad network with test ads that load and close like real ones.</summary>
internal sealed class MobileAds
{
    /// <summary>Parameter of a request for ads that aren't personalised.</summary>
    public const string NonPersonalised = "npa";

    private const double TimeToStart = 0.3;

    public static MobileAds Instance => Services.Get<MobileAds>();

    /// <summary>Test ads need no internet connection, but aren't available in flight mode.</summary>
    public static bool CanReach => !Network.Instance.IsOff;

    /// <summary>For tests and samples: while this is set, the network doesn't become ready, and there are no ads.</summary>
    public bool IsOff { get; set; }

    /// <param name="done">Called with the list of ad providers.</param>
    public void Initialize(Action<IReadOnlyList<Adapter>> done) => VantorRoutineHost.Start(Start(done));

    /// <summary>Passes the reader's consent on to the ad providers.</summary>
    public void SetAdapterConsent(bool consent) => Log.Debug("Consent of the adapters", $"{consent}");

    private async Coroutine Start(Action<IReadOnlyList<Adapter>> done)
    {
        await Wait.Seconds(TimeToStart);
        await Wait.Until(() => !IsOff);
        done([new(nameof(MobileAds), "Ready", "Test ads", (int)(TimeToStart * 1000))]);
    }

    /// <param name="Latency">Milliseconds.</param>
    internal readonly record struct Adapter(string Name, string State, string Description, int Latency);
}
