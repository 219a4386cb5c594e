using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Something on sale: what it gives, what it costs, for how long, and how the shop shows it.</summary>
internal sealed class ShopItem(string associatedShopHash, string associatedShopId) : ShopObject
{
    public const string TIME_LIMITED_TAG_FIELD = "timeLimitedTag";
    public const string POPULAR_TAG_FIELD = "popularTag";
    public const string PROMO_TAG_FIELD = "promoTag";
    public const string DISPLAY_REWARD_BONUS_PERCENTAGE_FIELD = "displayRewardBonusPercentage";
    public const string IS_EARLYBIRD_FIELD = "isEarlyBird";
    public const string REWARDS_FIELD = "rewards";
    public const string REWARDS_PROMO_FIELD = "rewardsPromo";
    public const string IMAGE_FIELD = "image";
    public const string MAX_PURCHASE_AMOUNT_FIELD = "maxPurchaseAmount";
    public const string TITLE_FIELD = "title";
    public const string DESCRIPTION_FIELD = "description";
    public const string START_DATE_FROM_ACCOUNT_CREATION_FIELD = "startDateInHours";
    public const string START_DATE_UTC_FIELD = "startDateUTC";
    public const string DURATION_FIELD = "durationInHours";
    public const string END_DATE_UTC_FIELD = "endDateUTC";
    public const string ASSOCIATED_SHOP_HASH_FIELD = "shopHash";
    public const string ASSOCIATED_SHOP_ID_FIELD = "shopId";

    public const string PRICE_TOKEN = "{price}";
    public const string ENERGY_TOKEN = "{energy}";

    public const string DEFAULT_SHOP_ITEM_MINI_SERIES_ID = "default_shop_item_mini_series";
    public const string DEFAULT_SHOP_ITEM_SIDE_STORY_ID = "side_story";
    public const string DEFAULT_SHOP_ITEM_SECRET_SCENE_ID = "secret_scene";
    public const string DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID = "default_shop_item_side_stories_pack";
    public const string DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING = "daily_login_bonus";

    private const string PictureWithoutDiamonds = "pack_e3";

    private string _description = "";
    private uint _maxPurchaseAmount;
    private uint? _startDateFromAccountCreation;
    private uint? _duration;

    /// <summary>The dates from the catalogue. <see cref="StartDate"/> and <see cref="EndDate"/> may also depend on the reader's registration.</summary>
    private (DateTime? Start, DateTime End) _dates = (null, DateTime.MaxValue);

    public ShopItem()
        : this("", "")
    {
    }

    public enum TagType { NONE, POPULAR, PROMO, TIME_LIMITED, PROMO_PERCENTAGE }

    public Cost Cost { get; private set; } = new();

    /// <summary>The badge on its card in the shop.</summary>
    public TagType GetTagType { get; private set; }

    public bool DisplayRewardBonusPercentage { get; private set; }

    /// <summary>Whether it is the starter pack, which only new readers can buy.</summary>
    public bool IsEarlyBird { get; private set; }

    /// <summary>What a buyer gets.</summary>
    public List<Reward> Rewards { get; private set; } = [];

    /// <summary>What a buyer would get without the promotion; empty if there is none.</summary>
    public List<Reward> OldRewards { get; private set; } = [];

    /// <summary>A file among the shop's pictures.</summary>
    public string Image { get; private set; } = "";

    public string AssociatedShopHash { get; private set; } = associatedShopHash;

    public string AssociatedShopId { get; private set; } = associatedShopId;

    /// <summary>A text key.</summary>
    public string Title { get; private set; } = "";

    /// <summary>In UTC. Null if the item has no start date, or if that depends on a registration date that isn't known yet.</summary>
    public DateTime? StartDate { get; private set; }

    /// <summary>In UTC; <see cref="DateTime.MaxValue"/> if there is no end.</summary>
    public DateTime EndDate { get; private set; } = DateTime.MaxValue;

    /// <summary>Whether the reader could buy it when <see cref="UpdateAvailability"/> was last called.</summary>
    public bool IsAvailable { get; private set; } = true;

    /// <summary>Whether a second purchase would be useless or isn't allowed.</summary>
    public bool IsBoughtOnce => _maxPurchaseAmount == 1 || Rewards.Exists(static reward => reward.RewardType != RewardTypeEnum.CURRENCY);

    public Reward? FirstReward => Rewards.FirstOrDefault();

    public bool IsTimedOffer => StartDate != null || _startDateFromAccountCreation != null;

    public bool IsIAPPurchase => Cost.IsIAPPurchase;

    public bool IsPricePromotion => Cost.IsPricePromotion;

    public bool IsRewardPromotion => OldRewards.Count > 0;

    public bool IsMiniSeriesPass => Rewards is [{ RewardType: RewardTypeEnum.MINI_SERIES }];

    public bool IsSideStory => Rewards is [{ RewardType: RewardTypeEnum.SIDE_STORY }];

    public bool IsDefaultTypeMiniSeries => Id == DEFAULT_SHOP_ITEM_MINI_SERIES_ID;

    public bool IsDefaultTypeSideStory => Id == DEFAULT_SHOP_ITEM_SIDE_STORY_ID;

    public bool IsDefaultTypeSecretScene => Id == DEFAULT_SHOP_ITEM_SECRET_SCENE_ID;

    public bool IsDefaultTypeSideStoriesPack => Id == DEFAULT_SHOP_ITEM_SIDE_STORIES_PACK_ID;

    public bool IsDefaultTypeDailyLoginBonusSaving => Id == DEFAULT_SHOP_ITEM_DAILY_LOGIN_BONUS_SAVING;

    /// <summary>Creates a copy of a default item that sells a certain book at the same price.</summary>
    public static ShopItem? CreateDefaultShopItem(ShopItem? baseShopItem, RewardTypeEnum type, int bookId)
    {
        if (baseShopItem == null)
        {
            Log.Error(nameof(CreateDefaultShopItem),
                $"Error creating default shopItem for type '{type}' ; The base shop item was null.", source: nameof(ShopModel));
            return null;
        }
        if (Reward.CreateDefaultReward(type, bookId) is { } reward)
            return new(baseShopItem.AssociatedShopHash, baseShopItem.AssociatedShopId) { Id = baseShopItem.Id, Cost = baseShopItem.Cost, Rewards = [reward] };
        Log.Error(nameof(CreateDefaultShopItem), $"Error creating default shopItem for type '{type}' and bookId '{bookId}'", source: nameof(ShopModel));
        return null;
    }

    public override bool DeserializeFromJSONNode(Json node)
    {
        if (!base.DeserializeFromJSONNode(node))
            return false;
        Cost = new();
        if (!Cost.DeserializeFromJSONNode(node))
            return Refuse($"Error: No valid cost for ShopItem {Id}");
        GetTagType = ReadTag(node);
        DisplayRewardBonusPercentage = node[DISPLAY_REWARD_BONUS_PERCENTAGE_FIELD].Flag ?? false;
        IsEarlyBird = node[IS_EARLYBIRD_FIELD].Flag ?? false;
        if (!ReadRewards(node))
            return false;
        Image = node[IMAGE_FIELD].AsText();
        if (!ConfigSettings.Settings.aioBuild)
            RemoveDiamonds();
        _maxPurchaseAmount = ReadLimit(node[MAX_PURCHASE_AMOUNT_FIELD].Int ?? 0);
        AssociatedShopHash = node[ASSOCIATED_SHOP_HASH_FIELD].Text ?? AssociatedShopHash;
        AssociatedShopId = node[ASSOCIATED_SHOP_ID_FIELD].Text ?? AssociatedShopId;
        Title = node[TITLE_FIELD].AsText();
        _description = node[DESCRIPTION_FIELD].AsText();
        ReadDates(node);
        return true;
    }

    /// <summary>Writes only what is needed to credit the item after a payment, without its availability and appearance.</summary>
    public override Json serializeToJSONNode()
    {
        var result = base.serializeToJSONNode();
        Cost.serializeToJSONNode(result);
        result[REWARDS_FIELD] = Json.List([.. Rewards.Select(static reward => reward.serializeToJSONNode())]);
        result[ASSOCIATED_SHOP_HASH_FIELD] = AssociatedShopHash;
        result[ASSOCIATED_SHOP_ID_FIELD] = AssociatedShopId;
        return result;
    }

    public Reward? FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum type) => Rewards.Find(reward => reward.CurrencyType == type);

    /// <summary>Whether it contains nothing but this currency. The starter pack doesn't count, because the shop has a separate section for it.</summary>
    public bool IsPackOfCurrencyType(Currencies.CurrencyTypeEnum currencyType) =>
        !IsEarlyBird && Rewards is [var reward] && reward.CurrencyType == currencyType;

    /// <summary>Whether it gives these bonus stories, and no others.</summary>
    public bool IsCorrespondingSideStoriesPack(IEnumerable<int> sideStoriesIds)
    {
        var sold = Rewards.Where(static reward => reward.RewardType == RewardTypeEnum.SIDE_STORY).Select(static reward => reward.BookId).ToList();
        var wanted = sideStoriesIds.ToList();
        return sold.Count == wanted.Count && wanted.TrueForAll(sold.Contains);
    }

    /// <summary>Whether it contains this bonus story. An item lists its stories, or contains all stories of a game except those of events.</summary>
    public bool Brings(SideStory story) => Rewards.Exists(reward => reward.RewardType == RewardTypeEnum.SIDE_STORIES_PACK && !story.IsEventStory
        || reward.RewardType == RewardTypeEnum.SIDE_STORY && reward.BookId == story.ID);

    /// <summary>Updates <see cref="IsAvailable"/> for the current reader.</summary>
    /// <returns>Whether that has changed.</returns>
    public bool UpdateAvailability()
    {
        bool before = IsAvailable;
        IsAvailable = (!IsTimedOffer || TimedOfferController.Instance.IsAvailable(Id))
            && (_maxPurchaseAmount == 0 || ShopItemsPurchased.Instance.GetPurchasedItemAmount(Id) < _maxPurchaseAmount)
            && (!IsIAPPurchase || Cost.IsProductAvailable(oldPrice: false));
        return IsAvailable != before;
    }

    /// <summary>Computes the dates of an offer that depends on the reader's registration. If there is also a fixed start, the earlier one counts.</summary>
    /// <param name="registerationDate">In UTC.</param>
    public void SetRegistrationDate(DateTime registerationDate)
    {
        if (_startDateFromAccountCreation is not { } hours)
            return;
        (StartDate, EndDate) = _dates;
        var relative = TimedOffer.ComputeEndDate(registerationDate, hours * 3600L);
        if (StartDate <= relative)
            return;
        StartDate = relative;
        ComputeEndDateUsingDuration();
    }

    /// <summary>The description in the reader's language, with the price and the amounts filled in.</summary>
    public string GetDescription()
    {
        if (string.IsNullOrWhiteSpace(_description))
            return "";
        string text = i18n.Translate(_description);
        if (text.Contains(PRICE_TOKEN))
            text = text.Replace(PRICE_TOKEN, Cost.GetLocalizedPrice(oldPrice: false));
        foreach (var (_, type) in Currencies.CurrencyKeys)
        {
            if (FirstRewardOfCurrencyType(type) is { } reward)
                text = text.Replace(Currencies.GetCurrencyLocalizationToken(type), reward.Amount.ToString(CultureInfo.InvariantCulture));
        }
        return text;
    }

    /// <summary>How much more of the reward it contains for the same money, in percent, than the pack with the worst value.</summary>
    public float GetRewardPromotionPercentage(Reward? rewardUsedToComputePercentage)
    {
        decimal price = rewardUsedToComputePercentage == null ? 0 : Cost.GetPriceWithoutCurrency(oldPrice: false);
        if (rewardUsedToComputePercentage is not { } reward || price == 0)
            return 0;
        decimal worst = ShopModel.Instance.GetWorstRewardPerPriceRatio(reward.CurrencyType);
        return worst == decimal.MaxValue ? 0        // there is no pack to compare it with
            : MathF.Round((reward.Amount / (float)price / (float)worst - 1) * 100, MidpointRounding.ToEven);
    }

    private TagType ReadTag(Json node)
    {
        bool HasTag(string tag) => node[tag].Flag ?? false;
        return HasTag(TIME_LIMITED_TAG_FIELD) ? TagType.TIME_LIMITED
            : HasTag(POPULAR_TAG_FIELD) ? TagType.POPULAR
            : HasTag(PROMO_TAG_FIELD) ? TagType.PROMO
            : IsPricePromotion ? TagType.PROMO_PERCENTAGE
            : TagType.NONE;
    }

    private bool ReadRewards(Json node)
    {
        if (node[REWARDS_FIELD].Kind != JsonKind.List)
            return Refuse($"No rewards has been set or using bad format for ShopItem '{Id}'");
        Rewards = ReadRewards(node[REWARDS_FIELD], "Reward");
        OldRewards = [];
        if (Rewards.Count == 0)
            return Refuse($"Could not deserialize any reward for ShopItem '{Id}'");
        if (node[REWARDS_PROMO_FIELD].Kind == JsonKind.List)
            (OldRewards, Rewards) = (Rewards, ReadRewards(node[REWARDS_PROMO_FIELD], "Reward promo"));
        return true;
    }

    private List<Reward> ReadRewards(Json list, string kind)
    {
        var rewards = new List<Reward>();
        foreach (var entry in list.Items)
        {
            var reward = new Reward();
            if (reward.DeserializeFromJSONNode(entry))
                rewards.Add(reward);
            else
                Warn($"A {kind} has been skipped in ShopItem {Id}");
        }
        return rewards;
    }

    /// <summary>Removes the diamonds from a pack that also contains something else, because the single-story app has no diamonds.</summary>
    private void RemoveDiamonds()
    {
        static bool IsDiamonds(Reward reward) => reward.CurrencyType == Currencies.CurrencyTypeEnum.Diamond;
        if (!Rewards.TrueForAll(IsDiamonds) && Rewards.RemoveAll(IsDiamonds) > 0)
            Image = PictureWithoutDiamonds;
    }

    private uint ReadLimit(int limit)
    {
        if (limit < 0)
            Log.Error(nameof(DeserializeFromJSONNode), "maxPurchaseAmount is lower than zero. Amount set to default value: 0");
        return (uint)Math.Max(0, limit);
    }

    private void ReadDates(Json node)
    {
        uint? Hours(string field) => node[field].Int is >= 0 and var hours ? (uint)hours : null;
        _startDateFromAccountCreation = Hours(START_DATE_FROM_ACCOUNT_CREATION_FIELD);
        _duration = Hours(DURATION_FIELD);
        StartDate = ReadDate(node, START_DATE_UTC_FIELD);
        EndDate = ReadDate(node, END_DATE_UTC_FIELD) ?? DateTime.MaxValue;
        ComputeEndDateUsingDuration();
        _dates = (StartDate, EndDate);
    }

    private DateTime? ReadDate(Json node, string field)
    {
        string text = node[field].AsText();
        if (text == "")
            return null;
        if (DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date))
            return date;
        Warn($"{field} could not be deserialized in shopItem {Id}");
        return null;
    }

    /// <summary>Computes the end from the start and the duration. If there is also a fixed end, the later one counts.</summary>
    private void ComputeEndDateUsingDuration()
    {
        if (StartDate is not { } start || _duration is not { } hours)
            return;
        var computed = TimedOffer.ComputeEndDate(start, hours * 3600L);
        if (EndDate == DateTime.MaxValue || computed > EndDate)
            EndDate = computed;
    }
}
