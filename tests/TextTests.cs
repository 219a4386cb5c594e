/*
 * Checks how marked text is read, broken into lines, measured and painted. Read and Lines turn a
 * result into a short string with "|" between its parts, so that expected values can be written by
 * hand. Block lays a text out in a box of a given width, and most tests then ask it for caret
 * places, line count or size; Paint draws it into a small bitmap where pixels matter.
 * Fonts.Instance is shared by all blocks, so tests that need an icon sheet or a font folder set it
 * there before they build a block.
 */
using System.Globalization;
using System.Text;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

public sealed class TextTests : EngineTest
{
    /// <summary>
    /// The white rectangle fills the whole picture, so any transparency in a painted icon comes
    /// from the drawing and not from the file.
    /// </summary>
    private const string Icons = "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 20 10\"><rect width=\"20\" height=\"10\" fill=\"#fff\"/></svg>";

    /// <summary>
    /// A tag whose value can't be read, such as size=big, stays as text, and so does one that isn't
    /// closed by "&gt;". A closing tag without a partner disappears, but still begins a new span.
    /// The last case gives d45b8400: the new colour is taken over, the alpha 00 of the colour
    /// around it stays.
    /// </summary>
    [TestCase("<size=big>a</size>b</i", "<size=big>a 50|b</i 50")]
    [TestCase("<uppercase>é</uppercase>é<b>never closed", "É 50|é 50|never closed 50 bold")]
    [TestCase("a<font=NO-SUCH SDF>b</font>", "a 50|b 50")]
    [TestCase("<font=\"Fonts & Materials/ROBOTO-BOLD SDF\">a", "a 50 bold")]
    [TestCase("<color=#ffffff00>a<color=#d45b84>b", "a 50 #ffffff00|b 50 #d45b8400", Description = "transparent text stays transparent in another colour")]
    public void Each_kind_of_tag_has_its_own_stack(string text, string expected) => Assert.That(Read(text), Is.EqualTo(expected));

    /// <summary>Describes the parts of a text and their styles. The text's own size is 50.</summary>
    internal static string Read(string text)
    {
        var markup = new Markup();
        markup.Read(text, new() { Size = 50 });
        var bold = Fonts.Instance.Face(new("Roboto", 700));
        var parts = new List<string>();
        for (int i = 0; i < markup.Spans.Count; i++)
        {
            var span = markup.Spans[i];
            // A span knows only its start. It ends where the next one starts, and the last one at
            // the end of the plain text.
            int end = i + 1 < markup.Spans.Count ? markup.Spans[i + 1].Start : markup.Plain.Length;
            // Tags that follow each other directly leave spans without characters, which would
            // only clutter the result.
            if (end > span.Start)
                parts.Add($"{markup.Plain[span.Start..end]} {span.Size}{(span.Face == bold ? " bold" : "")}{(span.Color is { } color ? $" {color}" : "")}");
        }
        return string.Join('|', parts);
    }

    [TestCase("Vraiment ?| « Oui ! »| dit-|il.")]
    [TestCase("Это| что-|то| новое —| сказал| он.")]
    [TestCase("— Да,| 5\u00A0руб.| и| –5°| „так“| и| so—|on")]
    [TestCase("5:03\u202FPM| (at| last),| the| 24/7| and/|or| one| 3-4")]
    public void Lines_end_where_European_readers_expect_it(string expected)
    {
        string text = expected.Replace("|", "");
        // Puts a mark before each letter where a line may begin. The place before the first letter
        // isn't asked for, as no line can end there.
        string broken = string.Concat(text.Select((letter, i) => i > 0 && LineBreaks.Allowed(text, i) ? $"|{letter}" : $"{letter}"));
        // A line begins after a blank, but the examples have the mark before it, which is easier
        // to read: "? |«" becomes "?| «".
        Assert.That(broken.Replace(" |", "| "), Is.EqualTo(expected));
    }

    [Test]
    public void A_line_that_is_being_typed_never_moves()
    {
        const string Text = "To <b>Ava</b>: „fi“ e\u0301 <sprite index=0> 𝐀 <size=60%>small</size> and <color=#d45b84>on and on</color> it goes, over the sea.";
        var whole = Block(Text, 300);
        var typed = Block("", 300);
        // The plain text has a little over 60 characters, so 80 places also cover carets beyond
        // its end.
        var places = Enumerable.Range(0, 80).Select(i => whole.CaretAt(i)).ToArray();
        for (int cut = 0; cut <= Text.Length; cut++)
        {
            string shown = Text[..cut];
            // A "<" behind the last ">" means that the cut lies within a tag. With neither of them
            // both results are -1, so the empty beginning is tested too.
            if (shown.LastIndexOf('<') > shown.LastIndexOf('>'))
                continue;    // inside a tag
            // The rest of the text stays there, but transparent, so lines break as in the whole
            // text. Cuts also fall between f and i, between e and its accent, and between the two
            // halves of 𝐀; the added tag must not move anything there either.
            typed.Text = $"{shown}<color=#FFFFFF00>{Text[cut..]}</color>";
            Assert.That(Enumerable.Range(0, 80).Select(i => typed.CaretAt(i)), Is.EqualTo(places), typed.Text);
        }
    }

    [Test]
    public void Any_cut_of_a_marked_text_can_be_drawn()
    {
        // Has tags without partners, a negative indent, a line break of two characters and an
        // emoji of two code units, so that cuts leave halves of all of these. There is no
        // assertion, because the test passes when nothing throws.
        const string Text = "<line-indent=-50>* a\r\n<indent=20%>😀<voffset=0.5em><sprite index=0 color=#a3d5f4></indent></b><align=\"center\">\n";
        for (int start = 0; start < Text.Length; start++)
        {
            for (int end = start; end <= Text.Length; end++)
                Paint(Block(Text[start..end], 60));
        }
    }

    [Test]
    public void A_text_fits_the_room_that_it_asks_for([Values(17, 32, 46, 61.5f)] float size,
        [Values("Continue", "Les marées – 3ème saison", "Глава 4: <b>маяк</b>")] string text)
    {
        // The lower limit of 5 leaves much room to shrink. If the preferred box were even slightly
        // too small, the size or the line count would show it.
        var block = new TextBlock { Text = text, Style = new() { Size = size, AutoSize = true, MaxSize = size, MinSize = 5 } };
        float width = block.PreferredWidth, height = block.PreferredHeight(width);
        block.SetBox(width, height);
        Assert.That((block.LineCount, block.Size), Is.EqualTo((1, size)));
        // With 70 % of the width, the text either wraps into two lines or shrinks. In both cases
        // it may need at most twice the height.
        Assert.That(block.PreferredHeight(width * 0.7f), Is.EqualTo(2 * height).Within(0.01f).Or.LessThan(2 * height));
    }

    /// <summary>
    /// The steps are taken in this order: one line at 72, two lines at 72, two lines at a size
    /// between, and at 50 the text is cut.
    /// </summary>
    [TestCase("Short", 1, 72, 72)]
    [TestCase("The Lantern Keeper", 2, 72, 72)]
    [TestCase("The Lantern Keeper of the Northern Sea", 2, 51, 71)]
    [TestCase("The Lantern Keeper of the Northern Sea and of everything that ever was", 2, 50, 50)]
    public void A_long_title_takes_two_lines_then_shrinks_then_ends_in_dots(string text, int lines, float smallest, float largest)
    {
        var block = new TextBlock
        {
            Text = text,
            Style = new() { Font = new("Roboto Condensed", 700), AutoSize = true, MaxSize = 72, MinSize = 50, MaxLines = 2 },
        };
        block.SetBox(450, 200);
        Assert.That(block.LineCount, Is.EqualTo(lines));
        Assert.That(block.Size, Is.InRange(smallest, largest));
        // The carets of letters that were cut off are checked as well; they must not lie outside
        // the box. The 0.1 allows for rounding.
        Assert.That(Enumerable.Range(0, text.Length).Max(i => block.CaretAt(i).X), Is.LessThanOrEqualTo(450.1f));
    }

    [Test]
    public void Blanks_and_line_breaks_at_the_end_move_nothing()
    {
        // Aligned right and to the middle, the word would move left if the blanks counted and up
        // if the empty lines did.
        var style = new TextStyle { Alignment = new(VerticalAlignment.Middle, HorizontalAlignment.Right) };
        Assert.That(Block("word  \n\n", 300, style).CaretAt(0), Is.EqualTo(Block("word", 300, style).CaretAt(0)));
    }

    [Test]
    public void The_last_of_several_lines_leaves_room_for_a_sign([Range(120, 420, 12)] int width)
    {
        const string Text = "I know, I’ve been round it all night.";
        var block = Block(Text, width, new() { EndRoom = 40 });
        // The room for the sign is kept free only if there are several lines; a single line may
        // use the full width.
        Assert.That(block.CaretAt(Text.Length).X, Is.LessThanOrEqualTo(block.LineCount == 1 ? width : width - 40));
        // Keeping the room free may cost one more line, but never more, and never saves one.
        Assert.That(block.LineCount, Is.InRange(Block(Text, width).LineCount, Block(Text, width).LineCount + 1));
    }

    [TestCase("Your energy is used up. Tomorrow the lamp is full again.", "Your energy is used up.|Tomorrow the lamp is full again.")]
    [TestCase("The room of salt has been found. Some doors in it are still shut, and one is open.",
        "The room of salt has been|found. Some doors in it are|still shut, and one is open.")]
    [TestCase("It costs <sprite index=0> 20.\nIt stays yours, even when the event is over.",
        "It costs \uFFFC 20.|It stays yours, even|when the event is over.")]
    [TestCase("Chapters with this sign cost no energy.\nRead them as often as you like.",
        "Chapters with this|sign cost no energy.|Read them as often as you like.", Description = "each paragraph is balanced separately")]
    public void The_lines_of_a_text_are_about_equally_long(string text, string expected)
    {
        var block = Block(text, 500);
        // Lines of equal length must not cost more lines than filling each line as far as possible
        // would.
        Assert.That((Lines(block), block.LineCount), Is.EqualTo((expected, Block(text, 500, new() { FillsLines = true }).LineCount)));
    }

    [Test]
    public void A_caret_never_stands_inside_a_character()
    {
        const string Text = "Ae\u0301 😀 Tó";
        var block = Block(Text, 1000, new() { Tags = false });
        // The edges begin with 0, 1, 3, 4, 6, 7. Index 2 is the accent of the e and 5 the second
        // half of the emoji, so a caret may stand at neither.
        int[] edges = [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];
        // Goes through the line pixel by pixel. Distinct keeps the order in which the places are
        // found, so the comparison also shows that they rise from left to right.
        var found = Enumerable.Range(0, 1000).Select(x => block.IndexAt(x, 5)).Distinct();
        Assert.That(found, Is.EqualTo(edges));
        Assert.That(edges.Select(edge => block.IndexAt(block.CaretAt(edge).X, 5)), Is.EqualTo(edges));
        Assert.That(edges[1..].Select(edge => Characters.Previous(Text, edge)), Is.EqualTo(edges[..^1]));
    }

    [Test]
    public void Alpha_fades_icons_like_letters()
    {
        string file = Path.Combine(Folder, "icons.svg");
        File.WriteAllText(file, Icons);
        Fonts.Instance.Icons = new IconSheet(file, 10);
        var block = Block("<sprite index=1><color=#ffffff00><sprite index=1 color=#ff0000>", 200);
        using var picture = Paint(block, 0.5f);
        // Half of 255 is about 128. The second icon names an opaque red, but stands in transparent
        // text and so stays invisible.
        Assert.That(picture.GetPixel(18, 26).Alpha, Is.EqualTo(128).Within(1));
        Assert.That(picture.GetPixel(56, 26).Alpha, Is.Zero);
    }

    [Test]
    public void A_damaged_font_is_named_and_replaced()
    {
        // The name is that of a real font and the content isn't, so the damage shows only when the
        // file is read.
        File.WriteAllText(Path.Combine(Folder, "Roboto-Bold.ttf"), "no font");
        Fonts.Instance.AddFolder(Folder);
        Assert.That(Block("<b>text", 300).PreferredWidth, Is.EqualTo(Block("text", 300, new() { Font = new("Roboto", 700) }).PreferredWidth).And.Positive);
        ExpectError("Roboto-Bold.ttf");
        Assert.That(Block("text", 300, new() { Font = new("Nowhere") }).PreferredWidth, Is.EqualTo(Block("text", 300).PreferredWidth));
        ExpectError("nowhere");
    }

    /// <summary>
    /// Line breaks aren't reported, and a character that occurs twice is named once, at its first
    /// place. The emoji counts as one character although it has two code units.
    /// </summary>
    [Test]
    public void A_font_names_the_characters_that_it_lacks() =>
        Assert.That(Fonts.Instance.Missing(new("Roboto Condensed"), "Zoé\r\nя 5\u202FPM 😀★😀\u200D"), Is.EqualTo(["😀", "★", "\u200D"]));

    [Test]
    public void A_label_repaints_all_that_its_old_text_covered()
    {
        // Without wrapping and with a word of double size, the text reaches far beyond its box of
        // 40 by 10. Repainting only the box would leave letters behind.
        var label = new Label { Text = "A long text that runs out of its <size=200%>small</size> box", Color = Color.White, Style = new() { Wrap = false } };
        var box = new SceneObject("text") { Components = { label } };
        box.Rect.SizeDelta = new(40, 10);
        Show(new SceneObject("root") { Components = { new Canvas() }, Children = { box } });
        using var before = Host.Picture();
        // The empty ground has only bytes of 0 and 255. Any other value comes from the smoothed
        // edge of a letter, so it tells whether text is visible.
        Assert.That(before.PeekPixels().GetPixelSpan().ContainsAnyExcept((byte)0, (byte)255), "the label must be visible before its text is removed");
        label.Text = "";
        Host.Advance();
        using var after = Host.Picture();
        Assert.That(after.PeekPixels().GetPixelSpan().ContainsAnyExcept((byte)0, (byte)255), Is.False);
    }

    private static string Lines(TextBlock block)
    {
        var markup = new Markup();
        // Carets are counted in plain characters, so the tags have to be taken out in the same way
        // as the block does it.
        markup.Read(block.Text, block.Style);
        var shown = new StringBuilder();
        // A caret that stands lower than the one before it marks the beginning of a new line.
        for (int i = 0; i < markup.Plain.Length; i++)
            shown.Append(i > 0 && block.CaretAt(i).Top > block.CaretAt(i - 1).Top ? "|" : "").Append(markup.Plain[i]);
        return shown.ToString().Replace(" |", "|").Replace("\n", "");
    }

    private static TextBlock Block(string text, float width, TextStyle? style = null)
    {
        var block = new TextBlock { Text = text, Style = style ?? new() };
        block.SetBox(width, 200);
        return block;
    }

    private static SKBitmap Paint(TextBlock block, float alpha = 1)
    {
        var picture = new SKBitmap(100, 60);
        using var canvas = new SKCanvas(picture);
        block.Draw(canvas, Color.White.WithAlpha(alpha));
        return picture;
    }
}
