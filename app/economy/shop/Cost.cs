using Corvelle.Engine;

namespace Corvelle;

/// <summary>What something costs: so much of a currency, or a product of the platform's store.</summary>
internal sealed class Cost
{
    public Currencies.CurrencyTypeEnum CostCurrencyType { get; private set; }

    public int CostAmount { get; private set; }

    /// <summary>Empty for a price in a currency.</summary>
    public string productInAppId { get; private set; } = "";

    public bool IsIAPPurchase => !string.IsNullOrWhiteSpace(productInAppId);

    /// <returns>False when there is no price.</returns>
    public bool DeserializeFromJSONNode(Json node)
    {
        foreach (var (key, type) in Currencies.CurrencyKeys)
        {
            if (node[key].HasValue)
                (CostCurrencyType, CostAmount) = (type, node[key].Int ?? 0);
        }
        bool hasCurrency = CostCurrencyType != Currencies.CurrencyTypeEnum.Undefined;
        if (!hasCurrency || !ConfigSettings.Settings.aioBuild)
            productInAppId = node["productInAppId"].AsText();
        return hasCurrency || IsIAPPurchase;
    }

    /// <summary>With the currency's icon.</summary>
    public string GetPriceText() => IsIAPPurchase
        ? PlatformStore.PriceOf(productInAppId)
        : $"<size=110%>{CostAmount} <size=150%><voffset=-0.08em>{$"[ICON_{CostCurrencyType}]".ToUpperInvariant().FormatIconsMarkup()}</voffset>";
}
