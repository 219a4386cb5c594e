using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Finds out from a form who reads which book.</summary>
internal sealed class Readers(PlayerStore players, Library library, ChallengeBoard board, TimeProvider clock)
{
    public T Read<T>(Form form, Func<Reading, T> read)
    {
        var book = Book(form);
        return players.Read(PlayerId(form), player => read(Open(player, book, form)));
    }

    /// <summary>Keeps all that the reading changes, or nothing when it throws. The answer tells of goals that it has moved.</summary>
    public JsonObject Change(Form form, Func<Reading, JsonObject> change)
    {
        var book = Book(form);
        return players.Change(PlayerId(form), player => board.Follow(player, () => change(Open(player, book, form))));
    }

    public Book Book(Form form) => FindBook(form) ?? throw new RequestRefusedException("no such book");

    /// <summary>
    /// A season or bonus story goes by its own number. The single-story app names its game by the first book,
    /// a classic game in the other app is known by a player id of its own; there a bonus story goes by its index.
    /// "book" is what a purchase is for, whatever lies open.
    /// </summary>
    public Book? FindBook(Form form) => FindHost(form) is { IsSideStory: false } host && form.FindNumber("story") is > 0 and var index
        ? library.FindSideStory(host.GameId, index)
        : FindHost(form);

    public static string PlayerId(Form form) => form.Text("id").Split('-')[0];

    private Book? FindHost(Form form) =>
        form.FindNumber("gid") is { } first ? library.Find(first) is { } season ? library.FindClassic(season.GameId) : null
        : (form.FindNumber("book") ?? form.FindNumber("bk")) is { } id ? library.Find(id)
        : form.Find("id")?.Split('-') is [_, var game] && int.TryParse(game, NumberStyles.None, CultureInfo.InvariantCulture, out var gameId)
            ? library.FindClassic(gameId)
        : null;

    /// <summary>A game that is read as one book has one energy, also for its bonus stories.</summary>
    private Reading Open(Player player, Book book, Form form)
    {
        var reading = new Reading(player, book, library, clock);
        if (book.IsSideStory && FindHost(form) is { Kind: BookKind.Classic } host)
            reading.Purse = new Reading(player, host, library, clock).Save;
        return reading;
    }
}
