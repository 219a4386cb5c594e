using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives the reader what she has bought, and shows it.</summary>
internal sealed partial class Bank
{
    /// <summary>The answer to the last purchase, until its energy is shown.</summary>
    private Json _energyToShow = Json.None;

    /// <param name="answer">What the game server says of the purchase: its balances have the last word.</param>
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

    /// <summary>She gets nothing for it, but may have less than she saw, or have bought the same elsewhere.</summary>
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

    /// <param name="note">Something that she has to know of it.</param>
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
                alert.Display(null, i18n.Translate("VOUS_AVEZ_GAGNE_X_ENERGIE").Replace("{X}", $"{item.FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum.Energy)?.Amount}"));
        }
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.POPUP_ENERGY_DISPLAY, new() { ["abtest"] = SavesManager.Instance.GetCurrentActiveProfileABGroup() }, true, true, true);
    }

    /// <summary>Who was sent to a small shop returns to where she came from.</summary>
    public static void OnPurchaseFeedbackClosed() => VantorRoutineHost.Start(LeaveMiniShop());

    /// <summary>
    /// For the popups, which let the reader see how her energy rises. It ends at what the game server has said, for a pack that was
    /// delivered again is in the balance already.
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

    /// <summary>The book that a purchase is counted for.</summary>
    public static AbstractBook? GetBook(int gameId, int bookId)
    {
        var progression = Progression.Instance;
        return !ConfigSettings.Settings.aioBuild ? progression.CurrentGame
            : bookId >= 0 ? progression.GetBook(bookId)
            : gameId >= 0 ? progression.GetGame(gameId)
            : null;
    }

    /// <summary>Those of the game server have the last word. Energy is shown later, as it rises.</summary>
    private static void TakeBalances(Json answer)
    {
        if (answer["diam"].Int is { } diamonds)
            CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, diamonds);
        Instance._energyToShow = answer;
    }

    /// <summary>What can be had only so often may be sold out for her.</summary>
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
        await Wait.Until(static () => !NavigationService.Instance.IsBackLocked);     // the back key may have closed the popup, and takes one step at a time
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
