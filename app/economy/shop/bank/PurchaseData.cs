using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A purchase: the item, the book that it is for, and the page where it was started. It is stored until the item is delivered.</summary>
internal sealed record PurchaseData
{
    private string _reader = "";

    /// <summary>-1 if the item isn't for a certain book.</summary>
    public int BookId { get; private set; } = -1;

    public int GameId { get; private set; } = -1;

    /// <summary>Index of the bonus story within its game; 0 for anything else.</summary>
    public int StoryId { get; private set; }

    /// <summary>Server id of the reader who pays; empty if an earlier version of the app has stored the purchase.</summary>
    public string Reader => SavesManager.FindSuccessor(_reader);

    /// <summary>For a secret scene, the line that leads to it. Null for any other item, or if an earlier version of the app has stored the purchase.</summary>
    public BookPlace? Door { get; private set; }

    /// <summary>Where the purchase was started: the scene and the navigation frame.</summary>
    public string UiName { get; private set; } = "";

    public ShopItem? ShopItem { get; private set; }

    /// <summary>Whether the book is on the server of the multi-story app.</summary>
    public bool IsAiOBook { get; private set; }

    /// <summary>In local time; <see cref="DateTime.MinValue"/> if it isn't known.</summary>
    public DateTime PurchaseDate { get; private set; }

    public string? ShopItemId => ShopItem?.Id;

    /// <summary>Whether the reader who pays is using the app now.</summary>
    public bool IsReaderHere => Reader == ReaderOf(BookId);

    /// <summary>Whether the reader is still at the line that leads to the secret scene. Always true for other items.</summary>
    public bool IsAtDoor => Door == null || Door == BookPlace.Here && Progression.Instance.CurrentBook?.ID == BookId;

    /// <summary>Null if the item is paid in a currency.</summary>
    public Payment? Payment { get; init; }

    private SideStory? Story => StoryId > 0 ? Progression.Instance.GetGame(GameId)?.GetSideStory(StoryId) : null;

    /// <summary>Creates a purchase by the current reader.</summary>
    public static PurchaseData Of(ShopItem shopItem, bool isAiOBook, int storyId, int gameId, int bookId) => new()
    {
        BookId = bookId,
        GameId = gameId,
        StoryId = storyId,
        ShopItem = shopItem,
        IsAiOBook = isAiOBook,
        _reader = ReaderOf(bookId),
        Door = shopItem.IsDefaultTypeSecretScene ? BookPlace.Here : null,
        PurchaseDate = Clock.LocalNow,
        UiName = $"{SceneService.GetCurrentSceneType()} : {NavigationService.Instance.CurrentFrame?.Name ?? "null"}",
    };

    /// <summary>Whether the other purchase contains the same thing, alone or in a pack, and a second one would be useless.</summary>
    public bool IsPaidBy(PurchaseData other) => ShopItem!.IsBoughtOnce && (GameId, Reader) == (other.GameId, other.Reader)
        && ((ShopItemId, StoryId, Door) == (other.ShopItemId, other.StoryId, other.Door) || Story is { } story && other.ShopItem!.Brings(story));

    /// <summary>If it isn't known who has paid, assigns the purchase to the current reader.</summary>
    public void NameReader()
    {
        if (_reader == "")
            _reader = ReaderOf(BookId);
    }

    /// <summary>The parameters of the request to the game server.</summary>
    public RequestForm ToForm(string transaction)
    {
        static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
        var form = new RequestForm
        {
            ["id"] = Reader,
            ["item"] = ShopItemId,
            ["book"] = Write(BookId),
            ["story"] = Write(StoryId),
            ["tid"] = transaction,
        };
        if (Door is var (chapter, scene, phrase))
            (form["chapitre"], form["scene"], form["phrase"]) = (Write(chapter), Write(scene), Write(phrase));
        if (Payment != null)
            form["receipt"] = Payment.Product.Id;
        return form;
    }

    /// <returns>False if the JSON is invalid; the reason is logged.</returns>
    public bool DeserializeFromJsonNode(Json node)
    {
        BookId = node["bk"].Int ?? -1;
        GameId = node["gameId"].Int ?? -1;
        StoryId = node["story"].Int ?? 0;
        IsAiOBook = node["isAiO"].Flag ?? false;
        _reader = node["reader"].AsText();
        Door = BookPlace.Read(node["door"]);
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
        ["reader"] = Reader,
        ["door"] = Door?.ToJson() ?? Json.None,
    };

    public override string ToString() => $"{serializeToJSONNode()}";

    /// <summary>Server id of the current reader. If the game has a server of its own, that has another id for her.</summary>
    private static string ReaderOf(int bookId) => Progression.Instance.GetBook(bookId)?.GetJIDFromSave() ?? SavesManager.Instance.GetSaveId();

    private static bool Refuse(string details)
    {
        Log.Error(nameof(DeserializeFromJsonNode), details);
        return false;
    }
}

/// <summary>Position of a line in a book, in the numbers of the game server.</summary>
internal readonly record struct BookPlace(int Chapter, int Scene, int Phrase)
{
    /// <summary>The reader's current position.</summary>
    public static BookPlace Here
    {
        get
        {
            var (scene, phrase, _) = Progression.Instance.ProgressionValues;
            return new(Progression.Instance.CurrentChapterAbsoluteId, scene, phrase);
        }
    }

    public static BookPlace? Read(Json node) =>
        node.Items is [{ Int: { } chapter }, { Int: { } scene }, { Int: { } phrase }] ? new(chapter, scene, phrase) : null;

    public Json ToJson() => Json.List(Chapter, Scene, Phrase);
}
