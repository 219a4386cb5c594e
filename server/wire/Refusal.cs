using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>A request that can't be granted. Thrown inside a player's change, it undoes the change.</summary>
/// <param name="advice">What the app can do about it.</param>
internal sealed class Refusal(string reason, JsonObject? advice = null) : Exception(reason)
{
    public JsonObject Advice { get; } = advice ?? [];
}
