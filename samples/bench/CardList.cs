/*
 * Builds a scrollable grid of 300 cards, whose ScrollView is handed to the caller to move it.
 * Build derives the size of the content and the cell of each card from Columns, Gap and _size.
 * Card puts a cover, a title and a line together, and Place positions content and cards by their
 * upper left corner. The six covers are loaded once and used by the cards in turn.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A library of 300 stories, each a card with a cover, its name and a line below.</summary>
internal static class CardList
{
    private const int Cards = 300;
    private const int Columns = 5;
    private const float Gap = 24;

    private static readonly Vector2 _size = new(352, 464);
    private static readonly TextStyle _title = new()
    {
        Font = new("Roboto Condensed", 700),
        Size = 38,
        LineSpacing = 44,
        Alignment = new(VerticalAlignment.Bottom, HorizontalAlignment.Left),
    };
    private static readonly TextStyle _season = new() { Size = 25, Color = Color.Hex("#B8C2D3") };

    /// <param name="view">Scrolls the cards.</param>
    public static SceneObject Build(out ScrollView view)
    {
        Sprite[] covers = [.. new[] { "lantern1", "vesper", "ninetides", "cometyear", "lantern2", "lantern3" }
            .Select(static name => new Sprite(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", "covers", $"{name}.webp"))))];
        var content = new SceneObject("Content");
        // 300 cards in 5 columns make 60 rows, so the content is 5 × 376 = 1880 wide and 60 × 488
        // = 29,280 high. The integer division drops a remainder: Cards has to stay a multiple of
        // Columns, or the last row lies outside the content.
        Place(content, Vector2.Zero, new(Columns * (_size.X + Gap), Cards / Columns * (_size.Y + Gap)));
        for (int i = 0; i < Cards; i++)
        {
            var card = Card(covers[i % covers.Length], $"The Lantern Keeper, part {i + 1}", $"Season {i % 4 + 1} · Chapter {i % 9 + 1}");
            // The remainder is the column and the quotient the row, both from 0: for i = 7 they
            // are 2 and 1, which puts the corner at (752, 488).
            Place(card, new Vector2(i % Columns, i / Columns) * (_size + new Vector2(Gap)), _size);
            content.Children.Add(card);
        }
        view = new ScrollView { Content = content };
        var window = new SceneObject("View") { Components = { new Mask(), view }, Children = { content } };
        window.Rect.Fill(164, 164, 120, 0);
        return new SceneObject("Library") { Components = { new Canvas(), new CanvasScaler() }, Children = { window } };
    }

    private static SceneObject Card(Sprite cover, string title, string season)
    {
        var name = new SceneObject("Title") { Components = { new Label { Text = title, Style = _title } } };
        name.Rect.Fill(32, 32, 200, 88);
        var line = new SceneObject("Season") { Components = { new Label { Text = season, Style = _season } } };
        line.Rect.Fill(32, 32, _size.Y - 80, 40);
        var picture = new SceneObject("Cover")
        {
            Components = { new Mask { Corner = 20 } },
            Children = { new SceneObject { Components = { new Picture { Sprite = cover } } } },
        };
        picture.Rect.Fill();
        picture.Children[0].Rect.Fill();
        return new SceneObject(title) { Components = { new Baked() }, Children = { picture, name, line } };
    }

    private static void Place(SceneObject item, Vector2 corner, Vector2 size)
    {
        item.Rect.Anchor = new(0, 1);
        item.Rect.Pivot = new(0, 1);
        // Callers count Y downwards from the upper left corner, but the rectangle's Y points up,
        // hence the minus: (752, 488) becomes (752, -488).
        item.Rect.AnchoredPosition = new(corner.X, -corner.Y);
        item.Rect.SizeDelta = size;
    }
}
