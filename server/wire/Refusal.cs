namespace Corvelle.Server;

/// <summary>A request that can't be granted. Thrown inside a player's change, it undoes the change.</summary>
internal sealed class Refusal(string reason) : Exception(reason);
