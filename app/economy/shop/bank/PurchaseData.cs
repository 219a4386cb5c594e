using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is being bought, for which book, and where in the app that began. It is remembered until it is delivered.</summary>
internal sealed record PurchaseData
{
    private string _reader = "";

    /// <summary>None: -1.</summary>
    public int BookId { get; private set; } = -1;

    public int GameId { get; private set; } = -1;

    /// <summary>Index of the bonus story within its game; 0 for anything else.</summary>
    public int StoryId { get; private set; }

    /// <summary>The server's name for who pays; empty in what an earlier version has kept.</summary>
    public string Reader => SavesManager.FindSuccessor(_reader);

    /// <summary>The line before a secret scene that is being bought; none for anything else, and in what an earlier version has kept.</summary>
    public BookPlace? Door { get; private set; }

    /// <summary>The scene and the navigation frame.</summary>
    public string UiName { get; private set; } = "";

    public ShopItem? ShopItem { get; private set; }

    /// <summary>The book belongs to the app with the whole library.</summary>
    public bool IsAiOBook { get; private set; }

    /// <summary>By the reader's clock; the smallest date when it isn't known.</summary>
    public DateTime PurchaseDate { get; private set; }

    public string? ShopItemId => ShopItem?.Id;

    /// <summary>Who pays reads just now.</summary>
    public bool IsReaderHere => Reader == ReaderOf(BookId);

    /// <summary>She stands before the door that she has paid for.</summary>
    public bool IsAtDoor => Door == null || Door == BookPlace.Here && Progression.Instance.CurrentBook?.ID == BookId;

    /// <summary>None for what is paid in a currency.</summary>
    public Payment? Payment { get; init; }

    private SideStory? Story => StoryId > 0 ? Progression.Instance.GetGame(GameId)?.GetSideStory(StoryId) : null;

    /// <summary>Begins a purchase here and now.</summary>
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

    /// <summary>That one brings the same thing, alone or with others, and nobody needs it twice.</summary>
    public bool IsPaidBy(PurchaseData other) => ShopItem!.IsBoughtOnce && (GameId, Reader) == (other.GameId, other.Reader)
        && ((ShopItemId, StoryId, Door) == (other.ShopItemId, other.StoryId, other.Door) || Story is { } story && other.ShopItem!.Brings(story));

    /// <summary>When nobody knows who has paid, it was who reads now.</summary>
    public void NameReader()
    {
        if (_reader == "")
            _reader = ReaderOf(BookId);
    }

    /// <summary>What the game server has to know of it.</summary>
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

    /// <returns>False when it can't be told what was bought; the log says why.</returns>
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

    /// <summary>How the server knows who reads now; a game with a server of its own has a name of its own for her.</summary>
    private static string ReaderOf(int bookId) => Progression.Instance.GetBook(bookId)?.GetJIDFromSave() ?? SavesManager.Instance.GetSaveId();

    private static bool Refuse(string details)
    {
        Log.Error(nameof(DeserializeFromJsonNode), details);
        return false;
    }
}

/// <summary>A line of a book, as the game server counts.</summary>
internal readonly record struct BookPlace(int Chapter, int Scene, int Phrase)
{
    /// <summary>Where the reader is.</summary>
    public static BookPlace Here
    {
        get
        {
            var (scene, phrase, _) = Progression.Instance.ProgressionValues;
            return new(Progression.Instance.CurrentChapterAbsoluteId, scene, phrase);
        }
    }

    public static BookPlace? Read(Json node) => node.Items is [{ Int: { } chapter }, { Int: { } scene }, { Int: { } phrase }] ? new(chapter, scene, phrase) : null;

    public Json ToJson() => Json.List(Chapter, Scene, Phrase);
}
