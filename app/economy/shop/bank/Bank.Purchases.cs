using Corvelle.Engine;

namespace Corvelle;

/// <summary>One purchase from the tap to the payment. What is paid in a currency is there at once; what is paid in the store is left to <see cref="Delivery"/>.</summary>
internal sealed partial class Bank
{
    private const string BANK_PURCHASE_ERROR = "PURCHASE_FAIL_TITLE";
    private const string BANK_PURCHASE_ERROR_RESP = "PURCHASE_FAILED_RESP_GP";

    private PurchaseData? _currentPurchase;

    public enum PurchaseState { READY, PURCHASING, VALIDATING, UNKNOWN }

    /// <summary>Nothing can be bought before the store is open and the reader is connected.</summary>
    public PurchaseState CurrentPurchaseState
    {
        get;
        set
        {
            field = value;
            if (value == PurchaseState.READY)
                _currentPurchase = null;
            OnShopPurchaseStateUpdate?.Invoke(value);
        }
    } = PurchaseState.UNKNOWN;

    /// <summary>Whether the reader can pay is for the caller to know.</summary>
    /// <param name="sideStoryToBuy">Its index in the game; 0 for anything else.</param>
    /// <param name="gameId">-1 for what needs no game; so it is with the book.</param>
    public void StartPurchase(bool isAiOBook, ShopItem? shopItem, int sideStoryToBuy, int gameId, int bookToPurchase)
    {
        if (CurrentPurchaseState != PurchaseState.READY)
        {
            bool isSecondTap = CurrentPurchaseState != PurchaseState.UNKNOWN;
            Log.Add(isSecondTap ? LogLevel.WARNING : LogLevel.ERROR, nameof(StartPurchase), "Fail: Bank is not ready for purchase.");
            if (!isSecondTap)                    // else the first one still counts
                TellFailure(shopItem, Clock.LocalNow, null);
            return;
        }
        if (shopItem == null)
        {
            Log.Error(nameof(StartPurchase), "Fail: Shopitem is null. Cannot buy null item.");
            TellFailure(null, Clock.LocalNow, null);
            return;
        }
        var purchase = PurchaseData.Of(shopItem, isAiOBook, sideStoryToBuy, gameId, bookToPurchase);
        if (_delivery.IsBringing(purchase))
        {
            TellItComes();
            ReleaseWaitingPages(shopItem);
            return;
        }
        _currentPurchase = purchase;
        MyPrefs.SetString(VantorPrefs.LAST_SAVED_PURCHASE, $"{purchase}");
        Log.Debug(nameof(StartPurchase), $"Initiate purchase shopItem: {shopItem.serializeToJSONNode()} (sku:{shopItem.Cost.FullProductInAppId})"
            + $" with associated shop hash: {shopItem.AssociatedShopHash}; Shop id: {shopItem.AssociatedShopId}");
        if (!shopItem.IsIAPPurchase)
            VantorRoutineHost.Start(PayWithCurrency(purchase));
        else if (GetStoreProduct(shopItem.Cost.FullProductInAppId) is { IsAvailable: true } product)
        {
            PreferenceStore.Instance.Save();     // the program may end as soon as it is paid
            CurrentPurchaseState = PurchaseState.PURCHASING;
            Log.Debug(nameof(StartPurchase), $"Purchasing product asychronously: '{product.Id}'");
            _store.Buy(product);
        }
        else
        {
            Log.Error(nameof(StartPurchase), "Fail: Not purchasing product, either is not found or is not available for purchase");
            TellFailure(shopItem, purchase.PurchaseDate, PurchaseFailureReason.ProductUnavailable);
            CurrentPurchaseState = PurchaseState.READY;
        }
    }

    /// <summary>Something was paid in the store: just now, or before the app ended last time.</summary>
    public void ProcessPurchase(Payment payment)
    {
        Log.Debug(nameof(ProcessPurchase), $"Process purchase for product:{payment.Product.Id}");
        var purchase = FindPurchase(payment);
        if (CurrentPurchaseState == PurchaseState.PURCHASING)
            CurrentPurchaseState = PurchaseState.READY;
        if (purchase != null)
            _delivery.Begin(purchase with { Payment = payment });
        else
            Log.Error(nameof(ProcessPurchase), $"Nothing on sale belongs to {payment.Product.Id}; the transaction stays open.");
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailureReason reason)
    {
        Log.Debug(nameof(OnPurchaseFailed), $"Product: {product.Id}; failureReason: {reason}");
        var purchase = _currentPurchase ?? restoreCurrentPurchaseFromPrefs();
        if (purchase == null)
            Log.Error(nameof(OnPurchaseFailed), "Could not retrieve interrupted purchase data.");
        TellFailure(purchase?.ShopItem, purchase?.PurchaseDate ?? DateTime.MinValue, reason);
        CurrentPurchaseState = PurchaseState.READY;
    }

    /// <summary>Asks the store to tell again what was bought before.</summary>
    public void Restore()
    {
        if (_currentState != InitState.STORE_INITIALIZED)
            Log.Error(nameof(Restore), "Store not initialized.");
        else if (_store.Restore(isGoingOn => Log.Debug(nameof(Restore), $"Restore continuing: {isGoingOn}. If no further messages, no purchases available to restore.")))
            Log.Debug(nameof(Restore), "Restore process started.");
        else
            Log.Warning(nameof(Restore), $"Not supported on this platform: {Device.Instance.System}");
    }

    /// <summary>The game server takes the price and gives the goods. It books a transaction once, however often it is told of it.</summary>
    public static Coroutine<Json?> Report(PurchaseData purchase, string transaction) =>
        GetWWWCrypt.Ask(ConfigSettings.URL.SHOP_BUY, purchase.ToForm(transaction), book: Progression.Instance.GetBook(purchase.BookId));

    public static bool IsGranted(Json? answer) => answer?["ok"].Text == "1";

    public static void TellItComes() => VantorRoutineHost.Start(UI_Alert.Say(i18n.Translate("PURCHASE_PAID_COMES_LATER")));

    /// <summary>Says that it came to nothing. Who has changed her mind needn't be told.</summary>
    public static void TellFailure(ShopItem? item, DateTime date, PurchaseFailureReason? reason)
    {
        if (reason != PurchaseFailureReason.UserCancelled)
            ShowPurchaseError(date, BANK_PURCHASE_ERROR, reason);
        ReleaseWaitingPages(item);
    }

    private static PurchaseData? restoreCurrentPurchaseFromPrefs()
    {
        string text = MyPrefs.GetString(VantorPrefs.LAST_SAVED_PURCHASE);
        if (!string.IsNullOrWhiteSpace(text))
            return Read(Json.Parse(text, VantorPrefs.LAST_SAVED_PURCHASE));
        Log.Error(nameof(restoreCurrentPurchaseFromPrefs), $"The key {VantorPrefs.LAST_SAVED_PURCHASE} was not found.");
        return null;
    }

    private static PurchaseData? Read(Json node)
    {
        var purchase = new PurchaseData();
        if (purchase.DeserializeFromJsonNode(node))
            return purchase;
        Log.Error(nameof(restoreCurrentPurchaseFromPrefs), $"Failed deserializing json node: {node}");
        return null;
    }

    private static void OnSecretScenePurchaseFailed() => UI_SecretSceneSelector.Instance?.OnPurchaseFail();

    private static void ShowPurchaseError(DateTime date, string errorOrigin, PurchaseFailureReason? reason)
    {
        string why = reason == null ? "" : $"{i18n.Translate($"PURCHASE_FAIL_{reason}".ToUpperInvariant())}\n";
        string when = date == DateTime.MinValue ? "" : $"({date.ToString(DateParser.GetCurrentCultureInfo())})\n";
        UI_Alert.StaticDisplay(ContactUs.ShowContact, $"{i18n.Translate(errorOrigin)}\n{why}{when}{i18n.Translate(BANK_PURCHASE_ERROR_RESP)}");
    }

    /// <summary>Who waits for a purchase can do something else.</summary>
    private static void ReleaseWaitingPages(ShopItem? item)
    {
        if (item is null or { IsDefaultTypeSecretScene: true })
            OnSecretScenePurchaseFailed();
        if (item is { IsDefaultTypeDailyLoginBonusSaving: true })
            RewardsManager.DailyLoginBonusController.PurchaseSavingFailed();
    }

    /// <summary>By its product. What was begun last may have been something else.</summary>
    private PurchaseData? FindPurchase(Payment payment)
    {
        string product = payment.Product.Id;
        bool IsSoldBy(ShopItem? item) => item is { IsIAPPurchase: true } && item.Cost.FullProductInAppId == product;
        if (IsSoldBy(_currentPurchase?.ShopItem))
        {
            Log.Debug(nameof(FindPurchase), "Actual data in continuous flow");
            return _currentPurchase;
        }
        Log.Debug(nameof(FindPurchase), "Interrupted flow");
        if (OpenPurchases.Find(payment) is { HasValue: true } open)
            return Read(open);
        if (restoreCurrentPurchaseFromPrefs() is { } saved && IsSoldBy(saved.ShopItem))
            return saved;
        bool isMultiStory = ConfigSettings.Settings.aioBuild;
        bool SaysForWhat(Reward reward) => reward.RewardType == RewardTypeEnum.CURRENCY || isMultiStory && reward.BookId > 0;
        var item = ShopModel.Instance.ShopItems.Find(item => IsSoldBy(item) && item.Rewards.TrueForAll(SaysForWhat));
        return item == null ? null : PurchaseData.Of(item, isMultiStory, 0, -1, -1);
    }

    private async Coroutine PayWithCurrency(PurchaseData purchase)
    {
        CurrentPurchaseState = PurchaseState.VALIDATING;
        try
        {
            string transaction = $"{Guid.NewGuid():N}";
            Json? answer;
            using (LoadingManager.Instance.Cover())
            {
                answer = await Report(purchase, transaction) ?? await Report(purchase, transaction);     // the first answer may have been lost
                if (answer == null && purchase.ShopItem is { IsDefaultTypeDailyLoginBonusSaving: true })
                    answer = await RewardsManager.DailyLoginBonusController.AskWhetherSaved();
            }
            if (answer == null)
            {
                VantorRoutineHost.Start(UI_Alert.Say(i18n.Translate("ERROR_CONNEXION_SERVER")));     // it may have been bought: then the next try costs nothing
                ReleaseWaitingPages(purchase.ShopItem);
            }
            else if (IsGranted(answer))
                FinalizePurchase(purchase, answer);
            else
                Refuse(purchase, answer);
        }
        finally
        {
            CurrentPurchaseState = PurchaseState.READY;
        }
    }
}
