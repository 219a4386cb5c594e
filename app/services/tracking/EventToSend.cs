using Corvelle.Engine;

namespace Corvelle;

/// <summary>An event that hasn't been sent to the trackers yet.</summary>
/// <param name="param">The parameters for each type of tracker.</param>
internal readonly record struct EventToSend(string eventName, Dictionary<TrackerType, Json> param)
{
    public Json? DefaultParam => param.GetValueOrDefault(TrackerType.NOT_DEFINED);
}
