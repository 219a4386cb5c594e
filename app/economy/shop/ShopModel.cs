using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The catalogue: everything that is on sale, as the remote configuration has it.</summary>
internal sealed class ShopModel : ShopObject
{
    public const string SHOP_ITEMS_FIELD = "shopItems";

    private string _lastTrackedShopId = "";

    public static ShopModel Instance
    {
        get
        {
            var model = Services.Get<ShopModel>();
            if (!string.IsNullOrWhiteSpace(model.Id))
                model.SendNewSegmentationTracking();
            return model;
        }
    }

    /// <summary>In the catalogue's order; the offers for single books that somebody has asked for follow.</summary>
    public List<ShopItem> ShopItems { get; private set; } = [];

    /// <summary>What all bonus stories of a game cost, where the game has a server of its own.</summary>
    public ShopItem? SideStoriesPackDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID);

    public ShopItem? SecretSceneDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_SECRET_SCENE_ID);

    /// <summary>What it costs to keep a broken series of daily gifts.</summary>
    public ShopItem? DailyLoginBonusSavingDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING);

    public List<ShopItem> MiniSeriesShopItems => ShopItems.FindAll(static item => item is { IsMiniSeriesPass: true, IsAvailable: true });

    public List<ShopItem> SideStoriesShopItems => ShopItems.FindAll(static item => item is { IsSideStory: true, IsAvailable: true });

    /// <summary>Whether they can be had now or not.</summary>
    public List<ShopItem> TimedOffersShopItems => ShopItems.FindAll(static item => item.IsTimedOffer);

    /// <summary>The starter pack on sale. Of several, the one that began first.</summary>
    public ShopItem? EarlyBirdShopItem => ShopItems.Where(static item => item is { IsEarlyBird: true, IsAvailable: true, StartDate: not null }).MinBy(static item => item.StartDate);

    /// <summary>What the store has to know: everything that it is asked to sell, then what that costs without a promotion.</summary>
    public List<string> IAPids
    {
        get
        {
            var sold = ShopItems.FindAll(static item => item.IsIAPPurchase);
            return [.. sold.Select(static item => item.Cost.FullProductInAppId)
                .Concat(sold.Where(static item => item.IsPricePromotion).Select(static item => item.Cost.OldFullProductInAppId)).Distinct()];
        }
    }

    /// <summary>Replaces the catalogue. Single items that are broken are left out; without one that the app itself sells, the one before stays.</summary>
    public bool DeserializeFromJSONNode(Json node, long currentModelHash)
    {
        var next = new ShopModel();
        if (!next.Read(node, currentModelHash.ToString("x", CultureInfo.InvariantCulture)))
            return false;
        (Id, ShopItems) = (next.Id, next.ShopItems);
        return true;
    }

    public override void Clear()
    {
        base.Clear();
        ShopItems = [];
    }

    /// <summary>Those that can be had.</summary>
    public List<ShopItem> PacksOfCurrencyType(Currencies.CurrencyTypeEnum currencyType) => ShopItems.FindAll(item => item.IsAvailable && item.IsPackOfCurrencyType(currencyType));

    /// <summary>The pass for one mini-series; the general offer, when it has none of its own.</summary>
    public ShopItem? GetMiniseriesShopItemForId(int bookId) =>
        GetItemFor(bookId, MiniSeriesShopItems, ShopItem.DEFAULT_SHOP_ITEM_MINI_SERIES_ID, RewardTypeEnum.MINI_SERIES, "miniseries");

    /// <summary>The same for one bonus story.</summary>
    public ShopItem? GetSideStoryShopItemForId(int bookId) =>
        GetItemFor(bookId, SideStoriesShopItems, ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORY_ID, RewardTypeEnum.SIDE_STORY, "side story");

    /// <summary>The offer for just these stories, in any order.</summary>
    public ShopItem? GetSideStoriesPackShopItem(IEnumerable<SideStory> sideStories)
    {
        var ids = sideStories.Select(static story => story.ID).ToList();
        return ids.Count < 2 ? null : ShopItems.Find(item => item.IsAvailable && item.IsCorrespondingSideStoriesPack(ids));
    }

    /// <summary>The offer for all bonus stories of a season that are out. A single one is no pack.</summary>
    public ShopItem? GetSideStoriesPackShopItem(Season season)
    {
        if (!season.IsAIOBook)
            return SideStoriesPackDefaultShopItem;
        var stories = season.ListVelamyStories;
        var pack = GetSideStoriesPackShopItem(stories);
        if (pack == null && stories.Skip(1).Any())
            Log.Error(nameof(GetSideStoriesPackShopItem), $"No shopItem found for side stories pack for season {season.BookGame.ID}");
        return pack;
    }

    /// <returns>Whether it can be had now and couldn't before, or the other way round.</returns>
    public bool UpdateShopItemAvailability(string shopItemId)
    {
        if (Find(shopItemId) is { } item)
            return item.UpdateAvailability();
        Log.Error(nameof(UpdateShopItemAvailability), $"Could not find shop item with id {shopItemId}");
        return false;
    }

    public bool UpdateAllShopitemsAvailability() => ShopItems.FindAll(static item => item.UpdateAvailability()).Count > 0;

    /// <summary>What the least generous pack gives for the price of 1; the largest number when none has a price.</summary>
    public decimal GetWorstRewardPerPriceRatio(Currencies.CurrencyTypeEnum currencyType) => PacksOfCurrencyType(currencyType)
        .Select(static item => (Amount: item.FirstReward!.Amount, Price: item.Cost.GetPriceWithoutCurrency(oldPrice: false)))
        .Where(static pack => pack.Price != 0)
        .Select(static pack => pack.Amount / pack.Price)
        .DefaultIfEmpty(decimal.MaxValue).Min();

    /// <summary>Readers are told apart by the catalogue that they see; each one is counted once.</summary>
    public void SendNewSegmentationTracking()
    {
        if (Id == _lastTrackedShopId)
            return;
        _lastTrackedShopId = Id;
        TrackingSpooler.Instance.TrackNewSegmentation(Id);
    }

    private ShopItem? Find(string id) => ShopItems.Find(item => item.Id == id);

    private ShopItem? GetItemFor(int bookId, List<ShopItem> onSale, string general, RewardTypeEnum type, string kind)
    {
        bool IsFor(ShopItem item) => item.FirstReward is { } reward && reward.RewardType == type && reward.BookId == bookId;
        // A copy that can't be had just now is a copy all the same: else each look would add another one.
        if ((onSale.Find(IsFor) ?? ShopItems.Find(item => item.Id == general && IsFor(item))) is { } known)
            return known;
        var made = ShopItem.CreateDefaultShopItem(Find(general), type, bookId);
        if (made == null)
            Log.Error(nameof(GetItemFor), $"Could not create {kind} shopitem for bookId {bookId}");
        else
            ShopItems.Add(made);
        return made;
    }

    private bool Read(Json node, string versionTag)
    {
        if (!DeserializeFromJSONNode(node))
            return false;
        if (node[SHOP_ITEMS_FIELD].Kind != JsonKind.List)
            return Refuse($"No shopItems has been set or using bad format for Shop '{Id}'");
        foreach (var entry in node[SHOP_ITEMS_FIELD].Items)
        {
            var item = new ShopItem(versionTag, Id);
            if (!item.DeserializeFromJSONNode(entry))
                Warn($"A ShopItem has been skipped in Shop {Id}");
            else if (Find(item.Id) != null)
                Warn($"A ShopItem has been skipped because its id is already in use ('{item.Id}') in Shop {Id}");
            else
                ShopItems.Add(item);
        }
        if (ShopItems.Count == 0)
            return Refuse($"Could not deserialize any ShopItem for Shop '{Id}'");
        bool isMultiStory = ConfigSettings.Settings.aioBuild;
        return (!isMultiStory || Has(ShopItem.DEFAULT_SHOP_ITEM_MINI_SERIES_ID, "mini series"))
            && Has(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORY_ID, "side stories")
            && Has(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID, "side stories pack")
            && Has(ShopItem.DEFAULT_SHOP_ITEM_SECRET_SCENE_ID, "secret scene")
            && (!isMultiStory || Has(ShopItem.DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING, "daily bonus level saving"));
    }

    private bool Has(string id, string what) => Find(id) != null || Refuse($"Could not find any default ShopItem for {what}");
}
