using Corvelle.Engine;

namespace Corvelle;

/// <summary>The trackers of this build: none.</summary>
internal sealed class TrackingService
{
    /// <summary>All trackers are ready.</summary>
    public event Callback? OnInitializedEvent;

    public static TrackingService Instance => Services.Get<TrackingService>();

    public void ManualStart() => OnInitializedEvent?.Invoke();
}
