/*
 * Starts the trackers behind a loading cover and counts them as they report ready. When the count
 * reaches the length of the list, the service is ready itself: it raises its event and removes the
 * cover. Events, consent and the stop call go through Ready, which leaves out trackers that aren't
 * ready yet. Consent arrives by the GDPR service's event, to which the constructor subscribes.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Starts the trackers, passes the reader's consent to them, and sends each event to all that are ready. This app has no trackers.</summary>
internal sealed class TrackingService : IInitializable
{
    private readonly List<Tracker> _trackersList = [];
    private int _trackersInitializedCount;
    private Action? _uncover;

    public TrackingService() => GDPRService.Instance.OnNewGDPRSettingsEvent += OnNewGDPRSettings;

    public enum AdPurpose { Display, Rewarded }

    public enum AdFormat { Static, Video, Banner, Offerwall, MRAID, Playable_Ads }

    /// <summary>Raised when all trackers are ready.</summary>
    public event Action<IInitializable>? OnInitializedEvent;

    public static TrackingService Instance => Services.Get<TrackingService>();

    /// <summary>
    /// True from the start when the list is empty, as 0 equals 0; Init then raises its event at
    /// once, and ExitTracker has nothing to wait for.
    /// </summary>
    public bool IsInit => _trackersInitializedCount == _trackersList.Count;

    public void ManualStart() => Init();

    public void Init()
    {
        if (IsInit)
        {
            OnInitializedEvent?.Invoke(this);
            return;
        }
        Log.Debug("Init Tracking Service");
        _uncover = LoadingManager.Instance.Cover().Dispose;
        try
        {
            foreach (var tracker in _trackersList.ToArray())
                Start(tracker);
        }
        catch (NotSupportedException exception)
        {
            // The cover has to be removed here too, or it would stay after a failed start.
            Log.Debug($"TrackingService::Init NOT SUPPORTED EXCEPTION : {exception}");
            _uncover();
        }
    }

    /// <returns>False if a tracker needs the event again.</returns>
    public bool TrackEvent(EventToSend eventToSend)
    {
        bool isTaken = true;
        foreach (var tracker in Ready())
        {
            // Parameters for the tracker's own type come first, then the default ones, then an
            // empty Json.
            var parameters = eventToSend.param.GetValueOrDefault(tracker.GetTrackerType()) ?? eventToSend.DefaultParam ?? new();
            // The &= still calls a tracker after an earlier one has returned false, where && would
            // skip it. If the second of three refuses, the third gets the event and the result is
            // false.
            isTaken &= tracker.TrackEvent(eventToSend.eventName, parameters);
        }
        return isTaken;
    }

    public void SetConsent(bool trackingConsent, bool marketingConsent)
    {
        Log.Debug($"Tracking optIn (consent) changed {trackingConsent} / {marketingConsent}");
        foreach (var tracker in Ready())
            tracker.SetConsent(trackingConsent, marketingConsent);
    }

    public void OnNewGDPRSettings(bool trackingConsent, bool marketingConsent) => SetConsent(trackingConsent, marketingConsent);

    public void ApplicationStop()
    {
        foreach (var tracker in Ready())
            tracker.ApplicationStop();
    }

    public Tracker? GetTracker(TrackerType type) => _trackersList.Find(tracker => tracker.GetTrackerType() == type);

    public List<Tracker> GetAllTrackers() => _trackersList;

    public void LogConsoleTrackersStatus()
    {
        foreach (var tracker in _trackersList)
            Log.Error($"TRACKINGSERVICE : {tracker.GetTrackerType()} = {tracker.IsInit}");
    }

    private IEnumerable<Tracker> Ready() => _trackersList.Where(static tracker => tracker.IsInit);

    private void Start(Tracker tracker)
    {
        // A tracker that is ready won't raise its event again, so it is counted directly.
        if (tracker.IsInit)
        {
            OnTrackerInitializedEventHandler(tracker);
            return;
        }
        // Subscribes first, as a tracker may become ready within Init.
        tracker.OnInitializedEvent += OnTrackerInitializedEventHandler;
        tracker.Init();
    }

    private void OnTrackerInitializedEventHandler(IInitializable tracker)
    {
        tracker.OnInitializedEvent -= OnTrackerInitializedEventHandler;
        if (IsInit)
            return;
        // With two trackers, the first makes 1 of 2 and returns below; the second makes 2 of 2 and
        // reports the service ready.
        _trackersInitializedCount++;
        if (!IsInit)
            return;
        Log.Debug("Tracking Service Initialized");
        OnInitializedEvent?.Invoke(this);
        _uncover?.Invoke();
    }
}
