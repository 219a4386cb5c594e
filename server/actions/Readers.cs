using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Finds out from a form who reads which book.</summary>
internal sealed class Readers(PlayerStore players, Library library, ChallengeBoard board, TimeProvider clock)
{
    public T Read<T>(Form form, Func<Reading, T> read)
    {
        var book = Book(form);
        return players.Read(PlayerId(form), player => read(new Reading(player, book, library, clock)));
    }

    /// <summary>Keeps all that the reading changes, or nothing when it throws. The answer tells of goals that it has moved.</summary>
    public JsonObject Change(Form form, Func<Reading, JsonObject> change)
    {
        var book = Book(form);
        return players.Change(PlayerId(form), player => board.Follow(player, () => change(new Reading(player, book, library, clock))));
    }

    public Book Book(Form form) => FindBook(form) ?? throw new Refusal("no such book");

    /// <summary>
    /// A season or bonus story goes by its own number. The single-story app names its game by the first book,
    /// a classic game in the other app is known by a player id of its own; there a bonus story goes by its index.
    /// "book" is what a purchase is for, whatever lies open.
    /// </summary>
    public Book? FindBook(Form form)
    {
        var book = form.FindNumber("gid") is { } first ? library.Find(first) is { } season ? library.FindClassic(season.GameId) : null
            : (form.FindNumber("book") ?? form.FindNumber("bk")) is { } id ? library.Find(id)
            : form.Find("id")?.Split('-') is [_, var game] && int.TryParse(game, NumberStyles.None, CultureInfo.InvariantCulture, out var gameId)
                ? library.FindClassic(gameId)
            : null;
        return book is { IsSideStory: false } && form.FindNumber("story") is > 0 and var index
            ? library.FindSideStory(book.GameId, index)
            : book;
    }

    public static string PlayerId(Form form) => form.Text("id").Split('-')[0];
}
