using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is being bought, for which book, and where in the app that began. It is remembered until it is delivered.</summary>
internal sealed record PurchaseData
{
    /// <summary>None: -1.</summary>
    public int BookId { get; private set; } = -1;

    public int GameId { get; private set; } = -1;

    /// <summary>Index of the bonus story within its game; 0 for anything else.</summary>
    public int StoryId { get; private set; }

    /// <summary>The scene and the navigation frame.</summary>
    public string UiName { get; private set; } = "";

    public ShopItem? ShopItem { get; private set; }

    /// <summary>The book belongs to the app with the whole library.</summary>
    public bool IsAiOBook { get; private set; }

    /// <summary>By the reader's clock; the smallest date when it isn't known.</summary>
    public DateTime PurchaseDate { get; private set; }

    public string? ShopItemId => ShopItem?.Id;

    /// <summary>None for what is paid in a currency.</summary>
    public Payment? Payment { get; init; }

    /// <summary>Begins a purchase here and now.</summary>
    public static PurchaseData Of(ShopItem shopItem, bool isAiOBook, int storyId, int gameId, int bookId) => new()
    {
        BookId = bookId,
        GameId = gameId,
        StoryId = storyId,
        ShopItem = shopItem,
        IsAiOBook = isAiOBook,
        PurchaseDate = Clock.LocalNow,
        UiName = $"{SceneService.GetCurrentSceneType()} : {NavigationService.Instance.CurrentFrame?.Name ?? "null"}",
    };

    /// <returns>False when it can't be told what was bought; the log says why.</returns>
    public bool DeserializeFromJsonNode(Json node)
    {
        BookId = node["bk"].Int ?? -1;
        GameId = node["gameId"].Int ?? -1;
        StoryId = node["story"].Int ?? 0;
        IsAiOBook = node["isAiO"].Flag ?? false;
        if (!node["shopItem"].HasValue)
            return Refuse("Error on field 'shopItem' for PurchaseData. Missing field.");
        ShopItem = new ShopItem();
        if (!ShopItem.DeserializeFromJSONNode(node["shopItem"]))
            return Refuse($"Error on field 'shopItem' on a PurchaseData. Could not deserialize shopItem. Node was: {node["shopItem"]}");
        UiName = JSONHelper.GetMandatoryStringParam(node, "uiName", out string reason);
        if (reason != "")
            return Refuse($"Error on field 'uiName' for PurchaseData '{ShopItemId}'; Reason: {reason}");
        PurchaseDate = node["date"].Long is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks ? new(ticks) : DateTime.MinValue;
        return true;
    }

    public Json serializeToJSONNode() => new()
    {
        ["bk"] = BookId,
        ["gameId"] = GameId,
        ["story"] = StoryId,
        ["isAiO"] = IsAiOBook,
        ["uiName"] = UiName,
        ["shopItem"] = ShopItem?.serializeToJSONNode() ?? Json.Null,
        ["date"] = PurchaseDate.Ticks.ToString(CultureInfo.InvariantCulture),
    };

    public override string ToString() => $"{serializeToJSONNode()}";

    private static bool Refuse(string details)
    {
        Log.Error(nameof(DeserializeFromJsonNode), details);
        return false;
    }
}
