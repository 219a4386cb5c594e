namespace Corvelle;

internal interface IShopItemAvailabilityUpdateListener
{
    /// <summary>Called when an item has become available or unavailable.</summary>
    public void OnShopItemAvailabilityUpdate();
}
