using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives the reader what she has bought, and shows it.</summary>
internal sealed partial class Bank
{
    /// <summary>The answer to the last purchase, until its energy is shown.</summary>
    private Json _energyToShow = Json.None;

    /// <param name="answer">The game server's answer to the purchase. Its balances replace those of the app.</param>
    public static void FinalizePurchase(PurchaseData purchase, Json answer)
    {
        var item = purchase.ShopItem!;
        string note = purchase.IsAtDoor ? "" : WhereIs(purchase.Door!.Value, purchase.GameId);
        Count(purchase, item);
        CreditRewards(purchase);
        CurrencyManager.Instance.SpendCost(item.Cost);
        TakeBalances(answer);
        TrackingSpooler.Instance.TrackCurrencies();
        CountItem(item);
        DisplayFeedBackForBoughtItem(item, note);
    }

    /// <summary>Handles a purchase that the server has refused, for example because the reader has bought the item on another device.</summary>
    public static void Refuse(PurchaseData purchase, Json answer)
    {
        var item = purchase.ShopItem!;
        bool isOwned = answer["owned"].HasValue;
        TakeBalances(answer);
        Instance.ShowBoughtEnergy(0);
        if (isOwned)
        {
            CountItem(item);
            new Crediting(purchase).ShowOwned();
        }
        TellFailure(item, purchase.PurchaseDate, isOwned ? PurchaseFailureReason.AlreadyOwned : null);
    }

    /// <param name="note">An additional text for the reader.</param>
    public static void DisplayFeedBackForBoughtItem(ShopItem item, string note = "")
    {
        if (!item.IsEarlyBird && !item.IsPackOfCurrencyType(Currencies.CurrencyTypeEnum.Energy))
        {
            if (UI_ItemPurchased.Instance is { } popup)
                popup.Display(item, OnPurchaseFeedbackClosed, note);
            else
                Instance.ShowBoughtEnergy(0);
            return;
        }
        if (UI_EnergyPurchased.Instance is { } energyPopup)
            energyPopup.Display(item);
        else
        {
            Instance.ShowBoughtEnergy(0);
            if (UI_Alert.Instance is { } alert)
                alert.Display(null, i18n.Translate("VOUS_AVEZ_GAGNE_X_ENERGIE")
                    .Replace("{X}", $"{item.FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum.Energy)?.Amount}"));
        }
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.POPUP_ENERGY_DISPLAY,
            new() { ["abtest"] = SavesManager.Instance.GetCurrentActiveProfileABGroup() }, true, true, true);
    }

    /// <summary>Closes the small shop if it is open.</summary>
    public static void OnPurchaseFeedbackClosed() => VantorRoutineHost.Start(LeaveMiniShop());

    /// <summary>
    /// Adds bought energy to the shown balance. The popups call this method when the reader can see the balance rise. The server's balance is
    /// applied last, because it may already have contained a pack that is delivered for the second time.
    /// </summary>
    public void ShowBoughtEnergy(int amount)
    {
        var told = _energyToShow;
        _energyToShow = Json.None;
        if (Energie.GetInstance() is { } energy)
        {
            energy.LocalUpdateEnergyDisplayed(amount);
            if (ConfigSettings.Settings.aioBuild)
                energy.DisplayNRJ(told["nrg"].Int ?? Energie.AiOBonusEnergy, energy.GameEnergy, energy.GameBonusEnergy);
            else
                energy.DisplayNRJ(Energie.AiOBonusEnergy, told["energie"].Int ?? energy.GameEnergy, told["energie_bonus"].Int ?? energy.GameBonusEnergy);
        }
        TrackingSpooler.Instance.TrackCurrencies();
    }

    public static void CreditRewards(PurchaseData purchase) => new Crediting(purchase).Run();

    /// <summary>The book to which tracking assigns a purchase.</summary>
    public static AbstractBook? GetBook(int gameId, int bookId)
    {
        var progression = Progression.Instance;
        return !ConfigSettings.Settings.aioBuild ? progression.CurrentGame
            : bookId >= 0 ? progression.GetBook(bookId)
            : gameId >= 0 ? progression.GetGame(gameId)
            : null;
    }

    /// <summary>Applies the balances of the game server. That of energy is applied later, by <see cref="ShowBoughtEnergy"/>.</summary>
    private static void TakeBalances(Json answer)
    {
        if (answer["diam"].Int is { } diamonds)
            CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, diamonds);
        Instance._energyToShow = answer;
    }

    /// <summary>Counts the purchase. The item becomes unavailable when the reader has reached its limit.</summary>
    private static void CountItem(ShopItem item)
    {
        ShopItemsPurchased.Instance.AddPurchasedItem(item.Id, 1);
        Instance.UpdateShopItemAvailability(item.Id);
    }

    private static string WhereIs(BookPlace door, int gameId) => Progression.Instance.GetGame(gameId)?.GetChapter(door.Chapter) is { } chapter
        ? i18n.Translate("PURCHASE_SCENE_OPEN").Replace("{chapter}", $"{chapter.Season.DisplayName} · {chapter.DisplayName}")
        : "";

    private static async Coroutine LeaveMiniShop()
    {
        await Wait.Until(static () => !NavigationService.Instance.IsBackLocked);     // after a step back, the next one is ignored for a moment
        if (AIOInGameMiniShopPage.Instance is { IsShown: true } inGame)
            inGame.UIClick_NavigationGoBack();
        if (AIOMainMiniShopPage.Instance is { IsShown: true } main)
            main.UIClick_NavigationGoBack();
    }

    private static void Count(PurchaseData purchase, ShopItem item)
    {
        string key = item.IsIAPPurchase ? VantorPrefs.IAP_TOTAL_PURCHASES : VantorPrefs.IAP_TOTAL_SECONDARY_PURCHASES;
        MyPrefs.SetInt(key, MyPrefs.GetInt(key) + 1);
        var book = GetBook(purchase.GameId, purchase.BookId);
        if (purchase.Payment is { Product: var product, TransactionId: var transaction })
        {
            MyPrefs.SetInt(VantorPrefs.PLAYER_PAYING_SESSION, 1);
            TrackingSpooler.Instance.TrackPurchase(product.Id, product.Price, product.IsoCurrencyCode, transaction, product.LocalizedDescription,
                purchase.UiName, item.AssociatedShopId, item.Id, book);
        }
        else
            TrackingSpooler.Instance.TrackSecondaryPurchase(item, purchase.UiName, book);
    }
}
