namespace Corvelle;

/// <summary>What something costs: so much of a currency, or a product of the platform's store.</summary>
internal sealed class Cost
{
    public Currencies.CurrencyTypeEnum costCurrencyType { get; init; }

    public int costAmount { get; init; }

    /// <summary>Empty for a price in a currency.</summary>
    public string productInAppId { get; init; } = "";

    public bool IsIAPPurchase => !string.IsNullOrWhiteSpace(productInAppId);
}
