/*
 * Nests layout groups on one page and checks that positions and widths follow when a text grows or
 * the window turns. Group makes the basic container, and Card, Aligned and Chips adjust the
 * padding, spacing or background of what it returns. Play changes the text and the scaler through
 * fields, since both have to be reached after Build has finished. It ends by restoring the wide
 * window and its reference size.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Nested layout groups: rows that wrap in a portrait window, cards that grow with their text, and the nine alignments.</summary>
internal sealed class LayoutSample : Sample
{
    private static readonly Color _night = Color.Hex("#0A1322"), _paper = Color.Hex("#142036"), _key = Color.Hex("#2B3D5E"), _accent = Color.Hex("#FFC46B");

    private readonly CanvasScaler _scaler = new();
    private readonly Label _text = new() { Text = "A card is as high as its text.", Style = new() { Size = 32 } };
    private SceneObject _page = null!;
    private SceneObject _alignments = null!;

    public override SceneObject Build()
    {
        // The widths are chosen to fill one wide row: 1352 + 40 spacing + 624 = 2016, which is
        // 2208 less 96 at each side. In the portrait window only 1242 - 192 = 1050 is left, so
        // each card gets a row to itself.
        var shelf = Group("Shelf", Flow.Wrap, ChildSize.Fit,
            Card("Slides", 1352, new Label { Text = "Fills what its row leaves", Style = new() { Size = 44, Weight = 700 } }),
            Card("Continue", 624, _text));
        shelf.Get<LayoutGroup>()!.Heights = ChildSize.Fit;      // cards of one row are equally high
        // Nine boxes of 188 with eight gaps of 40 take 2012 of the 2016 units, so they just fit in
        // one wide row.
        _alignments = Group("Alignments", Flow.Wrap, ChildSize.Preferred, [.. Enumerable.Range(0, 9).Select(Aligned)]);
        _page = Group("Page", Flow.Column, ChildSize.Fit,
            Text(new Label { Text = "Layout", Style = new() { Size = 72, Weight = 700, Font = new("Roboto Condensed") } }),
            shelf, _alignments, Chips());
        _page.Get<LayoutGroup>()!.Padding = new(96, 64);
        _page.Components.Add(new Picture { Color = _night });
        _page.Rect.Fill();
        return new SceneObject("Root") { Components = { new Canvas(), new HitTester(), _scaler }, Children = { _page } };
    }

    public override async Coroutine Play()
    {
        await Picture("wide");
        var (slides, next) = (Scenes.Find("Slides")!.Rect, Scenes.Find("Continue")!.Rect);
        Check(slides.AnchoredPosition.Y == next.AnchoredPosition.Y, "both cards are in the first row");
        // The position is kept before the text changes. No frame is awaited before the check, so
        // reading the position must already give the new layout. Y falls as an object moves down.
        float top = _alignments.Rect.AnchoredPosition.Y;
        _text.Text = string.Join(' ', Enumerable.Repeat("The longer it gets, the further down moves all that follows.", 6));
        Check(_alignments.Rect.AnchoredPosition.Y < top, "objects below a text move in the same frame in which it grows");
        await Picture("more-text");
        Host.Current.SetScreenSize(720, 1280);
        // The reference turns with the window, so the scale stays the same: 720 / 1242 and 1280 /
        // 2208 are both about 0.58.
        _scaler.Reference = new(1242, 2208);
        await Wait.Frame;
        await Picture("tall");
        // The widths are computed as floats, so a difference below 0.1 counts as equal. The second
        // condition makes sure that the cards stand in different rows.
        Check(MathF.Abs(slides.Width - next.Width) < 0.1f && next.AnchoredPosition.Y < slides.AnchoredPosition.Y,
            "a card that is alone in its row has the row's whole width");
        Host.Current.SetScreenSize(1280, 720);
        _scaler.Reference = new(2208, 1242);
    }

    /// <summary>
    /// The spacing of 40 is only a start value. Callers that need another one set it on the
    /// returned object's LayoutGroup.
    /// </summary>
    private static SceneObject Group(string name, Flow flow, ChildSize widths, params SceneObject[] children)
    {
        var made = new SceneObject(name) { Components = { new LayoutGroup { Flow = flow, Widths = widths, Spacing = 40 } } };
        made.Children.AddRange(children);
        return made;
    }

    /// <summary>
    /// The object is named after the text its label has now; a later change of the text doesn't
    /// rename it.
    /// </summary>
    private static SceneObject Text(Label label) => new(label.Text) { Components = { label } };

    /// <summary>
    /// Play finds the cards by this name. The minimum height keeps a card with a single line from
    /// becoming flat.
    /// </summary>
    private static SceneObject Card(string name, float width, Label text)
    {
        var card = Group(name, Flow.Column, ChildSize.Fit, Text(text));
        card.Components.Add(new Picture { Color = _paper });
        card.Components.Add(new LayoutElement { PreferredWidth = width, MinHeight = 200 });
        card.Get<LayoutGroup>()!.Padding = new(40);
        return card;
    }

    /// <summary>
    /// Turns a number from 0 to 8 into a column and a row, halved to 0, 0.5 or 1. Place 5 gives
    /// column 2 and row 1, so the alignment is (1, 0.5).
    /// </summary>
    private static SceneObject Aligned(int place)
    {
        var box = Group($"Aligned {place}", Flow.Row, ChildSize.Keep, Dot(24), Dot(48), Dot(24));
        var group = box.Get<LayoutGroup>()!;
        (group.Alignment, group.Spacing, group.Padding) = (new Vector2(place % 3, place / 3) / 2, 8, new(16));
        box.Components.Add(new Picture { Color = _paper });
        // The box must be larger than its content, or the alignments would look alike. The dots
        // with gaps and padding take 144 by 80, which leaves 44 and 60 units to move in.
        box.Components.Add(new LayoutElement { PreferredWidth = 188, PreferredHeight = 140 });
        return box;
    }

    /// <summary>Chips that are as wide as their texts.</summary>
    private static SceneObject Chips()
    {
        var row = Group("Chips", Flow.Row, ChildSize.Preferred);
        row.Get<LayoutGroup>()!.Spacing = 16;
        foreach (string word in new[] { "Mystery", "Slow and quiet", "Sea", "Ein ziemlich langes Wort" })
        {
            var chip = Group(word, Flow.Row, ChildSize.Preferred, Text(new Label { Text = word, Style = new() { Size = 25 } }));
            chip.Get<LayoutGroup>()!.Padding = new(24, 16);
            chip.Components.Add(new Picture { Color = _key });
            row.Children.Add(chip);
        }
        return row;
    }

    private static SceneObject Dot(float size) => new("Dot") { Components = { new Picture { Color = _accent } }, Rect = { Size = new(size) } };
}
