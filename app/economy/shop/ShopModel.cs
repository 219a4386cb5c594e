using Corvelle.Engine;

namespace Corvelle;

/// <summary>The catalogue: everything that is on sale, as the remote configuration has it.</summary>
internal sealed class ShopModel
{
    public static ShopModel Instance => Services.Get<ShopModel>();

    public string Id { get; private set; } = "";

    public List<ShopItem> ShopItems { get; } = [];

    /// <summary>What a secret scene costs.</summary>
    public ShopItem? SecretSceneDefaultShopItem => Find(ShopItem.DEFAULT_SHOP_ITEM_SECRET_SCENE_ID);

    /// <summary>Replaces the catalogue. What is broken in it is left out.</summary>
    /// <returns>False when one of the items is missing that the app itself sells.</returns>
    public bool DeserializeFromJSONNode(Json node)
    {
        ShopItems.Clear();
        Id = JSONHelper.GetMandatoryStringParam(node, "id", out string error);
        if (error != "")
            return Refuse($"Error on field 'id'; Reason: {error}");
        foreach (var entry in node["shopItems"].Items)
        {
            var item = new ShopItem();
            if (!item.DeserializeFromJSONNode(entry) || Find(item.Id) != null)
                Log(LogLevel.WARNING, $"A ShopItem has been skipped in Shop {Id}");
            else
                ShopItems.Add(item);
        }
        string[] needed = ConfigSettings.Settings.aioBuild
            ? [ShopItem.DEFAULT_SHOP_ITEM_MINI_SERIES_ID, .. ShopItem.SoldEverywhere, ShopItem.DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING]
            : ShopItem.SoldEverywhere;
        return Array.Find(needed, id => Find(id) == null) is not { } missing || Refuse($"Could not find any default ShopItem for {missing}");
    }

    /// <summary>The offer for one bonus story; a copy of the general one when it has none of its own.</summary>
    public ShopItem? GetSideStoryShopItemForId(int bookId)
    {
        if (ShopItems.Find(item => item.Rewards is [{ RewardType: RewardTypeEnum.SIDE_STORY } reward] && reward.BookId == bookId) is { } known)
            return known;
        if (Find(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORY_ID)?.CopyFor(RewardTypeEnum.SIDE_STORY, bookId) is not { } made)
        {
            Log(LogLevel.ERROR, $"Could not create side story shopitem for bookId {bookId}");
            return null;
        }
        ShopItems.Add(made);
        return made;
    }

    /// <summary>The offer for just these stories, in any order.</summary>
    public ShopItem? GetSideStoriesPackShopItem(IEnumerable<SideStory> sideStories)
    {
        var ids = sideStories.Select(static story => story.ID).ToList();
        return ids.Count < 2 ? null : ShopItems.Find(item => item.IsCorrespondingSideStoriesPack(ids));
    }

    public ShopItem? GetSideStoriesPackShopItem(Season season)
    {
        if (!season.IsAIOBook)
            return Find(ShopItem.DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID);
        var pack = GetSideStoriesPackShopItem(season.ListVelamyStories);
        if (pack == null)
            LogManager.Instance.Log(nameof(ShopModel), LogLevel.ERROR, nameof(GetSideStoriesPackShopItem), $"No shopItem found for side stories pack for season {season.BookGame.ID}");
        return pack;
    }

    private ShopItem? Find(string id) => ShopItems.Find(item => item.Id == id);

    private static bool Refuse(string details)
    {
        Log(LogLevel.ERROR, details);
        return false;
    }

    private static void Log(LogLevel level, string details) => LogManager.Instance.Log(nameof(ShopModel), level, nameof(DeserializeFromJSONNode), details);
}
