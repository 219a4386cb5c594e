namespace Corvelle;

internal interface IShopModelUpdateListener
{
    /// <summary>The catalogue has other items or prices.</summary>
    public void OnShopModelUpdate();
}
