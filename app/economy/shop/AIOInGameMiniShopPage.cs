using Corvelle.Engine;

namespace Corvelle;

/// <summary>The packs of one currency, over a story.</summary>
internal sealed class AIOInGameMiniShopPage : VantorUI, IOnly<AIOInGameMiniShopPage>
{
    internal Currencies.CurrencyTypeEnum _currencyPacksType;

    public static AIOInGameMiniShopPage? Instance => Services.Find<AIOInGameMiniShopPage>();

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();
}
