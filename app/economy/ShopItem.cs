/*
 * Pairs an ID with a price; both must be set at creation.
 */
namespace Corvelle;

/// <summary>Something on sale.</summary>
internal sealed class ShopItem
{
    public required string Id { get; init; }

    public required Cost cost { get; init; }
}
