using Corvelle.Engine;

namespace Corvelle;

/// <summary>Something that was counted, until a tracker takes it.</summary>
/// <param name="param">A map of parameters for each type of tracker.</param>
internal readonly record struct EventToSend(string eventName, Dictionary<TrackerType, Json> param)
{
    public Json? DefaultParam => param.GetValueOrDefault(TrackerType.NOT_DEFINED);
}
