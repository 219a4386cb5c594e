using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Something in the catalogue.</summary>
/// <param name="Diamonds">Its price; none for what only the store sells.</param>
/// <param name="Products">What the store calls it, with and without a promotion.</param>
/// <param name="Goods">What a buyer gets.</param>
/// <param name="Limit">How often one reader may buy it; 0 for as often as she likes.</param>
internal sealed record ShopOffer(string Id, int? Energy, int? Diamonds, IReadOnlyList<string> Products, bool IsPromotion, IReadOnlyList<Goods> Goods, int Limit)
{
    public static ShopOffer Read(JsonNode item)
    {
        string? Product(string name) => (string?)item[name] is { } product && !string.IsNullOrWhiteSpace(product) ? product : null;
        var promotion = Product("productInAppPromo");
        return new ShopOffer(
            (string)item["id"]!, Server.Goods.ReadPrice(item, GoodsKind.Energy), Server.Goods.ReadPrice(item, GoodsKind.Diamonds), [.. new[] { Product("productInAppId"), promotion }.OfType<string>()], promotion is not null,
            [.. (item["rewardsPromo"] ?? item["rewards"]!).AsArray().Select(static reward => Server.Goods.Read(reward!))], (int?)item["maxPurchaseAmount"] ?? 0);
    }

    /// <summary>The single-story app has no diamonds: there the store sells all that has a product.</summary>
    public bool IsPaidInStore(bool isSingleStory) => Products.Count > 0 && (isSingleStory || IsPromotion || (Energy ?? Diamonds) is null);

    /// <param name="receipt">The product with its app's id before it.</param>
    public bool IsProvedBy(string? receipt) => receipt is not null && Products.Any(product => receipt.EndsWith($".{product}", StringComparison.Ordinal));
}
