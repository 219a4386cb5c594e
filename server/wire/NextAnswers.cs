using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Members that are added once, to the next response of an action: news, an update question, a maintenance.</summary>
internal sealed class NextAnswers
{
    private readonly Lock _gate = new();
    private readonly Dictionary<string, JsonObject> _waiting = [];

    public IReadOnlyList<KeyValuePair<string, string>> Waiting
    {
        get
        {
            lock (_gate)
                return [.. _waiting.Select(entry => KeyValuePair.Create(entry.Key, entry.Value.ToJsonString()))];
        }
    }

    /// <summary>Replaces the members that wait for this action; an empty object removes them.</summary>
    public void Set(string action, JsonObject members)
    {
        lock (_gate)
        {
            if (members.Count == 0)
                _waiting.Remove(action);
            else
                _waiting[action] = members;
        }
    }

    public void AddTo(string action, JsonObject answer)
    {
        JsonObject? members;
        lock (_gate)
        {
            if (!_waiting.Remove(action, out members))
                return;
        }
        foreach (var (name, value) in members)
            answer[name] = value?.DeepClone();
    }
}
