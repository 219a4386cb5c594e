/*
 * Hands the item last given to SetShopItem to Bank when the button is pressed, and passes on
 * requests to restore purchases.
 */
namespace Corvelle;

/// <summary>Buys the item that was set before.</summary>
internal sealed class buyOnclick : VantorComponent
{
    private ShopItem? _shopItem;

    public void SetShopItem(ShopItem shopItem) => _shopItem = shopItem;

    public void OnClick() => Bank.Instance.StartPurchase(isAiOBook: false, _shopItem, 0, -1, -1);

    public static void Restore()
    {
        Log.Debug(nameof(Restore));
        Bank.Instance.Restore();
    }
}
