/*
 * Turns a placed TextFlow into text blobs, strike rectangles and icon squares that can be drawn
 * again in another text colour. Take must follow TextPlacing.Place with the same scale: it uses
 * Top, X and Width as final values, but scales font sizes, rises and Above itself. Glyphs pass
 * through two stages: EndRun hands those of one font and size to the builder, and EndTone turns
 * the runs of one tone into a blob. Draw mixes in the colour of the whole text last, so changing
 * it needs no new Take.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>What Skia draws for a text: glyphs grouped by line and colour, strikethrough lines, and icons.</summary>
internal sealed class TextInk : IDisposable
{
    private readonly List<Letters> _letters = [];
    private readonly List<Strike> _strikes = [];
    private readonly List<Icon> _icons = [];

    // Buffers for the glyphs of one font and size, which are then added to the text blob of one colour.
    private readonly SKTextBlobBuilder _builder = new();
    private readonly List<ushort> _glyphs = [];
    private readonly List<SKPoint> _places = [];
    /// <summary>
    /// Face, size and tone describe the glyphs still waiting, so they may change only after EndRun
    /// or EndTone has flushed those.
    /// </summary>
    private FontFace? _face;
    private float _size;
    private Tone _tone;
    private bool _hasRuns;

    private readonly record struct Tone(Color? Color, float Alpha)
    {
        /// <summary>
        /// Leaves out the opacity of the whole text, which is known only in Draw. A null Color
        /// counts as opaque here.
        /// </summary>
        public bool IsHidden => Alpha * (Color?.A ?? 1) <= 0;

        /// <summary>
        /// Opacities multiply: a colour at 0.5, Alpha 0.5 and a text at 0.8 give 0.2. The text's
        /// opacity also counts for a span with its own colour, so the whole text fades together.
        /// </summary>
        public Color Over(Color text) => Color is { } own ? own with { A = own.A * Alpha * text.A } : text with { A = text.A * Alpha };
    }

    private readonly record struct Letters(SKTextBlob Blob, Tone Tone);

    private readonly record struct Strike(SKRect Place, Tone Tone);

    private readonly record struct Icon(int Index, SKRect Place, Color Tint, Tone Tone);

    public void Draw(SKCanvas canvas, Color color)
    {
        var fonts = Fonts.Instance;
        var paint = fonts.Paint;
        foreach (var letters in _letters)
        {
            paint.Color = letters.Tone.Over(color);
            canvas.DrawText(letters.Blob, 0, 0, paint);
        }
        foreach (var strike in _strikes)
        {
            paint.Color = strike.Tone.Over(color);
            canvas.DrawRect(strike.Place, paint);
        }
        // An icon takes only its opacity from the tone; its red, green and blue come from the
        // tint.
        foreach (var icon in _icons)
            fonts.Icons?.Draw(canvas, icon.Index, icon.Place, icon.Tint with { A = icon.Tint.A * icon.Tone.Over(color).A });
    }

    public void Take(TextFlow flow, float scale)
    {
        Clear();
        foreach (ref readonly var line in flow.Lines)
        {
            float baseline = line.Top + line.Above * scale;
            foreach (ref readonly var piece in flow.Pieces[line.FirstPiece..line.EndPiece])
            {
                ref readonly var word = ref flow.Words[piece.Word];
                ref readonly var span = ref flow.Spans[word.Span];
                float foot = baseline - span.Rise * scale;
                if (word.Kind == TextFlow.WordKind.Icon)
                    AddIcon(span, piece, foot, scale);
                else
                    AddLetters(flow, piece, foot, scale);
                if (span.Struck && piece.X < line.Right)
                    AddStrike(span, piece, foot, scale);
            }
            EndTone();    // a blob for each line: Skia skips those outside the clip
        }
    }

    public void Dispose()
    {
        Clear();
        _builder.Dispose();
    }

    private void Clear()
    {
        foreach (var letters in _letters)
            letters.Blob.Dispose();
        _letters.Clear();
        _strikes.Clear();
        _icons.Clear();
    }

    private void AddLetters(TextFlow flow, in TextFlow.Piece piece, float foot, float scale)
    {
        ref readonly var word = ref flow.Words[piece.Word];
        if (word.Kind == TextFlow.WordKind.Blank)
            return;
        var spans = flow.Spans;
        float size = word.Size * scale;
        // Positions in a shape are multiples of the font size, counted from the start of the word.
        // Subtracting the edge of the piece's first character makes a piece cut from mid-word
        // begin at piece.X.
        float left = piece.X - word.Shape!.EdgeOf(piece.From) * size;
        int span = word.Span;
        SetTone(spans[span]);
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(word.Shape.Glyphs))
        {
            if (glyph.Character < piece.From)
                continue;
            // Stopping here relies on the glyphs being in ascending order of Character.
            if (glyph.Character >= piece.To)
                break;
            // A word can run on into spans that differ in colour. If it starts at 10 and the next
            // span at 13, the glyph with Character 3 switches the tone. It is a loop because one
            // glyph may pass several span starts.
            while (span + 1 < spans.Length && spans[span + 1].Start <= word.Start + glyph.Character)
                SetTone(spans[++span]);
            if (_tone.IsHidden)
                continue;
            // Flushes before the assignment below, since EndRun still needs the old face and size.
            if (_face != glyph.Face || _size != size)
                EndRun();
            (_face, _size) = (glyph.Face, size);
            _glyphs.Add(glyph.Id);
            _places.Add(new(left + glyph.X * size, foot + glyph.Y * size));
        }
    }

    private void AddIcon(in TextSpan span, in TextFlow.Piece piece, float foot, float scale)
    {
        // Centres the square on half the height of the capitals: with foot 100, CapHeight 0.7 and
        // a scaled size of 20, the middle is at 93.
        float middle = foot - span.Face.CapHeight / 2 * span.Size * scale;
        var place = SKRect.Create(piece.X, middle - piece.Width / 2, piece.Width, piece.Width);
        var tone = new Tone(span.Color, span.Alpha);
        if (!tone.IsHidden)
            _icons.Add(new(span.Icon, place, span.IconTint ?? Color.White, tone));
    }

    private void AddStrike(in TextSpan span, in TextFlow.Piece piece, float foot, float scale)
    {
        float size = span.Size * scale;
        float top = foot - span.Face.StrikeHeight * size;
        var strike = new Strike(new(piece.X, top, piece.X + piece.Width, top + span.Face.StrikeThickness * size), new(span.Color, span.Alpha));
        if (_strikes.Count > 0 && _strikes[^1] is var last && last.Tone == strike.Tone && last.Place.Top == top && Math.Abs(last.Place.Right - piece.X) < 0.01f)
            _strikes[^1] = strike with { Place = strike.Place with { Left = last.Place.Left } };    // merged, because two adjacent lines would show a seam
        else
            _strikes.Add(strike);
    }

    private void SetTone(in TextSpan span)
    {
        var tone = new Tone(span.Color, span.Alpha);
        if (tone == _tone)
            return;
        // Comes before the assignment, because EndTone stores the blob with the old _tone.
        EndTone();
        _tone = tone;
    }

    private void EndRun()
    {
        if (_glyphs.Count == 0)
            return;
        _builder.AddPositionedRun(CollectionsMarshal.AsSpan(_glyphs), _face!.At(_size), CollectionsMarshal.AsSpan(_places));
        _hasRuns = true;
        _glyphs.Clear();
        _places.Clear();
    }

    private void EndTone()
    {
        EndRun();
        if (_hasRuns && _builder.Build() is { } blob)
            _letters.Add(new(blob, _tone));
        _hasRuns = false;
    }
}
