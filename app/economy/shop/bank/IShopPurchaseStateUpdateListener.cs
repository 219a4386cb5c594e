namespace Corvelle;

internal interface IShopPurchaseStateUpdateListener
{
    /// <summary>Called each time the state is set, even if it hasn't changed.</summary>
    public void OnShopPurchaseStateUpdate(Bank.PurchaseState state);
}
