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

    /// <summary>The items in the catalogue's order, then the items for single books that were created on request.</summary>
    public List<ShopItem> ShopItems { get; private set; } = [];

    /// <summary>The item with all bonus stories of a game, for games that have a server of their own.</summary>
    public ShopItem? SideStoriesPackDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID);

    public ShopItem? SecretSceneDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_SECRET_SCENE_ID);

    /// <summary>The item with which the reader buys back a broken series of daily gifts.</summary>
    public ShopItem? DailyLoginBonusSavingDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING);

    public List<ShopItem> MiniSeriesShopItems => ShopItems.FindAll(static item => item is { IsMiniSeriesPass: true, IsAvailable: true });

    public List<ShopItem> SideStoriesShopItems => ShopItems.FindAll(static item => item is { IsSideStory: true, IsAvailable: true });

    /// <summary>All timed offers, including those that aren't available now.</summary>
    public List<ShopItem> TimedOffersShopItems => ShopItems.FindAll(static item => item.IsTimedOffer);

    /// <summary>The starter pack on sale. Of several, the one that began first.</summary>
    public ShopItem? EarlyBirdShopItem =>
        ShopItems.Where(static item => item is { IsEarlyBird: true, IsAvailable: true, StartDate: not null }).MinBy(static item => item.StartDate);

    /// <summary>The ids to request from the store: all products that are sold, then those with the regular prices during promotions.</summary>
    public List<string> IAPids
    {
        get
        {
            var sold = ShopItems.FindAll(static item => item.IsIAPPurchase);
            return [.. sold.Select(static item => item.Cost.FullProductInAppId)
                .Concat(sold.Where(static item => item.IsPricePromotion).Select(static item => item.Cost.OldFullProductInAppId)).Distinct()];
        }
    }

    /// <summary>Replaces the catalogue. Invalid items are skipped. If one of the default items is missing, the old catalogue is kept.</summary>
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

    /// <summary>The available packs that contain nothing but this currency.</summary>
    public List<ShopItem> PacksOfCurrencyType(Currencies.CurrencyTypeEnum currencyType) =>
        ShopItems.FindAll(item => item.IsAvailable && item.IsPackOfCurrencyType(currencyType));

    /// <summary>The item that sells a mini-series: its own one, or else a copy of the default item.</summary>
    public ShopItem? GetMiniseriesShopItemForId(int bookId) =>
        GetItemFor(bookId, MiniSeriesShopItems, ShopItem.DEFAULT_SHOP_ITEM_MINI_SERIES_ID, RewardTypeEnum.MINI_SERIES, "miniseries");

    /// <summary>The item that sells a bonus story: its own one, or else a copy of the default item.</summary>
    public ShopItem? GetSideStoryShopItemForId(int bookId) =>
        GetItemFor(bookId, SideStoriesShopItems, ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORY_ID, RewardTypeEnum.SIDE_STORY, "side story");

    /// <summary>The offer for just these stories, in any order.</summary>
    public ShopItem? GetSideStoriesPackShopItem(IEnumerable<SideStory> sideStories)
    {
        var ids = sideStories.Select(static story => story.ID).ToList();
        return ids.Count < 2 ? null : ShopItems.Find(item => item.IsAvailable && item.IsCorrespondingSideStoriesPack(ids));
    }

    /// <summary>The item with all released bonus stories of a season. Null if there are fewer than two.</summary>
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

    /// <returns>Whether its availability has changed.</returns>
    public bool UpdateShopItemAvailability(string shopItemId)
    {
        if (Find(shopItemId) is { } item)
            return item.UpdateAvailability();
        Log.Error(nameof(UpdateShopItemAvailability), $"Could not find shop item with id {shopItemId}");
        return false;
    }

    public bool UpdateAllShopitemsAvailability() => ShopItems.FindAll(static item => item.UpdateAvailability()).Count > 0;

    /// <summary>The smallest amount that any available pack contains for a price of 1; <see cref="decimal.MaxValue"/> if no pack has a price.</summary>
    public decimal GetWorstRewardPerPriceRatio(Currencies.CurrencyTypeEnum currencyType) => PacksOfCurrencyType(currencyType)
        .Select(static item => (Amount: item.FirstReward!.Amount, Price: item.Cost.GetPriceWithoutCurrency(oldPrice: false)))
        .Where(static pack => pack.Price != 0)
        .Select(static pack => pack.Amount / pack.Price)
        .DefaultIfEmpty(decimal.MaxValue).Min();

    /// <summary>Tracks which catalogue the reader sees, once for each catalogue.</summary>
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
        // Copies of the default item are found even if they aren't available; otherwise each call would add another one.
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
