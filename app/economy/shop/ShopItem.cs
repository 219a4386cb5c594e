using Corvelle.Engine;

namespace Corvelle;

/// <summary>Something on sale: what it gives and what it costs.</summary>
internal sealed class ShopItem
{
    public const string DEFAULT_SHOP_ITEM_MINI_SERIES_ID = "default_shop_item_mini_series";
    public const string DEFAULT_SHOP_ITEM_SIDE_STORY_ID = "side_story";
    public const string DEFAULT_SHOP_ITEM_SECRET_SCENE_ID = "secret_scene";
    public const string DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID = "default_shop_item_side_stories_pack";
    public const string DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING = "daily_login_bonus";

    /// <summary>No catalogue can do without them.</summary>
    public static readonly string[] SoldEverywhere =
        [DEFAULT_SHOP_ITEM_SIDE_STORY_ID, DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID, DEFAULT_SHOP_ITEM_SECRET_SCENE_ID];

    public string Id { get; private set; } = "";

    public Cost cost { get; private set; } = new();

    public List<Reward> Rewards { get; private set; } = [];

    /// <returns>False when it can't be sold.</returns>
    public bool DeserializeFromJSONNode(Json node)
    {
        Id = JSONHelper.GetMandatoryStringParam(node, "id", out string error);
        if (error != "")
            return Refuse($"Error on field 'id'; Reason: {error}");
        if (!cost.DeserializeFromJSONNode(node))
            return Refuse($"Error: No valid cost for ShopItem {Id}");
        foreach (var entry in node["rewards"].Items)
        {
            var reward = new Reward();
            if (reward.DeserializeFromJSONNode(entry))
                Rewards.Add(reward);
        }
        return Rewards.Count > 0 || Refuse($"Could not deserialize any reward for ShopItem '{Id}'");
    }

    /// <summary>The same offer for one book.</summary>
    public ShopItem? CopyFor(RewardTypeEnum type, int bookId) =>
        Reward.CreateDefaultReward(type, bookId) is { } reward ? new() { Id = Id, cost = cost, Rewards = [reward] } : null;

    /// <summary>Whether it gives these bonus stories, and no others.</summary>
    public bool IsCorrespondingSideStoriesPack(IEnumerable<int> sideStoriesIds)
    {
        var sold = Rewards.Where(static reward => reward.RewardType == RewardTypeEnum.SIDE_STORY).Select(static reward => reward.BookId).ToList();
        var wanted = sideStoriesIds.ToList();
        return sold.Count == wanted.Count && wanted.TrueForAll(sold.Contains);
    }

    private static bool Refuse(string details)
    {
        LogManager.Instance.Log(nameof(ShopItem), LogLevel.ERROR, nameof(DeserializeFromJSONNode), details);
        return false;
    }
}
