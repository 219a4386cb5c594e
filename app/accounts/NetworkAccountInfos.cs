namespace Corvelle;

/// <summary>A network account, as stored for the save that it is linked to.</summary>
/// <param name="id">The account's id in the network.</param>
/// <param name="accessToken">Access token as JSON text. It must be stored only in the protected store, and never be logged.</param>
internal sealed record NetworkAccountInfos(string? id, string? name, string? email, string? accessToken)
{
    public override string ToString() => $"{id} {name} ({email})";
}
