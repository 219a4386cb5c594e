namespace Corvelle;

internal interface IShopPurchaseStateUpdateListener
{
    /// <summary>A purchase goes on or has ended. It is told again when nothing has changed.</summary>
    public void OnShopPurchaseStateUpdate(Bank.PurchaseState state);
}
