/*
 * Turns what happens in the app into named events with a Json object of parameters, and hands each
 * to TrackCustomEvent, which clones the object, adds the defaults chosen by its flags and queues
 * the result. Sending happens later, from that queue, so values read here are those of the moment
 * of the call. Purchases are the involved case: one purchase can queue up to three events, and
 * stored marks in MyPrefs decide whether it counts as the first or second. Story events share
 * PlaceOf for their position.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Events that are tracked in several places, or whose parameters have to be computed.</summary>
internal sealed partial class TrackingSpooler
{
    /// <summary>Products for secret scenes end with this.</summary>
    private const string SecretSceneProduct = "secret2";

    /// <summary>
    /// Read anew at each use, so an event carries the group of the profile that is active when it
    /// is queued, even if it is sent in a later run.
    /// </summary>
    private static string Group => SavesManager.Instance.GetCurrentActiveProfileABGroup();

    /// <summary>A purchase in the platform's store.</summary>
    /// <param name="ui">The screen on which it was offered.</param>
    /// <param name="book">The book for which it was bought.</param>
    public void TrackPurchase(string productID, decimal amount, string currency, string transactionID, string description,
        string ui, string shopId, string shopItemId, AbstractBook? book)
    {
        // Gives every event of this purchase the same three defaults and the same book, so they
        // can be compared with each other.
        void Track(string name, Json parameters) =>
            TrackCustomEvent(name, parameters, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true, book);

        // Shop and item are joined by a colon: shop "main" and item "pack" give "main:pack".
        string offer = $"{shopId}:{shopItemId}";
        // The call also stores a mark, so it must run exactly once per purchase. The early event
        // comes in addition to the general one: a first purchase queues PLAYER_IAP_FIRST and then
        // PLAYER_IAP, a third one only PLAYER_IAP.
        if (CountEarlyPurchase() is { } early)
        {
            Track(early, new()
            {
                ["moneyCurrency"] = currency,
                ["moneyIAP"] = amount,
                ["itemID"] = productID,
                ["promotionType"] = "",
                ["transactionID"] = transactionID,
                ["itemDescription"] = description,
                ["ui"] = ui,
                ["abtest"] = Group,
                ["liveopsItemID"] = offer,
            });
        }
        // Built separately from the early event because the keys differ: the transaction is under
        // storeTransactionID here, and two totals are added. The totals are taken as stored at
        // this moment, and store visits count as 1 if none are stored.
        var purchase = new Json
        {
            ["moneyCurrency"] = currency,
            ["moneyIAP"] = amount,
            ["itemID"] = productID,
            ["totalPurchases"] = MyPrefs.GetInt(VantorPrefs.IAP_TOTAL_PURCHASES),
            ["totalStoreVisits"] = MyPrefs.GetInt(VantorPrefs.SHOP_TOTAL_VISITS, 1),
            ["promotionType"] = "",
            ["storeTransactionID"] = transactionID,
            ["itemDescription"] = description,
            ["ui"] = ui,
            ["abtest"] = Group,
            ["liveopsItemID"] = offer,
        };
        Track(TrackingEvents.PLAYER_IAP, purchase);
        // The same object can be queued twice, because TrackCustomEvent adds its defaults to a
        // clone. The ordinal comparison is case-sensitive and independent of the device's
        // language: "pack_secret2" matches, "pack_Secret2" doesn't.
        if (productID.EndsWith(SecretSceneProduct, StringComparison.Ordinal))
            Track(TrackingEvents.SECRETSCENE_PURCHASE, purchase);
    }

    /// <summary>A purchase with energy or diamonds.</summary>
    /// <param name="ui">The screen on which it was offered.</param>
    public void TrackSecondaryPurchase(ShopItem boughtShopItem, string ui, AbstractBook? book)
    {
        // The price in game currency is also under moneyIAP, so only the currency entry tells what
        // the number counts. That entry and the group have other keys than in TrackPurchase:
        // currency and abtesting.
        var purchase = new Json
        {
            ["currency"] = $"{boughtShopItem.Cost.CostCurrencyType}",
            ["moneyIAP"] = boughtShopItem.Cost.CostAmount,
            ["itemID"] = boughtShopItem.Id,
            ["totalPurchases"] = MyPrefs.GetInt(VantorPrefs.IAP_TOTAL_SECONDARY_PURCHASES),
            ["promotionType"] = "",
            ["itemDescription"] = boughtShopItem.GetDescription(),
            ["ui"] = ui,
            ["abtesting"] = Group,
        };
        TrackCustomEvent(TrackingEvents.PLAYER_SECONDARY_IAP, purchase, trackCurrentProgress: true, trackCurrentBookAndSeason: true, book: book);
        // Here the type of the item decides, not the end of its ID. This second event also carries
        // the current energy, like the secret scene event of TrackPurchase, while the general one
        // above doesn't.
        if (boughtShopItem.IsDefaultTypeSecretScene)
            TrackCustomEvent(TrackingEvents.SECRETSCENE_PURCHASE, purchase,
                trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true, book);
    }

    public void TrackRated(float stars) => TrackCustomEvent(TrackingEvents.PLAYER_RATED, new() { ["stars"] = stars });

    public void TrackTutorialCompleted() =>
        TrackCustomEvent(TrackingEvents.GAME_TUTORIAL_COMPLETED, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    /// <summary>A chapter was read to its end.</summary>
    public void TrackProgress(int levelID) =>
        TrackCustomEvent(TrackingEvents.STORY_CHAPTER, new() { ["progressChapter"] = levelID }, trackCurrentEnergy: true, trackCurrentBookAndSeason: true);

    /// <param name="energytypeSpent">The kind of energy that the step has taken.</param>
    public void TrackProgress(int chapter, int scene, int phrase, string energytypeSpent)
    {
        // PlaceOf makes a new object on each call, so adding entries to it can't affect another
        // event.
        var step = PlaceOf(chapter, scene, phrase);
        step["energytypeSpent"] = energytypeSpent;
        TrackCustomEvent(TrackingEvents.STORY_STEP, step, trackCurrentEnergy: true, trackCurrentBookAndSeason: true);
    }

    public void TrackProgressChoice(int chapter, int scene, int phrase, int choice)
    {
        var answer = PlaceOf(chapter, scene, phrase);
        answer["influenceCount"] = 0;
        answer["choice"] = choice;
        TrackCustomEvent(TrackingEvents.STORY_CHOICE, answer, trackCurrentBookAndSeason: true);
    }

    public void TrackSecretSceneOpen(int chapter, int scene, int phrase) =>
        TrackCustomEvent(TrackingEvents.SECRETSCENE_OPEN, PlaceOf(chapter, scene, phrase), trackCurrentBookAndSeason: true);

    public void TrackConsentPopupDisplay(bool fromSettingsMenu) =>
        TrackCustomEvent(TrackingEvents.CONSENT_POPUP_DISPLAY, new() { ["source"] = fromSettingsMenu ? "Settings_Page" : "Homepage" });

    /// <param name="name">The story to which the page belongs.</param>
    public void TrackNavigationEvent(string category, string pageName, string? name, AbstractBook? book) =>
        TrackCustomEvent(TrackingEvents.PLAYER_NAVIGATION, new()
        {
            ["tab"] = category,
            ["page"] = pageName,
            ["stories"] = name,
            ["book"] = name,
            ["book_id"] = book == null ? NoBook : $"{book.ID}",
        });

    /// <summary>The reader was assigned to the group that gets this shop.</summary>
    public void TrackNewSegmentation(string shopId) => TrackCustomEvent(TrackingEvents.SEGMENTATION_ELIGIBILITY, new() { ["shopID"] = shopId });

    public void TrackReward(string sourceType, string sourceId, string sourceDetail, string rewardType, int rewardAmount, string rewardDetail) =>
        TrackCustomEvent(TrackingEvents.REWARD, new()
        {
            ["source_type"] = sourceType,
            ["source_id"] = sourceId,
            ["source_detail"] = sourceDetail,
            ["reward_type"] = rewardType,
            ["reward_quantity"] = rewardAmount,
            ["reward_detail"] = rewardDetail,
        });

    /// <param name="applyAdsMultiplier">Whether an ad has doubled the rewards. The detail still contains the original ones.</param>
    public void TrackRewards(string sourceType, string sourceId, string sourceDetail, IEnumerable<Reward> rewardsList, bool applyAdsMultiplier)
    {
        // Each reward becomes an event of its own, and an empty list queues nothing.
        foreach (var reward in rewardsList)
        {
            // The cast applies to the amount before the doubling, so any fraction is cut off
            // first. With an ad, 5 of Diamond gives the quantity 10 and the detail "5xDiamond x2
            // (ads watched)"; without one, 5 and "5xDiamond".
            TrackReward(sourceType, sourceId, sourceDetail, $"{reward.CurrencyType}", (int)reward.Amount * (applyAdsMultiplier ? 2 : 1),
                $"{reward.Amount}x{reward.CurrencyType}{(applyAdsMultiplier ? " x2 (ads watched)" : "")}");
        }
    }

    public void TrackCurrencies() => TrackCustomEvent(TrackingEvents.CURRENCIES, new()
    {
        ["energyBonus"] = Energie.AiOBonusEnergy,
        ["diamond"] = CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond),
    });

    private static Json PlaceOf(int chapter, int scene, int phrase) =>
        new() { ["progressChapter"] = chapter, ["progressScene"] = scene, ["progressPhrase"] = phrase };

    /// <summary>Returns the special event of the first or second purchase; null for later ones.</summary>
    private static string? CountEarlyPurchase()
    {
        // The order matters: the first key that isn't stored yet decides the event, so the mark
        // for the first purchase must stand before that for the second.
        var events = new[]
        {
            (VantorPrefs.IAP_FIRST_PURCHASE, TrackingEvents.PLAYER_IAP_FIRST),
            (VantorPrefs.IAP_SECOND_PURCHASE, TrackingEvents.PLAYER_IAP_SECOND),
        };
        // With no key stored, the first is set and its event returned. The next call skips that
        // key, and sets and returns the second. From then on the loop runs through and the result
        // is null.
        foreach (var (key, name) in events)
        {
            if (MyPrefs.HasKey(key))
                continue;
            // Only the presence of the key is tested, never its value. Without this mark, every
            // later purchase would be reported as the same early one.
            MyPrefs.SetInt(key, 1);
            return name;
        }
        return null;
    }
}
