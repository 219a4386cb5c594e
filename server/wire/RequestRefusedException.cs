namespace Corvelle.Server;

/// <summary>A request that can't be granted. Thrown inside a player's change, it undoes the change.</summary>
/// <param name="deleted">Id of the requested save if that was deleted; otherwise null.</param>
internal sealed class RequestRefusedException(string reason, string? deleted = null) : Exception(reason)
{
    public string? Deleted => deleted;
}
