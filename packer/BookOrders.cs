using Corvelle.Engine;

namespace Corvelle.Packer;

/// <summary>For each book, what its chapters show and play, in the order of the reading: the app fetches it when a chapter opens.</summary>
internal sealed class BookOrders(Stories stories, IReadOnlyList<Source> sources)
{
    private static readonly (string Column, SourceKind Kind)[] _columns =
    [
        ("bg1img", SourceKind.Background), ("pnj1img", SourceKind.Figure), ("pnj2img", SourceKind.Figure),
        ("sound1", SourceKind.Sound), ("sound2", SourceKind.Sound), ("music", SourceKind.Sound),
        ("bg1img", SourceKind.Won), ("imagegain", SourceKind.Won),
    ];

    public void WriteTo(PackedFiles files)
    {
        foreach (var book in stories.Books)
        {
            var order = new Json();
            foreach (var chapter in stories.Chapters.Where(chapter => chapter.Book == book))
                order[$"{chapter.Number}"] = Json.List([.. KeysOf(chapter).Select(key => (Json)key)]);
            files.Share($"files/config/book_order_{book["book"]}.json", System.Text.Encoding.UTF8.GetBytes(order.ToString()));
        }
    }

    private IEnumerable<string> KeysOf(Chapter chapter) => (
        from row in chapter.Rows
        from column in _columns
        let name = row.GetValueOrDefault(column.Column, "").Split('_')[0]          // what follows is the face
        from source in sources
        where source.Kind == column.Kind && source.Universe == chapter.Universe && source.Name == name
        from key in source.Keys
        select key).Distinct();
}
