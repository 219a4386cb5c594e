using Corvelle.Engine;

namespace Corvelle;

/// <summary>The ad network. On a desktop it has test ads alone, which come and go like real ones.</summary>
internal sealed class MobileAds
{
    /// <summary>The extra of a request for ads that aren't chosen for the reader.</summary>
    public const string NonPersonalised = "npa";

    private const double TimeToStart = 0.3;

    public static MobileAds Instance => Services.Get<MobileAds>();

    /// <summary>Test ads come from this machine: only its flight mode keeps them away.</summary>
    public static bool CanReach => !Network.Instance.IsOff;

    /// <summary>The network never gets ready, so no ads come.</summary>
    public bool IsOff { get; set; }

    /// <param name="done">Hears who delivers ads.</param>
    public void Initialize(Action<IReadOnlyList<Adapter>> done) => VantorRoutineHost.Start(Start(done));

    /// <summary>Tells those who deliver the ads whether they may know the reader.</summary>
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
