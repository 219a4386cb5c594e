using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Queues all tracking events until the reader has answered the question for her consent
/// and the trackers are ready. Events that are still queued when the app ends are sent in the next run.
/// </summary>
internal sealed partial class TrackingSpooler : IStartable
{
    private const double SecondsBetweenPasses = 1;
    private const string CountKey = "TRACKING_EVENTS_COUNT";

    private readonly List<EventToSend> _stack = [];

    /// <param name="stack">All queued events, oldest first.</param>
    public delegate void StackUpdateEvent(IReadOnlyList<EventToSend> stack);

    /// <param name="isTaken">False if the event will be sent again.</param>
    public delegate void TrackingEventSentEvent(EventToSend sent, bool isTaken);

    public event StackUpdateEvent? onStackUpdate;

    public event TrackingEventSentEvent? onTrackingEventSent;

    public static TrackingSpooler Instance => Services.Get<TrackingSpooler>();

    public void Start()
    {
        MyPrefs.SetInt(VantorPrefs.ADS_ALREADY_WATCHED, 0);
        LoadEventStack();
        VantorRoutineHost.Start(SpoolingRoutine());
    }

    /// <param name="eventParameters">Null for an event without parameters. The object is copied, so the caller may change it later.</param>
    /// <param name="book">The book to which the event belongs, if it isn't the current one.</param>
    public void TrackCustomEvent(string eventName, Json? eventParameters = null,
        bool trackCurrentEnergy = false, bool trackCurrentProgress = false, bool trackCurrentBookAndSeason = false, AbstractBook? book = null)
    {
        var parameters = eventParameters?.Clone() ?? new();
        AddDefaultTrackingParametersInDict(parameters, trackCurrentEnergy, trackCurrentProgress, trackCurrentBookAndSeason, book);
        AddEvent(eventName, parameters);
    }

    /// <summary>Like <see cref="TrackCustomEvent"/>, with different parameters for each type of tracker.</summary>
    public void TrackCustomEventSpecified(string eventName, IReadOnlyDictionary<TrackerType, Json>? parametersByTracker,
        bool trackCurrentEnergy = false, bool trackCurrentProgress = false, bool trackCurrentBookAndSeason = false, AbstractBook? book = null)
    {
        var copies = (parametersByTracker ?? new Dictionary<TrackerType, Json>()).ToDictionary(static entry => entry.Key, static entry => entry.Value.Clone());
        copies.TryAdd(TrackerType.NOT_DEFINED, new());
        foreach (var parameters in copies.Values)
            AddDefaultTrackingParametersInDict(parameters, trackCurrentEnergy, trackCurrentProgress, trackCurrentBookAndSeason, book);
        AddEvent(eventName, copies);
    }

    public void AddEvent(string eventName, Json param) => AddEvent(eventName, new Dictionary<TrackerType, Json> { [TrackerType.NOT_DEFINED] = param });

    public void AddEvent(string eventName, Dictionary<TrackerType, Json> parametersByTracker)
    {
        parametersByTracker.TryAdd(TrackerType.NOT_DEFINED, new());
        _stack.Add(new(eventName, parametersByTracker));
        onStackUpdate?.Invoke(_stack);
    }

    /// <summary>Called when the app is left, as it may not return.</summary>
    public void ApplicationStop()
    {
        SaveEventStack();
        TrackingService.Instance.ApplicationStop();
    }

    public static TrackerType GetTrackerTypeBasedOnName(string name) => Enum.GetValues<TrackerType>().FirstOrDefault(type => $"{type}" == name);

    private static string NameKey(int i) => $"TRACKING_EVENT{i}";

    private static string ParametersKey(int i) => $"{NameKey(i)}_PARAMS";

    private async Coroutine SpoolingRoutine()
    {
        await Wait.Until(static () => GDPRService.Instance.ConsentAlreadySet);
        await Wait.Until(static () => TrackingService.Instance.IsInit);
        while (true)
        {
            await Wait.Seconds(SecondsBetweenPasses);
            EmptyQueue();
        }
    }

    /// <summary>Sends all events, including those that are added meanwhile. Those that a tracker needs again stay for the next pass.</summary>
    private void EmptyQueue()
    {
        if (_stack.Count == 0)
            return;
        var refused = new List<EventToSend>();
        while (_stack is [var next, ..])
        {
            _stack.RemoveAt(0);
            bool isTaken = TrackingService.Instance.TrackEvent(next);
            Log.Debug(next.eventName, $"{next.DefaultParam}");
            onTrackingEventSent?.Invoke(next, isTaken);
            if (!isTaken)
                refused.Add(next);
        }
        _stack.AddRange(refused);
        if (_stack.Count == 0)
            MyPrefs.SetInt(CountKey, 0);         // otherwise the stored events would be sent again after a crash
        onStackUpdate?.Invoke(_stack);
    }

    private void SaveEventStack()
    {
        MyPrefs.SetInt(CountKey, _stack.Count);
        for (int i = 0; i < _stack.Count; i++)
        {
            var byTracker = new Json();
            foreach (var (type, parameters) in _stack[i].param)
                byTracker[$"{type}"] = parameters;
            MyPrefs.SetString(NameKey(i), _stack[i].eventName);
            MyPrefs.SetString(ParametersKey(i), $"{byTracker}");
        }
    }

    private void LoadEventStack()
    {
        for (int i = 0, count = MyPrefs.GetInt(CountKey); i < count; i++)
        {
            string name = MyPrefs.GetString(NameKey(i));
            var stored = Json.Parse(MyPrefs.GetString(ParametersKey(i)), ParametersKey(i));
            if (name == "" || stored.Kind != JsonKind.Object)
                continue;
            AddEvent(name, stored[nameof(TrackerType.NOT_DEFINED)] switch
            {
                { Kind: JsonKind.None } => stored,
                { Kind: JsonKind.Object } parameters => parameters,
                _ => new(),
            });
        }
    }
}
