namespace Corvelle;

internal interface IShopModelUpdateListener
{
    /// <summary>Called when items or prices of the catalogue have changed.</summary>
    public void OnShopModelUpdate();
}
