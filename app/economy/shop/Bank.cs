/*
 * Takes a purchase through the platform's store, if it is an in-app product, then to the game
 * server, and hands out the rewards. OnRemoteConfigUpdate loads the catalogue and makes the bank
 * READY. StartPurchase refuses everything in another state, Validate sends the request, and its
 * answer leads to Credit or OnPurchaseFailed. CurrentPurchaseState thus works as a lock against a
 * second purchase, and each way out of a started one has to set it back to READY.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sells what the catalogue lists, one thing at a time. The game server takes the price, and what it has given is credited here.</summary>
internal sealed class Bank : IRemoteConfigListener
{
    /// <summary>
    /// A store purchase goes from READY to PURCHASING, VALIDATING and back to READY; any other
    /// skips PURCHASING. UNKNOWN is left with the first catalogue that can be read and isn't
    /// entered again.
    /// </summary>
    public enum PurchaseState { READY, PURCHASING, VALIDATING, UNKNOWN }

    /// <summary>The catalogue is another one.</summary>
    private event Callback? OnShopModelUpdate;

    public static Bank Instance => Services.Get<Bank>();

    /// <summary>Nothing can be bought before there is a catalogue.</summary>
    public PurchaseState CurrentPurchaseState { get; private set; } = PurchaseState.UNKNOWN;

    /// <summary>
    /// The test catalogue needs both settings: a test build with
    /// remoteConfigForceUseLocalStaticConfig set still gets "shop".
    /// </summary>
    private static string Document => ConfigSettings.Settings is { testBuild: true, remoteConfigForceUseLocalStaticConfig: false } ? "shop_test" : "shop";

    /// <summary>Once, at the start of the app.</summary>
    public void Init() => FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(this, Document);

    /// <summary>The listener is called at once, then whenever the catalogue is another one.</summary>
    public static void RegisterToShopUpdateEvent(IShopModelUpdateListener listener)
    {
        // The immediate call lets a listener that comes after the first catalogue catch up. The
        // event holds on to the listener until UnRegisterToShopUpdateEvent is called, so each
        // registration needs its counterpart.
        Instance.OnShopModelUpdate += listener.OnShopModelUpdate;
        listener.OnShopModelUpdate();
    }

    public static void UnRegisterToShopUpdateEvent(IShopModelUpdateListener listener) => Instance.OnShopModelUpdate -= listener.OnShopModelUpdate;

    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys)
    {
        if (!updatedKeys.ContainsKey(Document))
            return;
        // If the catalogue can't be read, neither the state nor the listeners are touched; a bank
        // that is still UNKNOWN stays closed.
        if (!ShopModel.Instance.DeserializeFromJSONNode(Json.Parse(FirebaseRemoteConfigHandler.Instance.GetConfigValue(Document), Document)))
        {
            Log(LogLevel.ERROR, nameof(OnRemoteConfigUpdate), "Model deserialization failed!");
            return;
        }
        // Only UNKNOWN is lifted. A catalogue that arrives in the middle of a purchase must not
        // set READY, or a second purchase could start beside the first.
        if (CurrentPurchaseState == PurchaseState.UNKNOWN)
            CurrentPurchaseState = PurchaseState.READY;
        OnShopModelUpdate?.Invoke();
    }

    /// <summary>Whether the reader can pay is for the caller to know.</summary>
    /// <param name="sideStoryToBuy">Its index in the game; 0 for anything else.</param>
    public void StartPurchase(bool isAiOBook, ShopItem? shopItem, int sideStoryToBuy, int gameId, int bookToPurchase)
    {
        if (CurrentPurchaseState != PurchaseState.READY)
        {
            Log(LogLevel.ERROR, nameof(StartPurchase), "Fail: Bank is not ready for purchase.");
            return;
        }
        if (shopItem == null)
        {
            Log(LogLevel.ERROR, nameof(StartPurchase), "Fail: Shopitem is null. Cannot buy null item.");
            return;
        }
        // The id is made once per purchase and travels with it through the store to the server.
        var purchase = new Purchase(shopItem, isAiOBook, sideStoryToBuy, gameId, bookToPurchase, $"{Guid.NewGuid():N}");
        Log(LogLevel.DEBUG, nameof(StartPurchase), $"Initiate purchase shopItem: {shopItem.Id}");
        if (!shopItem.cost.IsIAPPurchase)
        {
            Validate(purchase);
            return;
        }
        // Checked before the state changes, so this return leaves the bank READY.
        if (!PlatformStore.Sells(shopItem.cost.productInAppId))
        {
            Log(LogLevel.ERROR, nameof(StartPurchase), "Fail: Not purchasing product, either is not found or is not available for purchase");
            return;
        }
        CurrentPurchaseState = PurchaseState.PURCHASING;
        // If the store reports hasFailed as false, OnPurchaseFailed shows no message but still
        // frees the bank.
        PlatformStore.Buy(shopItem.cost.productInAppId, () => Validate(purchase), hasFailed => OnPurchaseFailed(purchase, hasFailed));
    }

    /// <summary>The game server has the last word, also about what the store has been paid for.</summary>
    private void Validate(Purchase purchase)
    {
        CurrentPurchaseState = PurchaseState.VALIDATING;
        // For a book id that Progression doesn't know, the current book stands in. If there is
        // none either, the request carries the general save id.
        var book = Progression.Instance.GetBook(purchase.BookId) ?? Progression.Instance.CurrentBook;
        var form = new RequestForm
        {
            ["id"] = book?.GetJIDFromSave() ?? SavesManager.Instance.GetSaveId(),
            ["item"] = purchase.Item.Id,
            ["book"] = purchase.BookId.ToString(CultureInfo.InvariantCulture),
            ["story"] = purchase.StoryId.ToString(CultureInfo.InvariantCulture),
            ["tid"] = purchase.Transaction,
        };
        // Both callbacks have to call this first; a path that left it out would keep the loading
        // cover up.
        Action uncover = LoadingManager.Instance.Cover().Dispose;
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.SHOP_BUY),
            form,
            answer =>
            {
                uncover();
                // Compared as text: any value other than "1" is a failure, even though the server
                // did answer.
                if (answer["ok"].Text != "1")
                {
                    OnPurchaseFailed(purchase, hasFailed: true);
                    return;
                }
                // Released before the crediting, so an exception while a reward is handed out
                // doesn't leave the bank stuck in VALIDATING.
                CurrentPurchaseState = PurchaseState.READY;
                Credit(purchase);
            },
            () =>
            {
                uncover();
                OnPurchaseFailed(purchase, hasFailed: true);
            },
            book: book);
    }

    private void OnPurchaseFailed(Purchase purchase, bool hasFailed)
    {
        if (hasFailed)
            UI_Alert.StaticDisplay(null, $"{i18n.GetInstance().getTranslation("PURCHASE_FAIL_TITLE")}\n{i18n.GetInstance().getTranslation("PURCHASE_FAILED_RESP_GP")}");
        // The selector of secret scenes is told about the end of its purchase even when no message
        // was shown.
        if (purchase.Item.Id == ShopItem.DEFAULT_SHOP_ITEM_SECRET_SCENE_ID)
            UI_SecretSceneSelector.Instance?.OnPurchaseFail();
        CurrentPurchaseState = PurchaseState.READY;
    }

    /// <summary>
    /// Runs only after the server's "ok". The cost is booked once per item, before its rewards,
    /// however many there are.
    /// </summary>
    private static void Credit(Purchase purchase)
    {
        CurrencyManager.Instance.SpendCost(purchase.Item.cost);
        TrackingSpooler.Instance.TrackCurrencies();
        foreach (var reward in purchase.Item.Rewards)
            Credit(purchase, reward);
    }

    /// <summary>
    /// A reward is credited only if its type and its condition both fit. When the condition fails,
    /// the switch falls to the default case: a MINI_SERIES bought with IsAiOBook false, for
    /// example, is logged and not credited.
    /// </summary>
    private static void Credit(Purchase purchase, Reward reward)
    {
        void Track(string type, int amount, string detail) => TrackingSpooler.Instance.TrackReward("IAP", purchase.Item.Id, "", type, amount, detail);
        var progression = Progression.Instance;
        switch (reward.RewardType)
        {
            case RewardTypeEnum.SECRET_SCENE:
                Track("SecretScene", 1, TrackingSpooler.GetProgressDetails());
                if (ConfigSettings.Settings.aioBuild)
                    AIOUnlockSecretScene.Instance?.UI_PlaySecretScene();
                else
                    UI_SecretSceneSelector.Instance?.GoToSecretScene();
                break;
            case RewardTypeEnum.SIDE_STORY when FindSideStory(purchase, reward) is { } story:
                story.SetAsPaid(isPack: false);
                Track("VY", 1, $"{story.ID}");
                break;
            case RewardTypeEnum.SIDE_STORIES_PACK when !purchase.IsAiOBook && progression.GetBook(purchase.BookId)?.BookGame is { } game:
                game.PaySideStoriesPack();
                Track("VYPack", 1, $"{purchase.BookId}");
                break;
            case RewardTypeEnum.MINI_SERIES when purchase.IsAiOBook && progression.GetBook(purchase.BookId) is { } book:
                book.SetAsPaid();
                Track("MiniSeries", 1, $"{book.ID}");
                break;
            case RewardTypeEnum.CURRENCY:
                // Only diamonds are added to the balance here; for other currencies this case does
                // the tracking alone.
                if (reward.CurrencyType == Currencies.CurrencyTypeEnum.Diamond)
                    CurrencyManager.Instance.AddCurrencyAmount(reward.CurrencyType, (int)reward.Amount);
                Track($"{reward.CurrencyType}", (int)reward.Amount, $"{reward.Amount}x{reward.CurrencyType}");
                break;
            default:
                Log(LogLevel.ERROR, $"CreditRewards: {reward.RewardType}", $"Can't credit this for book {purchase.BookId} of game {purchase.GameId}");
                break;
        }
    }

    /// <summary>
    /// An AiO purchase of any item but the default side story item takes the book named by the
    /// reward. Otherwise the purchase decides: its book, if that is itself a side story, or else
    /// the story at StoryId in that book's game. With BookId 7 an ordinary book and StoryId 2, that
    /// is story 2 of book 7's game. Null makes the caller log an error instead of crediting.
    /// </summary>
    private static SideStory? FindSideStory(Purchase purchase, Reward reward)
    {
        var progression = Progression.Instance;
        return purchase.IsAiOBook && purchase.Item.Id != ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORY_ID
            ? progression.GetBook(reward.BookId) as SideStory
            : progression.GetBook(purchase.BookId) as SideStory ?? progression.GetBook(purchase.BookId)?.BookGame.GetSideStory(purchase.StoryId);
    }

    private static void Log(LogLevel level, string infos, string details) => LogManager.Instance.Log(nameof(Bank), level, infos, details);

    /// <param name="Transaction">Sent again, it isn't paid twice.</param>
    private sealed record Purchase(ShopItem Item, bool IsAiOBook, int StoryId, int GameId, int BookId, string Transaction);
}
