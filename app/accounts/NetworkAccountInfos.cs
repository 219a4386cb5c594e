namespace Corvelle;

/// <summary>An account of a network, as a save remembers it.</summary>
/// <param name="id">Its id there.</param>
/// <param name="accessToken">JSON text with which one could sign in: it belongs into the protected store and into no log.</param>
internal sealed record NetworkAccountInfos(string? id, string? name, string? email, string? accessToken)
{
    public override string ToString() => $"{id} {name} ({email})";
}
