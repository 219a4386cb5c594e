/*
 * Joins two sources that become ready at different times: the catalogue from remote config and the
 * products from the platform's store. Init subscribes to the config; the first valid catalogue
 * leads from OnRemoteConfigUpdate to InitIAP, and the store answers through OnInitialized or
 * OnInitializeFailed, which tries again. Later catalogues go through RefreshCatalogue, which waits
 * for the store and requests the products it lacks. _currentState decides which of these paths an
 * update takes, so Init has to run before an update arrives. Pages subscribe through the static
 * register methods, and Delivery waits for the purchase state that OpenForReaders sets.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Sells the items of the shop's catalogue, one at a time. It registers their products in the platform's store, which has the prices,
/// and notifies the shop pages of changes.
/// </summary>
internal sealed partial class Bank : IRemoteConfigListener
{
    /// <summary>
    /// Used for both retries: opening the store and requesting extra products.
    /// </summary>
    private const double SecondsToRetry = 0.5;

    private readonly IStore _store = Services.Find<IStore>() ?? Services.Get<DesktopStore>();
    private readonly Delivery _delivery;
    /// <summary>
    /// Ids waiting for the next request. As a set it merges ids that several catalogue updates add;
    /// a failed request puts its ids back.
    /// </summary>
    private readonly HashSet<string> _extraIAPsToBeFetched = [];
    /// <summary>
    /// Init subscribes with this key and OnRemoteConfigUpdate looks it up, so both have to use the
    /// same value.
    /// </summary>
    private readonly string _remoteConfigShopKey =
        ConfigSettings.Settings is { testBuild: true, remoteConfigForceUseLocalStaticConfig: false } ? "shop_test" : "shop";

    private InitState _currentState = InitState.UNKNOWN;
    /// <summary>
    /// Cleared only after a catalogue was read successfully, so a failed first update doesn't use
    /// up the tracking call.
    /// </summary>
    private bool _isFirstShopModelUpdateOfSession = true;
    private bool _fetchingExtraProducts;
    private bool _isPlayerConnectedOnAIO;
    private Routine? _retryingInitIAPRoutine;
    private Routine? _delayedFetchExtraIAPsRoutine;

    public Bank() => _delivery = new(this, _store);

    public enum InitState { INSTANCE_INITIALIZED, STORE_INITIALIZING, STORE_INITIALIZED, RETRY_STORE_INIT, UNKNOWN }

    private event Action<PurchaseState>? OnShopPurchaseStateUpdate;

    private event Callback? OnShopModelUpdate;

    private event Callback? OnShopItemAvailabilityUpdate;

    public static Bank Instance => Services.Get<Bank>();

    /// <summary>Notifications about new offers in the shop.</summary>
    public NotificationsHandler NotificationsHandler { get; } = new(nameof(Bank));

    /// <summary>Call once, when the app starts.</summary>
    public void Init()
    {
        // A second call would subscribe to the config and to the timed offers again.
        if (_currentState != InitState.UNKNOWN)
            return;
        // Set before subscribing, so that an update arriving during the registration would find
        // this state and not UNKNOWN, which only logs an error.
        _currentState = InitState.INSTANCE_INITIALIZED;
        FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(this, _remoteConfigShopKey);
        TimedOfferController.Instance.OnTimedOfferUpdate += UpdateShopItemAvailability;
    }

    /// <summary>Opens the store. The catalogue has to be loaded by then, because the store needs its products.</summary>
    public void InitIAP()
    {
        // Lets through the first opening and a retry; a call while the store is opening or open
        // does nothing.
        if (_currentState is not (InitState.INSTANCE_INITIALIZED or InitState.RETRY_STORE_INIT))
            return;
        // Must precede Open: OnInitializeFailed schedules a retry only in this state, and a
        // callback during Open would otherwise have its state overwritten.
        _currentState = InitState.STORE_INITIALIZING;
        Log.Debug(nameof(InitIAP), "Call to IAP initialize");
        _store.Open(this, ShopModel.Instance.IAPids);
    }

    public void OnInitialized()
    {
        Log.Debug(nameof(OnInitialized), "Success");
        // Set first, because GetStoreProduct returns null in any other state and RefreshCatalogue
        // is waiting for this one.
        _currentState = InitState.STORE_INITIALIZED;
        UpdateAllShopitemsAvailability();        // the reader may have connected while there were no prices yet
        VantorRoutineHost.Start(OpenForReaders());
    }

    public void OnInitializeFailed(string reason)
    {
        Log.Error(nameof(OnInitializeFailed), $"InitializationFailureReason:{reason}");
        // A failure reported in another state is only logged, so it can't take an open store back
        // to retrying.
        if (_currentState != InitState.STORE_INITIALIZING)
            return;
        _currentState = InitState.RETRY_STORE_INIT;
        // InitIAP accepts the state set above. Each further failure comes back here, so the
        // attempts go on without a limit.
        Restart(ref _retryingInitIAPRoutine, InitIAP);
    }

    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys)
    {
        if (!updatedKeys.TryGetValue(_remoteConfigShopKey, out long hash))
            return;
        var node = Json.Parse(FirebaseRemoteConfigHandler.Instance.GetConfigValue(_remoteConfigShopKey), _remoteConfigShopKey);
        // After a failure neither the state changes nor are the pages notified; the next update is
        // handled as if this one hadn't come.
        if (!ShopModel.Instance.DeserializeFromJSONNode(node, hash))
        {
            Log.Error(nameof(OnRemoteConfigUpdate), "Model deserialization failed!");
            return;
        }
        if (_isFirstShopModelUpdateOfSession)
            ShopModel.Instance.SendNewSegmentationTracking();
        _isFirstShopModelUpdateOfSession = false;
        switch (_currentState)
        {
            // First catalogue: InitIAP moves the state on, so the next update takes another case.
            // The offers are created before the pages are notified, so that they find them.
            case InitState.INSTANCE_INITIALIZED:
                InitIAP();
                TimedOfferController.Instance.CreateTimedOffers();
                OnShopModelUpdate?.Invoke();
                break;
            // The store was opened with the ids of an earlier catalogue, so products that are new
            // in this one have to be requested separately.
            case InitState.STORE_INITIALIZING or InitState.STORE_INITIALIZED:
                VantorRoutineHost.Start(RefreshCatalogue());
                break;
            case InitState.UNKNOWN:
                Log.Error(nameof(OnShopModelUpdate), "Bank should be initialized (Init()) before it can receive model update events.");
                break;
        }
    }

    /// <summary>Reads the reader's purchases and the date of her registration from an answer of the game server.</summary>
    public void OnConnect(Json serverData)
    {
        // Purchases and registration date are set before the availability is updated, so that the
        // update can take them into account.
        ShopItemsPurchased.Instance.DeserializeServerData(serverData);
        if (serverData["reg"].Long is { } date)
            TimedOfferController.Instance.SetPlayerRegisterationDate(date);
        UpdateAllShopitemsAvailability();
    }

    /// <summary>Only needed in the multi-story app, where the reader is connected before she opens a book.</summary>
    public void RegisterToConnectEvent()
    {
        // Removing first keeps a single subscription however often this is called; removing an
        // absent handler has no effect.
        UnRegisterToConnectEvent();
        if (ConfigSettings.Settings.aioBuild)
            SavesRetrieverHelper.OnPlayerConnectedEvent += OnPlayerConnected;
    }

    public void UnRegisterToConnectEvent() => SavesRetrieverHelper.OnPlayerConnectedEvent -= OnPlayerConnected;

    /// <summary>Whether the reader is connected to the game server. Before that she can't buy anything.</summary>
    public bool IsPlayerConnected() =>
        ConfigSettings.Settings.aioBuild ? _isPlayerConnectedOnAIO : Progression.Instance.CurrentBook is { BookGame.IsGameConnected: true };

    public void UpdateAllShopitemsAvailability()
    {
        if (ShopModel.Instance.UpdateAllShopitemsAvailability())
            OnShopItemAvailabilityUpdate?.Invoke();
    }

    public void UpdateShopItemAvailability(string shopItemId)
    {
        if (ShopModel.Instance.UpdateShopItemAvailability(shopItemId))
            OnShopItemAvailabilityUpdate?.Invoke();
    }

    /// <param name="purchasableId">Id of the product, starting with the bundle id of the app.</param>
    public StoreProduct? GetStoreProduct(string purchasableId)
    {
        if (_currentState == InitState.STORE_INITIALIZED)
            return _store.Find(purchasableId);
        Log.Error(nameof(GetStoreProduct), "Bank not initialized yet.");
        return null;
    }

    public static bool IsStarterPackAvailable() => ShopModel.Instance.EarlyBirdShopItem != null;

    public void ClearNotification() => NotificationsHandler.ClearNotifications(notifyListeners: true);

    // A listener is called once when it is registered, then after each change.

    public static void RegisterToShopPurchaseStateUpdateEvent(IShopPurchaseStateUpdateListener listener)
    {
        Instance.OnShopPurchaseStateUpdate += listener.OnShopPurchaseStateUpdate;
        listener.OnShopPurchaseStateUpdate(Instance.CurrentPurchaseState);
    }

    /// <summary>
    /// Delegates are compared by target and method, so this needs the same listener object that was
    /// registered.
    /// </summary>
    public static void UnRegisterToShopPurchaseStateUpdateEvent(IShopPurchaseStateUpdateListener listener) =>
        Instance.OnShopPurchaseStateUpdate -= listener.OnShopPurchaseStateUpdate;

    public static void RegisterToShopUpdateEvent(IShopModelUpdateListener listener)
    {
        Instance.OnShopModelUpdate += listener.OnShopModelUpdate;
        listener.OnShopModelUpdate();
    }

    public static void UnRegisterToShopUpdateEvent(IShopModelUpdateListener listener) => Instance.OnShopModelUpdate -= listener.OnShopModelUpdate;

    public static void RegisterToShopItemAvailabilityUpdateEvent(IShopItemAvailabilityUpdateListener listener)
    {
        Instance.OnShopItemAvailabilityUpdate += listener.OnShopItemAvailabilityUpdate;
        listener.OnShopItemAvailabilityUpdate();
    }

    public static void UnRegisterToShopItemAvailabilityUpdateEvent(IShopItemAvailabilityUpdateListener listener) =>
        Instance.OnShopItemAvailabilityUpdate -= listener.OnShopItemAvailabilityUpdate;

    /// <summary>
    /// Runs the action after the delay and cancels a wait already held in the same field. Calls at
    /// 0 and 0.3 seconds thus give one run, at 0.8. The action may call Restart for its own field,
    /// because it is the last step of the routine that would be stopped.
    /// </summary>
    private static void Restart(ref Routine? delay, Action then)
    {
        async Coroutine WaitAndGoOn()
        {
            await Wait.RealSeconds(SecondsToRetry);
            then();
        }
        VantorRoutineHost.Stop(delay);
        delay = VantorRoutineHost.Start(WaitAndGoOn());
    }

    /// <summary>
    /// Delivery shows and reports nothing until the state is READY, so paid purchases wait for both
    /// the open store and the connected reader.
    /// </summary>
    private async Coroutine OpenForReaders()
    {
        await Wait.Until(IsPlayerConnected);
        CurrentPurchaseState = PurchaseState.READY;
    }

    private void OnPlayerConnected() => _isPlayerConnectedOnAIO = true;

    private async Coroutine RefreshCatalogue()
    {
        await Wait.Until(() => _currentState == InitState.STORE_INITIALIZED);
        // Ids the open store doesn't know. Before it is open this check would say nothing useful,
        // hence the wait above.
        _extraIAPsToBeFetched.UnionWith(ShopModel.Instance.IAPids.Where(id => _store.Find(id) == null));
        FetchExtraIAPs();
        TimedOfferController.Instance.CreateTimedOffers();
        // The result is ignored, because the pages are notified below in either case.
        ShopModel.Instance.UpdateAllShopitemsAvailability();
        OnShopModelUpdate?.Invoke();
    }

    /// <summary>Requests new products from the store. Only one request runs at a time; products that are added meanwhile are requested afterwards.</summary>
    private void FetchExtraIAPs()
    {
        // Looks again every half second until the running request has ended, then sends what has
        // been collected.
        if (_fetchingExtraProducts)
        {
            Restart(ref _delayedFetchExtraIAPsRoutine, FetchExtraIAPs);
            return;
        }
        if (_extraIAPsToBeFetched.Count == 0)
            return;
        // The copy is needed for a failure, while the emptied set collects new ids. If a and b are
        // requested, c is added and the request fails, the next one asks for all three.
        string[] asked = [.. _extraIAPsToBeFetched];
        _extraIAPsToBeFetched.Clear();
        // Set before Fetch, or a callback during that call would have its reset overwritten and
        // block later requests.
        _fetchingExtraProducts = true;
        _store.Fetch(asked,
            () =>
            {
                _fetchingExtraProducts = false;
                // Items may depend on the products that have just arrived, so the availability is
                // worked out again.
                UpdateAllShopitemsAvailability();
            },
            reason =>
            {
                Log.Error("OnFetchExtraIAPFailed", $"InitializationFailureReason:{reason}");
                _extraIAPsToBeFetched.UnionWith(asked);
                // Without this reset the retry below would only keep rescheduling itself.
                _fetchingExtraProducts = false;
                Restart(ref _delayedFetchExtraIAPsRoutine, FetchExtraIAPs);
            });
    }
}
