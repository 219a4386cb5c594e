using Corvelle.Engine;

namespace Corvelle;

/// <summary>A purchase from the tap to the payment. Payments in a currency are completed here, payments in the store by <see cref="Delivery"/>.</summary>
internal sealed partial class Bank
{
    private const string BANK_PURCHASE_ERROR = "PURCHASE_FAIL_TITLE";
    private const string BANK_PURCHASE_ERROR_RESP = "PURCHASE_FAILED_RESP_GP";

    private PurchaseData? _currentPurchase;

    public enum PurchaseState { READY, PURCHASING, VALIDATING, UNKNOWN }

    /// <summary>Unknown until the store is open and the reader is connected. A purchase can start only when it is ready.</summary>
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

    /// <summary>Starts a purchase. The caller has to check whether the reader's balance is sufficient.</summary>
    /// <param name="sideStoryToBuy">Index of the bonus story in its game; 0 if the item is anything else.</param>
    /// <param name="gameId">-1 if the item isn't for a certain game. The same is true for the book.</param>
    public void StartPurchase(bool isAiOBook, ShopItem? shopItem, int sideStoryToBuy, int gameId, int bookToPurchase)
    {
        if (CurrentPurchaseState != PurchaseState.READY)
        {
            bool isSecondTap = CurrentPurchaseState != PurchaseState.UNKNOWN;
            Log.Add(isSecondTap ? LogLevel.WARNING : LogLevel.ERROR, nameof(StartPurchase), "Fail: Bank is not ready for purchase.");
            if (!isSecondTap)                    // a second tap needs no message, because the first purchase is still running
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
            PreferenceStore.Instance.Save();     // the app may be closed right after the payment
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

    /// <summary>Called by the store for each payment that isn't completed: a new one, or one from before the last start of the app.</summary>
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

    /// <summary>Asks the store to report earlier purchases again.</summary>
    public void Restore()
    {
        if (_currentState != InitState.STORE_INITIALIZED)
            Log.Error(nameof(Restore), "Store not initialized.");
        else if (_store.Restore(isGoingOn =>
                Log.Debug(nameof(Restore), $"Restore continuing: {isGoingOn}. If no further messages, no purchases available to restore.")))
            Log.Debug(nameof(Restore), "Restore process started.");
        else
            Log.Warning(nameof(Restore), $"Not supported on this platform: {Device.Instance.System}");
    }

    /// <summary>Reports a purchase to the game server, which takes the price and credits the item. It does so only once for each transaction.</summary>
    public static Coroutine<Json?> Report(PurchaseData purchase, string transaction) =>
        GetWWWCrypt.Ask(ConfigSettings.URL.SHOP_BUY, purchase.ToForm(transaction), book: Progression.Instance.GetBook(purchase.BookId));

    public static bool IsGranted(Json? answer) => answer?["ok"].Text == "1";

    public static void TellItComes() => VantorRoutineHost.Start(UI_Alert.Say(i18n.Translate("PURCHASE_PAID_COMES_LATER")));

    /// <summary>Tells the reader that a purchase has failed, unless she has cancelled it herself.</summary>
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

    /// <summary>Enables the pages that have been waiting for the result of the purchase.</summary>
    private static void ReleaseWaitingPages(ShopItem? item)
    {
        if (item is null or { IsDefaultTypeSecretScene: true })
            OnSecretScenePurchaseFailed();
        if (item is { IsDefaultTypeDailyLoginBonusSaving: true })
            RewardsManager.DailyLoginBonusController.PurchaseSavingFailed();
    }

    /// <summary>Finds what was bought with a payment, by its store product, because the purchase that was started last may be another one.</summary>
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
                VantorRoutineHost.Start(UI_Alert.Say(i18n.Translate("ERROR_CONNEXION_SERVER")));     // if the server has booked it, the next try is free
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
