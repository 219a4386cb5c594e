/*
 * Keeps the currency given to Init for whoever reads CurrencyPacksType, so Init has to come before
 * that reading; going back is left to NavigationService.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The packs of one currency, over the library.</summary>
internal sealed class AIOMainMiniShopPage : VantorUI, IOnly<AIOMainMiniShopPage>
{
    public static AIOMainMiniShopPage? Instance => Services.Find<AIOMainMiniShopPage>();

    public Currencies.CurrencyTypeEnum CurrencyPacksType { get; private set; }

    public void Init(Currencies.CurrencyTypeEnum currencyPacksType) => CurrencyPacksType = currencyPacksType;

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();
}
