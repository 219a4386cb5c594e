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

    /// <summary>Runs a change and stores the player, or nothing if it throws. The response contains the challenges if their progress has changed.</summary>
    public JsonObject Change(Form form, Func<Reading, JsonObject> change)
    {
        var book = Book(form);
        return players.Change(PlayerId(form), player => board.Follow(player, () => change(Open(player, book, form))));
    }

    public Book Book(Form form) => FindBook(form) ?? throw new RequestRefusedException("no such book");

    /// <summary>
    /// Finds the book that a request refers to. "book" is the book that a purchase is for, "bk" the one being read.
    /// A game that is read as one book is found by "gid", the id of its first season, in the single-story app,
    /// and by a player id like "player-game" in the library. "story" is the index of one of its bonus stories.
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
