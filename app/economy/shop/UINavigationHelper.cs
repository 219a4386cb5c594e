/*
 * Chooses the page to open by what exists at the moment, since each page is reached through an
 * Instance that may be null. OpenMiniShop picks one of two openers by the scene type, and both can
 * also be called directly. They log an error if their page is missing.
 */
using static Corvelle.Currencies;

namespace Corvelle;

/// <summary>Opens the shops and the account settings from any scene.</summary>
internal static class UINavigationHelper
{
    /// <summary>
    /// Undefined means that no currency is asked for: the menu bar's page then gets no anchor,
    /// while AIOShopPage scrolls to Energy. The menu bar takes precedence if both exist.
    /// </summary>
    public static void OpenMainShop(CurrencyTypeEnum currencyType)
    {
        if (AIOMenuBar.Instance is { } menuBar)
        {
            NavigationService.Instance.ClearAndExecuteFirstHistory();
            menuBar.ShowPage("overviewpage", currencyType == CurrencyTypeEnum.Undefined ? null : new() { ["anchor"] = currencyType });
        }
        else if (AIOShopPage.Instance is { } shop)
            shop.ShowAndAutoScrollToAnchor(currencyType == CurrencyTypeEnum.Undefined ? CurrencyTypeEnum.Energy : currencyType);
        else
            UI_Shop.Instance?.Show(null);
    }

    /// <param name="costCurrencyType">The currency that the reader has too little of.</param>
    public static void OpenMiniShop(CurrencyTypeEnum costCurrencyType, VantorUI? pageTohide)
    {
        // Only the shop in a game hides the given page; elsewhere the argument has no effect.
        if (SceneService.GetCurrentSceneType() == SceneType.GAME)
            OpenInGameMiniShop(costCurrencyType, pageTohide);
        else
            OpenMainMiniShop(costCurrencyType);
    }

    public static void OpenInGameMiniShop(CurrencyTypeEnum costCurrencyType, VantorUI? pageTohide)
    {
        if (AIOInGameMiniShopPage.Instance is not { } shop)
        {
            Complain(nameof(OpenInGameMiniShop));
            return;
        }
        // Hidden only once the shop is known to exist, so a missing shop leaves the reader on her
        // page.
        pageTohide?.Hide();
        shop.Init(costCurrencyType);
        shop.Show();
    }

    public static void OpenMainMiniShop(CurrencyTypeEnum costCurrencyType)
    {
        if (AIOMainMiniShopPage.Instance is not { } shop)
        {
            Complain(nameof(OpenMainMiniShop));
            return;
        }
        shop.Init(costCurrencyType);
        shop.Show();
    }

    public static void OpenAccountSettings(VantorUI? pageTohide)
    {
        pageTohide?.Hide();
        AIOSettingsAccountsSubPage.Instance?.ShowThisPage();
    }

    /// <summary>
    /// Takes the opener's name because nameof here would give the same name for both callers.
    /// </summary>
    private static void Complain(string opener) => Log.Error($"{opener}: ", "MiniShop page instance is null.");
}
