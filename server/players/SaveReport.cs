using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Describes a save to the app that gets it back: the games that were begun, and the position in the book read last.</summary>
internal sealed class SaveReport(Library library, TimeProvider clock)
{
    public JsonObject Of(Player player, JsonObject answer)
    {
        answer["games"] = Games(player).ToText();
        var last = library.BooksOf(player).Where(book => !book.IsSideStory && player.HasBegun(book)).MaxBy(book => player.Books[book.Key].FindLastStep());
        if (last is null || player.Books[last.Key] is not { } save || last.Chapter(save.Chapter) is not { } chapter)
            return answer;
        var season = library.Find(chapter.Book)!;
        var before = library.SeasonsOf(season.GameId).Where(other => other.Number < season.Number).Sum(static other => other.Chapters.Count);
        answer["chapitre"] = (before + chapter.Number).ToText();
        answer["season"] = season.Number.ToText();
        // From season 2 on the app subtracts 1, because it expects the recap to be counted as a chapter.
        answer["season_chap"] = (chapter.Number + (season.Number > 1 ? 1 : 0)).ToText();
        answer["energy"] = save.Energy.ToText();
        answer["bonus_energy"] = save.BonusEnergy.ToText();
        answer["dt"] = ((int)Math.Clamp(clock.GetUtcNow().ToUnixTimeSeconds() - save.FindLastStep(), 0, int.MaxValue)).ToText();
        answer["tk"] = NamesOf(player, last).ToText();
        return answer;
    }

    /// <summary>This reader's id in each game that she has begun.</summary>
    public JsonObject Games(Player player)
    {
        var games = new JsonObject();
        foreach (var game in library.Books.Where(player.HasBegun).Select(static book => book.GameId).Distinct())
            games[game.ToText()] = player.NameIn(game);
        return games;
    }

    public JsonObject NamesOf(Player player, Book book)
    {
        var names = new JsonObject();
        foreach (var (name, value) in SaveOfNames(player, book).Names)
            names[name] = value;
        return names;
    }

    /// <summary>The save with the names used in this book.</summary>
    public BookSave SaveOfNames(Player player, Book book) => player.Save(library.BookOfNames(book));
}
