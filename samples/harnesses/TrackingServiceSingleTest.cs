/*
 * Starts the tracking service through its shared instance, and passes events with fixed sample
 * values to the spooler, each by a separate call.
 */
namespace Corvelle.Samples;

/// <summary>Starts the trackers, and queues events for them.</summary>
internal sealed class TrackingServiceSingleTest : SingleTest
{
    private static TrackingSpooler Spooler => TrackingSpooler.Instance;

    public override void LaunchTest() => UIClick_InitTrackingService();

    public void UIClick_InitTrackingService()
    {
        TrackingService.Instance.Init();
        TrackingService.Instance.OnInitializedEvent += OnInitialized;
        // The service's event holds a reference to this test, so the handler is taken off when the
        // test is destroyed. Otherwise the shared service could still call it afterwards.
        WhenDestroyed(() => TrackingService.Instance.OnInitializedEvent -= OnInitialized);
    }

    public void UIClick_TrackPurchaseDone() =>
        Spooler.TrackPurchase("", 3.493m, "EUR", "testTransactionID", "testDescription", "test ui", "shopId", "liveopsItem", null);

    public void UIClick_TrackRated() => Spooler.TrackRated(5);

    public void UIClick_TrackTutorialCompleted() => Spooler.TrackTutorialCompleted();

    public void UIClick_TrackProgressLevel() => Spooler.TrackProgress(2);

    public void UIClick_TrackProgressEvent() => Spooler.TrackProgress(1, 1, 1, $"{Energie.EnergySpendingType.Daily}");

    private void OnInitialized(IInitializable service) => Log("OnTrackingServiceInitializedEvent");
}
