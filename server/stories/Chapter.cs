using System.Globalization;

namespace Corvelle.Server;

/// <summary>The lines of one chapter, and how they lead to each other.</summary>
internal sealed class Chapter(int book, int number, IReadOnlyList<string> languages, IReadOnlyDictionary<Place, StoryRow> rows)
{
    private const int StageSlots = 4;

    private Dictionary<string, int>? _backgroundSlots;

    /// <summary>Id of the season or bonus story to which the chapter belongs, also if a whole game is read as one book.</summary>
    public int Book => book;

    public int Number => number;

    public IReadOnlyList<string> Languages => languages;

    public IEnumerable<StoryRow> Rows => rows.Values;

    public StoryRow? Find(Place place) => rows.GetValueOrDefault(place);

    /// <summary>Backgrounds that follow each other have different places on the stage, so that one can fade into the other.</summary>
    public int BackgroundSlot(string name) => (_backgroundSlots ??= PlaceBackgrounds())[name];

    /// <summary>The picture that is won in the secret scene offered here.</summary>
    public string? PictureBehind(StoryRow door)
    {
        var seen = new HashSet<StoryRow>();
        var row = Follow(door, door.SecretNext ?? "").FirstOrDefault();
        while (row is { IsSecret: true, WonPicture: null } && seen.Add(row))
            row = Follow(row, row.Next).FirstOrDefault();
        return row is { IsSecret: true } ? row.WonPicture : null;
    }

    /// <summary>The lines that a reference leads to: one, or the two answers of a choice; empty if it ends the chapter or leads nowhere.</summary>
    public IReadOnlyList<StoryRow> Follow(StoryRow from, string reference)
    {
        if (reference == "-1")
            return Find(new Place(from.Place.Scene + 1, 1)) is { } opening ? [opening] : [];
        var rows = new List<StoryRow>();
        foreach (var part in reference.Split(','))
        {
            if (int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var phrase)
                && Find(from.Place with { Phrase = phrase }) is { } row)
                rows.Add(row);
        }
        return rows;
    }

    private Dictionary<string, int> PlaceBackgrounds()
    {
        static string Shown(StoryRow row) => row.Cells.GetValueOrDefault("bg1img", "");
        var changes = Rows.SelectMany(row => Follow(row, $"{row.Next},{row.SecretNext}"), static (row, next) => (Shown(row), Shown(next))).ToHashSet();
        var slots = new Dictionary<string, int>();
        foreach (var name in Rows.Select(Shown).Where(static name => name != "").Distinct())
        {
            var taken = slots.Where(other => changes.Contains((name, other.Key)) || changes.Contains((other.Key, name))).Select(static other => other.Value);
            slots[name] = Enumerable.Range(1, StageSlots).Except(taken).FirstOrDefault(slots.Count % StageSlots + 1);
        }
        return slots;
    }
}
