using Corvelle.Engine;

namespace Corvelle;

/// <summary>The shop among the tabs of the library.</summary>
internal sealed class AIOShopPage : VantorUI, IOnly<AIOShopPage>
{
    public static AIOShopPage? Instance => Services.Find<AIOShopPage>();

    /// <param name="currencyAnchor">Whose packs are to be seen.</param>
    public void ShowAndAutoScrollToAnchor(Currencies.CurrencyTypeEnum currencyAnchor)
    {
        Parameters.Add("anchor", currencyAnchor);
        Show();
    }
}
