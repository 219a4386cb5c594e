/*
 * Turns the unscaled layout of a TextFlow into final positions by changing its lines and pieces in
 * place. For each line, Place finds a sideways shift or stretches the blanks, both in unscaled
 * units, and only then multiplies by the scale. It must therefore run once per layout, as a second
 * call would scale the positions again. Above, Below and the word sizes stay unscaled, and an
 * infinite width or height turns off alignment in that direction.
 */
namespace Corvelle.Engine;

/// <summary>Positions the lines of a text in its box, and scales them to their final size.</summary>
internal static class TextPlacing
{
    public static void Place(TextFlow flow, VerticalAlignment alignment, float width, float height, float scale)
    {
        float top = float.IsFinite(height) ? Top(flow, alignment, height, scale) : 0;
        foreach (ref var line in flow.Lines)
        {
            line.Top = top;
            top += (line.Above + line.Below) * scale;
            var pieces = flow.Pieces[line.FirstPiece..line.EndPiece];
            float shift = 0;
            if (float.IsFinite(width))
            {
                shift = Shift(flow, line, width / scale);
                // Justified leaves the last line of a paragraph at its natural width, while Flush
                // stretches that one too.
                if (line.Alignment is HorizontalAlignment.Flush || line.Alignment is HorizontalAlignment.Justified && !line.EndsParagraph)
                    Stretch(flow, line, width / scale);
            }
            foreach (ref var piece in pieces)
            {
                piece.X = (piece.X + shift) * scale;
                piece.Width *= scale;
            }
            line.Left = (line.Left + shift) * scale;
            line.Right = (line.Right + shift) * scale;
        }
    }

    private static float Top(TextFlow flow, VerticalAlignment alignment, float height, float scale)
    {
        // Read before the switch, so a finite height needs at least one line, whatever the
        // alignment.
        ref readonly var first = ref flow.Lines[0];
        switch (alignment)
        {
            case VerticalAlignment.Middle:
                return (height - flow.Height * scale) / 2;
            case VerticalAlignment.Bottom:
                return height - flow.Height * scale;
            case VerticalAlignment.Baseline:
                return height / 2 - first.Above * scale;
            // Centres what lies between the top of the first line's capitals and the last
            // baseline. With Above 30, capitals 20, Height 80, Below 10 and scale 1, that is 10 to
            // 70; a box of 100 gives a top of 10, leaving 20 free on both sides.
            case VerticalAlignment.Midline:
                ref readonly var span = ref flow.Spans[0];
                float capitals = span.Face.CapHeight * span.Size;
                float seenTop = first.Above - capitals, seenBottom = flow.Height - flow.Lines[^1].Below;
                return (height - (seenTop + seenBottom) * scale) / 2;
            default:
                return 0;
        }
    }

    /// <summary>
    /// Width is unscaled here, like line.Right. A line wider than the box gets a negative shift.
    /// For Geometric, a width of 100, Right 60 and 4 free before the ink but 2 after it give 19
    /// instead of 20, so 23 stays free on each side.
    /// </summary>
    private static float Shift(TextFlow flow, in TextFlow.Line line, float width) => line.Alignment switch
    {
        HorizontalAlignment.Center => (width - line.Right) / 2,
        HorizontalAlignment.Right => width - line.Right,
        HorizontalAlignment.Geometric => (width - line.Right - InkOffset(flow, line)) / 2,
        _ => 0,
    };

    /// <summary>How much more room the font leaves before the first letter than after the last.</summary>
    private static float InkOffset(TextFlow flow, in TextFlow.Line line)
    {
        float before = 0, after = 0;
        bool found = false;
        foreach (ref readonly var piece in flow.Pieces[line.FirstPiece..line.EndPiece])
        {
            ref readonly var word = ref flow.Words[piece.Word];
            if (word.Shape is not { Glyphs.Count: > 0 } shape || word.Kind == TextFlow.WordKind.Blank)
                continue;
            if (!found)
                before = shape.Glyphs[0].Face.Ink(shape.Glyphs[0].Id).Left * word.Size;
            found = true;
            var last = shape.Glyphs[^1];
            // Overwritten by each word with glyphs, so the last one on the line decides.
            after = (shape.Width - last.X - last.Face.Ink(last.Id).Right) * word.Size;
        }
        return before - after;
    }

    private static void Stretch(TextFlow flow, in TextFlow.Line line, float width)
    {
        var pieces = flow.Pieces[line.FirstPiece..line.EndPiece];
        int gaps = 0;
        foreach (ref readonly var piece in pieces)
            gaps += IsGap(flow, line, piece) ? 1 : 0;
        if (gaps == 0 || line.Right >= width)
            return;

        // With 30 to fill and 3 gaps, each blank grows by 10, and the pieces after them move by
        // 10, 20 and 30.
        float extra = (width - line.Right) / gaps, moved = 0;
        foreach (ref var piece in pieces)
        {
            // Tested before the piece moves, so that the same blanks are found as in the count
            // above.
            bool gap = IsGap(flow, line, piece);
            piece.X += moved;
            if (!gap)
                continue;
            piece.Width += extra;
            moved += extra;
        }
    }

    /// <summary>
    /// Blanks at either end of the line don't count, as widening them would not spread the words.
    /// </summary>
    private static bool IsGap(TextFlow flow, in TextFlow.Line line, in TextFlow.Piece piece) =>
        flow.Words[piece.Word].Kind == TextFlow.WordKind.Blank && piece.X > line.Left && piece.X < line.Right;
}
