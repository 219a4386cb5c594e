using Corvelle.Engine;

namespace Corvelle.Packer;

/// <summary>For each book, what its chapters show and play, in the order of the reading: the app fetches it when a chapter opens.</summary>
internal sealed class BookOrders(string stories, IReadOnlyList<Source> sources)
{
    private static readonly (string Column, SourceKind Kind)[] _columns =
    [
        ("bg1img", SourceKind.Background), ("pnj1img", SourceKind.Figure), ("pnj2img", SourceKind.Figure),
        ("sound1", SourceKind.Sound), ("sound2", SourceKind.Sound), ("imagegain", SourceKind.Won),
    ];

    public void WriteTo(PackedFiles files)
    {
        foreach (var book in Table.Read(Path.Join(stories, "books.tsv")))
        {
            string universe = UniverseOf(book["game"]);
            bool isSideStory = book["kind"] is "bonus" or "event";
            var order = new Json();
            for (int chapter = 1; chapter <= int.Parse(book["chapters"]); chapter++)
            {
                string table = Path.Join(stories, isSideStory ? $"{book["story"]}.tsv" : $"{book["story"]}_{chapter}.tsv");
                if (File.Exists(table))
                    order[$"{chapter}"] = Json.List([.. KeysOf(table, universe).Select(key => (Json)key)]);
            }
            byte[] text = System.Text.Encoding.UTF8.GetBytes(order.ToString());
            files.Offer($"files/config/book_order_{book["book"]}.json", "Text", text);
            files.BuildIn($"files/config/book_order_{book["book"]}.json", text);
        }
    }

    private IEnumerable<string> KeysOf(string table, string universe) =>
        from row in Table.Read(table)
        from column in _columns
        let name = row[column.Column].Split('_')[0]          // what follows is the face
        from source in sources
        where source.Kind == column.Kind && source.Universe == universe && source.Name == name
        from key in source.Keys
        group key by key into mentions
        select mentions.Key;

    /// <summary>The universe whose page names the game.</summary>
    private string UniverseOf(string game) =>
        Directory.GetFiles(stories, "*.md").Where(page => File.ReadAllText(page).Contains($"`{game}`")).Select(Path.GetFileNameWithoutExtension).FirstOrDefault() ?? "";
}
