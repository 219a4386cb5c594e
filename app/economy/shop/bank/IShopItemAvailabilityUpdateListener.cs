namespace Corvelle;

internal interface IShopItemAvailabilityUpdateListener
{
    /// <summary>Something can be had now and couldn't before, or the other way round.</summary>
    public void OnShopItemAvailabilityUpdate();
}
