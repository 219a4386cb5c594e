namespace Corvelle.Server;

/// <summary>A request that can't be granted. Thrown inside a player's change, it undoes the change.</summary>
/// <param name="deleted">The save that was asked about, if somebody has deleted it.</param>
internal sealed class RequestRefusedException(string reason, string? deleted = null) : Exception(reason)
{
    public string? Deleted => deleted;
}
