using Corvelle.Engine;

namespace Corvelle;

/// <summary>What something costs: an amount of a currency, or a product of the platform's store.</summary>
internal sealed class Cost
{
    public const string PRODUCT_INAPP_ID_FIELD = "productInAppId";
    public const string PRODUCT_INAPP_PROMO_FIELD = "productInAppPromo";

    /// <summary>Marks the price of a promotion.</summary>
    public const string NewPriceColor = "<color=#fdcb65>";

    private string _productInAppId = "";
    private string _oldProductInAppId = "";

    public Currencies.CurrencyTypeEnum CostCurrencyType { get; private set; }

    public int CostAmount { get; private set; }

    /// <summary>Id of the product in the store.</summary>
    public string FullProductInAppId => FullIdOf(_productInAppId);

    /// <summary>During a promotion, id of the store product with the regular price.</summary>
    public string OldFullProductInAppId => FullIdOf(_oldProductInAppId);

    public bool IsIAPPurchase => !string.IsNullOrWhiteSpace(_productInAppId);

    public bool IsPricePromotion => !string.IsNullOrWhiteSpace(_oldProductInAppId);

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
            _productInAppId = node[PRODUCT_INAPP_ID_FIELD].AsText();
        if (!hasCurrency && !IsIAPPurchase)
        {
            Log.Error(nameof(DeserializeFromJSONNode), "No cost price could be deserialized.");
            return false;
        }
        string promotion = node[PRODUCT_INAPP_PROMO_FIELD].AsText();
        if (!string.IsNullOrWhiteSpace(promotion))
            (_oldProductInAppId, _productInAppId) = (_productInAppId, promotion);
        return true;
    }

    /// <summary>Writes the current price into the JSON of an item, without the regular price of a promotion.</summary>
    public void serializeToJSONNode(Json result)
    {
        if (IsIAPPurchase)
            result[PRODUCT_INAPP_ID_FIELD] = _productInAppId;
        // When the multi-story app reads a price that contains a currency, it ignores the store product. So only one of them is written.
        bool omitsCurrency = IsIAPPurchase && ConfigSettings.Settings.aioBuild;
        if (CostCurrencyType != Currencies.CurrencyTypeEnum.Undefined && !omitsCurrency)
            result[Currencies.GetCurrencyKeyFromType(CostCurrencyType)!] = CostAmount;
    }

    /// <returns>0 if the store doesn't have the product.</returns>
    public decimal GetPriceWithoutCurrency(bool oldPrice) => Find(oldPrice)?.Price ?? 0;

    /// <summary>The price as text, formatted by the store; empty if the store doesn't have the product.</summary>
    public string GetLocalizedPrice(bool oldPrice) => Find(oldPrice)?.LocalizedPrice ?? "";

    public bool IsProductAvailable(bool oldPrice) => Find(oldPrice) is { IsAvailable: true };

    /// <summary>The discount in percent, without decimals.</summary>
    public int GetPricePromoPercentage()
    {
        if (!IsPricePromotion)
        {
            Log.Warning(nameof(GetPricePromoPercentage), "Trying to get a promotion percentage while there is no price promotion.");
            return 0;
        }
        decimal old = GetPriceWithoutCurrency(oldPrice: true);
        return old == 0 ? 0 : (int)(100 * (old - GetPriceWithoutCurrency(oldPrice: false)) / old);
    }

    /// <summary>The price as rich text, with the currency's icon. During a promotion it follows the regular price, which is struck through.</summary>
    public string GetPriceText() => this switch
    {
        { IsPricePromotion: true } => $"<voffset=0.08em><size=85%><alpha=#AA><s> {GetLocalizedPrice(oldPrice: true)} </s></size></voffset>"
            + $"<alpha=#FF>{NewPriceColor}{GetLocalizedPrice(oldPrice: false)}",
        { IsIAPPurchase: true } => GetLocalizedPrice(oldPrice: false),
        _ => $"<size=110%>{CostAmount} <size=150%><voffset=-0.08em>{$"[ICON_{CostCurrencyType}]".ToUpperInvariant().FormatIconsMarkup()}</voffset>",
    };

    /// <summary>A text with the reader's balance of the currency; empty for store products.</summary>
    public string GetStockText() =>
        IsIAPPurchase
            ? ""
            : i18n.Translate("AIO_SECRETSCENE_INSTOCK").ReplaceAll("{amount}", $"{CurrencyManager.Instance.GetCurrencyAmount(CostCurrencyType)}");

    /// <summary>Orders prices of one kind. A price in the store and one in a currency can't be compared and count as equal.</summary>
    public int CompareTo(object? otherCost) => otherCost is not Cost other || other.IsIAPPurchase != IsIAPPurchase ? 0
        : IsIAPPurchase ? GetPriceWithoutCurrency(oldPrice: false).CompareTo(other.GetPriceWithoutCurrency(oldPrice: false))
        : CostAmount.CompareTo(other.CostAmount);

    private static string FullIdOf(string product) => $"{ConfigSettings.Settings.bundleID}.{product}";

    private StoreProduct? Find(bool oldPrice)
    {
        string id = oldPrice ? OldFullProductInAppId : FullProductInAppId;
        var product = Bank.Instance.GetStoreProduct(id);
        if (product == null)
            Log.Error(nameof(Bank.GetStoreProduct), $"No product found for purchasableId: {id}");
        return product;
    }
}
