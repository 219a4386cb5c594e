using System.Globalization;

namespace Corvelle.Server;

/// <summary>Creates the links with which the single-story app transfers a save into the library.</summary>
internal sealed class SaveLink(Library library, TimeProvider clock)
{
    /// <summary>One link for each game read in the single-story app. It contains the time, because the app ignores a repeated link.</summary>
    public IEnumerable<(string Title, string Address)> Of(Player player) =>
        from book in library.BooksOf(player)
        where book.Kind == BookKind.Classic
        select (book.Title, Address(player, book));

    private string Address(Player player, Book book)
    {
        var save = player.Save(book);
        var chapter = book.Chapter(save.Chapter);
        var pictures = book.Chapters.OfType<Chapter>().SelectMany(static open => open.Rows).Select(static row => row.WonPicture).OfType<string>().ToHashSet();
        var stories = library.SideStories(book.GameId).Count(player.HasRead);
        var season = chapter is null ? 1 : library.Find(chapter.Book)!.Number;
        return string.Create(CultureInfo.InvariantCulture,
            $"corvellemain://save?gameid={book.GameId}&jid={player.Id}&ch={save.Chapter}&s={season}&sch={chapter?.Number ?? 1}")
            + string.Create(CultureInfo.InvariantCulture,
                $"&nrj={save.Energy}&bonus={save.BonusEnergy}&ss={player.Pictures.Count(pictures.Contains)}&vly={stories}")
            + string.Create(CultureInfo.InvariantCulture, $"&ticks={clock.GetLocalNow().Ticks}");
    }
}
