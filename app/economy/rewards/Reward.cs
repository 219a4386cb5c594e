using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal enum RewardTypeEnum { MINI_SERIES, SIDE_STORY, SIDE_STORIES_PACK, SECRET_SCENE, CURRENCY, DAILY_LOGIN_BONUS, UNDEFINED }

/// <summary>Something that the reader gets: a currency, a story or a scene. In JSON it is an object with one member, for example <c>{"diam":5}</c>.</summary>
internal sealed class Reward
{
    /// <summary>All kinds of rewards, with their JSON keys.</summary>
    private static readonly (string Key, RewardTypeEnum Type, Currencies.CurrencyTypeEnum Currency)[] _kinds =
    [
        .. Currencies.CurrencyKeys.Select(static currency => (currency.Key, RewardTypeEnum.CURRENCY, currency.Type)),
        ("secret", RewardTypeEnum.SECRET_SCENE, default),
        ("mini", RewardTypeEnum.MINI_SERIES, default),
        ("side", RewardTypeEnum.SIDE_STORY, default),
        ("side_pack", RewardTypeEnum.SIDE_STORIES_PACK, default),
        ("daily_login_bonus", RewardTypeEnum.DAILY_LOGIN_BONUS, default),
    ];

    public Currencies.CurrencyTypeEnum CurrencyType { get; private set; }

    public RewardTypeEnum RewardType { get; private set; } = RewardTypeEnum.UNDEFINED;

    /// <summary>1 for all that isn't a currency.</summary>
    public uint Amount { get; private set; } = 1;

    public int BookId { get; private set; }

    private bool HasBook => RewardType is RewardTypeEnum.MINI_SERIES or RewardTypeEnum.SIDE_STORY;

    /// <summary>The text of <see cref="TextFor"/> for the whole amount.</summary>
    public string DisplayTextFull => TextFor((int)Amount);

    /// <summary>A number and an icon.</summary>
    public string DisplayTextLight =>
        $"{Amount} {(CurrencyType == Currencies.CurrencyTypeEnum.Diamond ? VantorUIAtlas.ICON_CURR_DIAMOND : VantorUIAtlas.ICON_ENERGY)}".FormatIconsMarkup();

    /// <summary>A message that the reader has won the reward.</summary>
    public string DisplayTextWon =>
        i18n.Translate(CurrencyType == Currencies.CurrencyTypeEnum.Diamond ? "VOUS_AVEZ_GAGNE_X_DIAMANTS" : "VOUS_AVEZ_GAGNE_X_ENERGIE")
            .Replace("{X}", Amount.ToString(CultureInfo.InvariantCulture));

    /// <summary>In the single-story app, energy has a text of its own, because it is added to today's energy there.</summary>
    public string TextKey =>
        CurrencyType == Currencies.CurrencyTypeEnum.Energy && !ConfigSettings.Settings.aioBuild
            ? "STD_REWARD_ENERGY"
            : $"AIO_REWARD_{CurrencyType}".ToUpperInvariant();

    /// <summary>Creates the reward for a copy of a default shop item that sells one book.</summary>
    public static Reward? CreateDefaultReward(RewardTypeEnum type, int bookId)
    {
        if (type is RewardTypeEnum.MINI_SERIES or RewardTypeEnum.SIDE_STORY)
            return new Reward { RewardType = type, BookId = bookId };
        Log.Error(nameof(CreateDefaultReward), $"Default reward type forbidden: {type}", source: "ShopModel");
        return null;
    }

    /// <summary>The icon and the amount of the currency, and what it is used for.</summary>
    public string TextFor(int amount)
    {
        string key = CurrencyType == Currencies.CurrencyTypeEnum.Diamond && amount == 1 ? $"{TextKey}_ONE" : TextKey;
        string text = i18n.Translate(key).Replace("{amount}", amount.ToString(CultureInfo.InvariantCulture)).FormatAllMarkup();
        return CurrencyType switch
        {
            Currencies.CurrencyTypeEnum.Energy => $"<sprite index=10 color={Theme.FlameInText}><indent=80>{text}</indent>",
            Currencies.CurrencyTypeEnum.Diamond => $"<sprite index=11 color={Theme.DiamondInText}><indent=80>{text}</indent>",
            _ => text,
        };
    }

    /// <returns>False if the JSON has no known key.</returns>
    public bool DeserializeFromJSONNode(Json node)
    {
        var (key, type, currency) = Array.Find(_kinds, kind => node[kind.Key].Kind != JsonKind.None);
        if (key == null)
        {
            Log.Error(nameof(DeserializeFromJSONNode), "Could not parse any currency type or reward type.");
            return false;
        }
        (RewardType, CurrencyType) = (type, currency);
        int number = node[key].Int ?? 0;
        if (HasBook)
            BookId = number;
        else if (type == RewardTypeEnum.CURRENCY && number < 1)
            Log.Warning("DeserializeAmount", $"{key} value is lower or equal to zero for a Reward. Amount set to default value: {Amount}");
        else if (type == RewardTypeEnum.CURRENCY)
            Amount = (uint)number;
        return true;
    }

    public Json serializeToJSONNode()
    {
        string? key = Array.Find(_kinds, kind => kind.Type == RewardType && kind.Currency == CurrencyType).Key;
        return key == null ? new() : new() { [key] = HasBook ? BookId : RewardType == RewardTypeEnum.CURRENCY ? Amount : Json.Null };
    }

    public override string ToString() => $"rewardType : {RewardType} currency: {CurrencyType} amount: {Amount}";
}
