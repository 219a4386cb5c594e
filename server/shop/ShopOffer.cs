using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>An item of the catalogue.</summary>
/// <param name="Diamonds">Price in diamonds; null if it isn't sold for diamonds.</param>
/// <param name="Products">Product ids in the store, with and without a promotion.</param>
/// <param name="Goods">What a buyer gets.</param>
/// <param name="Limit">How often one reader may buy it; 0 for as often as she likes.</param>
internal sealed record ShopOffer(string Id, int? Energy, int? Diamonds, IReadOnlyList<string> Products, bool IsPromotion, IReadOnlyList<Goods> Goods, int Limit)
{
    public static ShopOffer Read(JsonNode? item)
    {
        var id = (string)item.Need("id")!;
        string? Product(string name) => (string?)item[name] is { } product && !string.IsNullOrWhiteSpace(product) ? product : null;
        var promotion = Product("productInAppPromo");
        return new ShopOffer(
            id, Server.Goods.ReadPrice(item, GoodsKind.Energy), Server.Goods.ReadPrice(item, GoodsKind.Diamonds),
            [.. new[] { Product("productInAppId"), promotion }.OfType<string>()], promotion is not null,
            [.. (item["rewardsPromo"] ?? item.Need("rewards")).AsArray().Select(static reward => Server.Goods.Read(reward))],
            (int?)item["maxPurchaseAmount"] ?? 0);
    }

    /// <summary>Whether the item is paid with money. The single-story app has no diamonds, so there every item with a product id is.</summary>
    public bool IsPaidInStore(bool isSingleStory) => Products.Count > 0 && (isSingleStory || IsPromotion || (Energy ?? Diamonds) is null);

    /// <param name="receipt">App id and product id, separated by a dot.</param>
    public bool IsProvedBy(string? receipt) => receipt is not null && Products.Any(product => receipt.EndsWith($".{product}", StringComparison.Ordinal));
}
