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
        Count(purchase, item);
        CreditRewards(purchase);
        CurrencyManager.Instance.SpendCost(item.Cost);
        if (answer["diam"].Int is { } diamonds)
            CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, diamonds);
        Instance._energyToShow = answer;
        TrackingSpooler.Instance.TrackCurrencies();
        ShopItemsPurchased.Instance.AddPurchasedItem(item.Id, 1);
        Instance.UpdateShopItemAvailability(item.Id);
        DisplayFeedBackForBoughtItem(item);
    }

    public static void DisplayFeedBackForBoughtItem(ShopItem item)
    {
        if (!item.IsEarlyBird && !item.IsPackOfCurrencyType(Currencies.CurrencyTypeEnum.Energy))
        {
            if (UI_ItemPurchased.Instance is { } popup)
                popup.Display(item, OnPurchaseFeedbackClosed);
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
                alert.Display(null, i18n.GetInstance().getTranslation("VOUS_AVEZ_GAGNE_X_ENERGIE").Replace("{X}", $"{item.FirstReward?.Amount}"));
        }
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.POPUP_ENERGY_DISPLAY, new() { ["abtest"] = SavesManager.Instance.GetCurrentActiveProfileABGroup() }, true, true, true);
    }

    /// <summary>Who was sent to a small shop returns to where she came from.</summary>
    public static void OnPurchaseFeedbackClosed()
    {
        if (AIOInGameMiniShopPage.Instance is { IsShown: true } inGame)
            inGame.UIClick_NavigationGoBack();
        if (AIOMainMiniShopPage.Instance is { IsShown: true } main)
            main.UIClick_NavigationGoBack();
    }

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

    public static void CreditRewards(PurchaseData purchase)
    {
        foreach (var reward in purchase.ShopItem!.Rewards)
            Credit(purchase, reward);
    }

    /// <summary>The book that a purchase is counted for.</summary>
    public static AbstractBook? GetBook(int gameId, int bookId)
    {
        var progression = Progression.Instance;
        return !ConfigSettings.Settings.aioBuild ? progression.CurrentGame
            : bookId >= 0 ? progression.GetBook(bookId)
            : gameId >= 0 ? progression.GetGame(gameId)
            : null;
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

    private static void Credit(PurchaseData purchase, Reward reward)
    {
        var item = purchase.ShopItem!;
        void Track(string type, int amount, string detail) => TrackingSpooler.Instance.TrackReward("IAP", item.Id, item.Title, type, amount, detail);
        void Refuse(string details) => Log(LogLevel.ERROR, $"CreditRewards: {reward.RewardType}", details);
        var progression = Progression.Instance;
        var book = progression.GetBook(purchase.BookId);
        switch (reward.RewardType)
        {
            case RewardTypeEnum.MINI_SERIES when !purchase.IsAiOBook:
                Refuse("Can't credit reward of this type for non migrated story.");
                break;
            case RewardTypeEnum.MINI_SERIES:
                int id = item.IsDefaultTypeMiniSeries ? purchase.BookId : item.FirstReward!.BookId;
                if (progression.GetBook(id) is { } series)
                {
                    series.SetAsPaid();
                    Track("MiniSeries", 1, $"{id}");
                }
                else
                    Refuse($"Can't find book with id:{id}");
                break;
            case RewardTypeEnum.SIDE_STORY when FindSideStory(purchase, reward) is { } story:
                story.SetAsPaid(isPack: false);
                Track("VY", 1, $"{story.ID}");
                break;
            case RewardTypeEnum.SIDE_STORY:
                Refuse($"Can't find side story with id:{(purchase.IsAiOBook ? reward.BookId : purchase.StoryId)} and game id: {purchase.GameId}");
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK when purchase.IsAiOBook:
                Refuse($"Inconsistency: {reward.RewardType} are for non migrated retrocompatibility only, don't use on AiO book.");
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK when !item.IsDefaultTypeSideStoriesPack:
                Refuse("Inconsistency: SIDE_STORIES_PACK should be used in the unique default pack ONLY. Don't use the reward type elsewhere.");
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK when book != null:
                book.BookGame.PaySideStoriesPack();
                Track("VYPack", 1, $"{purchase.BookId}");
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK:
                Refuse($"Could not get AbstractBookProgressionGraphItem book or AbstractBookProgressionGraphItem.BookGame from purchaseData.BookId ({purchase.BookId})");
                break;
            case RewardTypeEnum.SECRET_SCENE:
                Track("SecretScene", 1, TrackingSpooler.GetProgressDetails());
                if (ConfigSettings.Settings.aioBuild)
                    AIOUnlockSecretScene.Instance?.UI_PlaySecretScene();
                else
                    UI_SecretSceneSelector.Instance?.GoToSecretScene();
                break;
            case RewardTypeEnum.DAILY_LOGIN_BONUS:
                var gifts = RewardsManager.DailyLoginBonusController;
                Track("DailyLoginBonusSaving", 1, $"{gifts.PreviousLevel}");
                gifts.PurchaseSavingSuccess();
                break;
            case RewardTypeEnum.CURRENCY:
                if (reward.CurrencyType == Currencies.CurrencyTypeEnum.Diamond)
                    CurrencyManager.Instance.AddCurrencyAmount(reward.CurrencyType, (int)reward.Amount);
                Track($"{reward.CurrencyType}", (int)reward.Amount, $"{reward.Amount}x{reward.CurrencyType}");
                break;
        }
    }

    /// <summary>The general offer says for which story it was bought; any other one names its own.</summary>
    private static SideStory? FindSideStory(PurchaseData purchase, Reward reward)
    {
        var progression = Progression.Instance;
        return purchase.IsAiOBook && !purchase.ShopItem!.IsDefaultTypeSideStory
            ? progression.GetBook(reward.BookId) as SideStory
            : progression.GetBook(purchase.BookId) as SideStory ?? progression.GetBook(purchase.BookId)?.BookGame.GetSideStory(purchase.StoryId);
    }
}
