using System.Text.Json.Serialization;

namespace Corvelle.Server;

/// <summary>
/// One reader, stored whole: what a request changes is kept together or not at all. What was added later has to be settable:
/// else it would be empty for who was stored before, whatever it starts with.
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

    /// <summary>Bonus stories whose scene was reached.</summary>
    public SortedSet<int> FoundStories { get; init; } = [];

    public SortedSet<int> BoughtBooks { get; init; } = [];

    /// <summary>Unix time at which she first came. Who was here before that was noted is no newcomer.</summary>
    public long Since { get; set; } = 1_700_000_000;

    /// <summary>How often she bought each thing in the catalogue.</summary>
    public Dictionary<string, int> BoughtItems { get; set; } = [];

    public bool HasFreeEnergy { get; set; }

    public GiftSeries Gifts { get; set; } = new();

    /// <summary>In all, over every series.</summary>
    public int GiftsTaken { get; set; }

    /// <summary>When the next video pays, as Unix time of this reader's calendar.</summary>
    public long NextVideoAt { get; set; }

    /// <summary>Levels already paid, by challenge.</summary>
    public Dictionary<int, int> ChallengeLevels { get; set; } = [];

    /// <summary>What was given last, so that a claim sent twice is answered twice and paid once.</summary>
    public List<Claim> Claims { get; set; } = [];

    /// <summary>Saves of the app with one game that were taken into this library, by game.</summary>
    public Dictionary<int, string> MainPlayers { get; set; } = [];

    /// <summary>When the last step was that came with each of them, as Unix time.</summary>
    public Dictionary<int, long> StepsTaken { get; set; } = [];

    /// <summary>This is such a save, and what was paid for in it belongs to this library: the first that took it, until its own reader's comes.</summary>
    public string? PaidLibrary { get; set; }

    /// <summary>What the app calls this reader in one game.</summary>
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

/// <summary>Written at build time, because looking types up at run time would hold up the first answers.</summary>
[JsonSerializable(typeof(Player))]
internal sealed partial class PlayerJson : JsonSerializerContext;
