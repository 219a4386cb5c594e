using Corvelle.Engine;

namespace Corvelle.Packer;

/// <summary>Writes, for each book, the pictures and sounds of its chapters in reading order. The app downloads them when a chapter is opened.</summary>
internal sealed class BookOrders(Stories stories, ChapterArt art)
{
    public void WriteTo(PackedFiles files)
    {
        foreach (var book in stories.Books)
        {
            var order = new Json();
            foreach (var chapter in stories.Chapters.Where(chapter => chapter.Book == book))
                order[$"{chapter.Number}"] = Json.List([.. art.Of(chapter).SelectMany(static source => source.Keys).Distinct().Select(key => (Json)key)]);
            files.Share($"files/config/book_order_{book["book"]}.json", System.Text.Encoding.UTF8.GetBytes(order.ToString()));
        }
    }
}
