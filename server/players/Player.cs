using System.Text.Json.Serialization;

namespace Corvelle.Server;

/// <summary>
/// One reader's save, stored as one JSON document, so that all changes of a request are stored together or not at all.
/// A property added in a later version needs a setter: with "init" it would be null or 0 for older saves instead of having its initial value.
/// </summary>
internal sealed class Player
{
    public required string Id { get; init; }

    /// <summary>Shared by all books; spent when a book's own is used up.</summary>
    public int Energy { get; set; } = 100;

    public int Diamonds { get; set; } = 20;

    /// <summary>How far this reader's calendar runs ahead of the real one.</summary>
    public int DaysAhead { get; set; }

    public Dictionary<string, BookSave> Books { get; init; } = [];

    public SortedSet<string> Pictures { get; init; } = [];

    /// <summary>Ids of bonus stories that she has found by reaching the scene that opens them.</summary>
    public SortedSet<int> FoundStories { get; init; } = [];

    public SortedSet<int> BoughtBooks { get; init; } = [];

    /// <summary>Unix time of her first visit. Saves from before this was stored get an old date, so that their readers don't count as new.</summary>
    public long Since { get; set; } = 1_700_000_000;

    /// <summary>How often she bought each thing in the catalogue.</summary>
    public Dictionary<string, int> BoughtItems { get; set; } = [];

    public bool HasFreeEnergy { get; set; }

    public GiftSeries Gifts { get; set; } = new();

    /// <summary>Total number of daily gifts taken, in all series.</summary>
    public int GiftsTaken { get; set; }

    /// <summary>Unix time, in this reader's calendar, from which the next video is rewarded.</summary>
    public long NextVideoAt { get; set; }

    /// <summary>Number of levels already rewarded, by challenge id.</summary>
    public Dictionary<int, int> ChallengeLevels { get; set; } = [];

    /// <summary>The latest rewards. A claim that is sent again gets the same response, but no second reward.</summary>
    public List<Claim> Claims { get; set; } = [];

    /// <summary>Ids of the saves that were transferred from the single-story app into this library, by game id.</summary>
    public Dictionary<int, string> MainPlayers { get; set; } = [];

    /// <summary>Unix time of the last step in each of these saves when it was transferred, by game id.</summary>
    public Dictionary<int, long> StepsTaken { get; set; } = [];

    /// <summary>
    /// Set on a save of the single-story app: id of the library save that received its purchases.
    /// This is the first one that took it over, until one with the same account does.
    /// </summary>
    public string? PaidLibrary { get; set; }

    /// <summary>Id under which the app knows this reader in one game.</summary>
    public string NameIn(int game) => MainPlayers.GetValueOrDefault(game) ?? $"{Id}-{game.ToText()}";

    /// <summary>Nothing was read or bought with it, and no gift taken.</summary>
    [JsonIgnore]
    public bool IsUntouched => FindLastStep() == 0 && BoughtItems.Count == 0 && BoughtBooks.Count == 0 && GiftsTaken == 0;

    public bool HasBegun(Book book) => Books.TryGetValue(book.Key, out var save) && save.Chapters.Values.Any(static chapter => chapter.Progress > 0);

    /// <summary>Reached the end of a chapter. A bonus story has only one.</summary>
    public bool HasRead(Book book) => Books.TryGetValue(book.Key, out var save) && save.Chapters.Values.Any(static chapter => chapter.IsDone);

    /// <summary>Unix time of the last step in any book; 0 when there was none.</summary>
    public long FindLastStep() => Books.Values.Select(static book => book.FindLastStep()).DefaultIfEmpty().Max();

    public void ForgetPurchases()
    {
        BoughtBooks.Clear();
        foreach (var chapter in Books.Values.SelectMany(static book => book.Chapters.Values))
            chapter.Bought.Clear();
    }

    public BookSave Save(Book book)
    {
        if (!Books.TryGetValue(book.Key, out var save))
            Books[book.Key] = save = new BookSave();
        return save;
    }
}

internal sealed record Claim(string Id, string Reward);

/// <summary>Generates the code for JSON at build time, because reflection would delay the first responses.</summary>
[JsonSerializable(typeof(Player))]
internal sealed partial class PlayerJson : JsonSerializerContext;
