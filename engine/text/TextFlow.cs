/*
 * Cuts a text into words that are shaped once, and sets them into lines for any width as often as
 * needed. Read comes first and fills _words; each Break then builds _pieces and _lines anew from
 * them. Break works by paragraphs: FillParagraph calls FillLine until the paragraph ends,
 * EvenParagraph may fill it again at smaller widths, and CutLastLine ends a text that exceeds its
 * number of lines. The place reached is a pair, the index of a word and a character within it,
 * which these methods pass on by reference. Lines refer to pieces, pieces to words and words to
 * spans by index.
 */
using System.Runtime.InteropServices;

namespace Corvelle.Engine;

/// <summary>The words of a text and the lines that they fill, at the text's full size. Its lists are used again for the next text.</summary>
internal sealed class TextFlow
{
    private const float IconSize = 1.15f;    // of the letters beside it

    // A width that was measured as sufficient must still be sufficient after rounding errors.
    private const float Tolerance = 0.05f;

    private readonly Markup _markup = new();
    private readonly List<Word> _words = [];
    private readonly List<Piece> _pieces = [];
    private readonly List<Line> _lines = [];
    private TextStyle _style = new();
    /// <summary>
    /// The number of words that come from the text. After a cut _words holds one more, the dots.
    /// </summary>
    private int _wordCount;

    /// <summary>
    /// Blanks may run over the end of a line and count neither for its right edge nor its height. A
    /// NewLine ends its line and gets no piece.
    /// </summary>
    internal enum WordKind { Letters, Blank, Icon, NewLine }

    /// <summary>A group of characters that is shaped together.</summary>
    internal struct Word
    {
        public WordKind Kind;
        /// <summary>
        /// Places in the plain text; End is the first character after the word.
        /// </summary>
        public int Start, End;
        public int Span;
        public ShapedWord? Shape;
        public float Size, Width;

        /// <summary>A line may begin here.</summary>
        public bool MayBreak;
    }

    /// <summary>A word in its line, or the part of it from one character to another.</summary>
    internal struct Piece
    {
        public int Word;
        /// <summary>
        /// Counted from the start of the word, not of the text; To is exclusive.
        /// </summary>
        public int From, To;
        public float X, Width;
    }

    internal struct Line
    {
        /// <summary>Its first character.</summary>
        public int Start;
        /// <summary>
        /// A range of _pieces, EndPiece exclusive. Both are equal in a line without pieces.
        /// </summary>
        public int FirstPiece, EndPiece;

        /// <summary>Where its letters begin and end; blanks at the end don't count.</summary>
        public float Left, Right;
        /// <summary>
        /// Above and Below are measured from the baseline; together they are the height of the
        /// line.
        /// </summary>
        public float Top, Above, Below;
        public HorizontalAlignment Alignment;
        public bool EndsParagraph;
    }

    /// <summary>
    /// These spans look straight into the lists, so take them anew after anything was added or
    /// removed.
    /// </summary>
    public Span<Word> Words => CollectionsMarshal.AsSpan(_words);
    public Span<Piece> Pieces => CollectionsMarshal.AsSpan(_pieces);

    /// <summary>There is always one, also for an empty text.</summary>
    public Span<Line> Lines => CollectionsMarshal.AsSpan(_lines);

    public Span<TextSpan> Spans => CollectionsMarshal.AsSpan(_markup.Spans);

    /// <summary>
    /// Counts words of any kind: a text of one blank isn't empty.
    /// </summary>
    public bool IsEmpty => _wordCount == 0;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>True if a word had to be split between its letters, or if the text was cut off.</summary>
    public bool IsForced { get; private set; }

    public void Read(string text, TextStyle style)
    {
        _style = style;
        _markup.Read(text, style);
        _words.Clear();
        int span = 0;
        for (int start = 0; start < _markup.Plain.Length; start = _words[^1].End)
        {
            // A word may run on through several spans, so more than one may have to be skipped.
            // With spans at 0, 2 and 4 and a first word of five characters, the next word starts
            // at 5 and belongs to the third.
            while (span + 1 < Spans.Length && Spans[span + 1].Start <= start)
                span++;
            AddWord(start, span);
        }
        _wordCount = _words.Count;
    }

    /// <param name="isEven">Makes the lines of each paragraph about equally long, so that no word stands alone. Otherwise each line is filled.</param>
    public void Break(float width, bool isEven = false)
    {
        // Removes the dots of an earlier cut, which would otherwise pile up with each call.
        _words.RemoveRange(_wordCount, _words.Count - _wordCount);
        _pieces.Clear();
        _lines.Clear();
        IsForced = false;

        int word = 0, from = 0;
        // The body runs once even without words, which gives an empty text its line.
        do
        {
            int firstWord = word, firstLine = _lines.Count;
            FillParagraph(ref word, ref from, width);
            // Justified and flush lines are left filled, since they are meant to span the full
            // width. The first line decides for the paragraph.
            if (isEven && _lines.Count > firstLine + 1 && Lines[firstLine].Alignment is not (HorizontalAlignment.Justified or HorizontalAlignment.Flush))
                EvenParagraph(firstWord, word, firstLine, width);
        }
        while (word < _wordCount && _lines.Count != _style.MaxLines);

        // Blanks and line breaks that no longer fit are dropped without dots; only letters or
        // icons left over, or a last line that is too wide, lead to a cut.
        if (_lines.Count == _style.MaxLines && (HasLetters(word) || Lines[^1].Right > width + Tolerance))
            CutLastLine(width);
        // Line breaks at the end of a text open no empty lines.
        while (_lines.Count > 1 && Lines[^1].FirstPiece == Lines[^1].EndPiece)
            _lines.RemoveAt(_lines.Count - 1);
        (Width, Height) = Extent(0);
    }

    private void FillParagraph(ref int word, ref int from, float width)
    {
        // Without wrapping only line breaks and the end of the text end a line.
        float limit = _style.Wrap ? width : float.PositiveInfinity;
        do
        {
            var (firstWord, firstLetter) = (word, from);
            FillLine(ref word, ref from, limit);
            if (word < _wordCount || _lines.Count == 1 || Lines[^1].Right <= limit - _style.EndRoom + Tolerance)
                continue;
            RemoveLines(_lines.Count - 1);
            (word, from) = (firstWord, firstLetter);
            FillLine(ref word, ref from, limit - _style.EndRoom);
        }
        while (!Lines[^1].EndsParagraph && _lines.Count != _style.MaxLines);
    }

    /// <summary>Makes the lines of the last paragraph about equally long, by reducing the width as long as the paragraph doesn't get higher.</summary>
    private void EvenParagraph(int firstWord, int endWord, int firstLine, float width)
    {
        float height = Extent(firstLine).Height, narrower = width;
        do
        {
            // Here width is the last limit that worked. The next try is one unit less than the
            // widest line, so that this line has to break elsewhere: if it is 290 wide, the try is
            // 289.
            width = narrower;
            narrower = Extent(firstLine).Width - 1;
        }
        while (Refill(narrower) == endWord && !IsForced && Extent(firstLine).Height <= height + Tolerance);
        // The try that ended the loop may have set this. Refill sets it again if the final width
        // splits a word too.
        IsForced = false;
        Refill(width);

        // Returns the word at which filling stopped. Where MaxLines ends the paragraph, a narrower
        // one could keep its height but hold fewer words; comparing with endWord rules that out.
        int Refill(float limit)
        {
            RemoveLines(firstLine);
            int word = firstWord, from = 0;
            FillParagraph(ref word, ref from, limit);
            return word;
        }
    }

    private void RemoveLines(int first)
    {
        // Pieces go first, because the index of the first one is read from the line.
        _pieces.RemoveRange(Lines[first].FirstPiece, _pieces.Count - Lines[first].FirstPiece);
        _lines.RemoveRange(first, _lines.Count - first);
    }

    private (float Width, float Height) Extent(int firstLine)
    {
        var (width, height) = (0f, 0f);
        foreach (ref readonly var line in Lines[firstLine..])
        {
            // Right is measured from the left of the box, so the width includes indents.
            width = Math.Max(width, line.Right);
            height += line.Above + line.Below;
        }
        return (width, height);
    }

    private void AddWord(int start, int spanIndex)
    {
        var plain = _markup.Plain;
        ref readonly var span = ref Spans[spanIndex];
        // The end set here holds for icons and line breaks, which are one character each.
        // LineBreaks.Allowed reads the character before, hence the test for start > 0.
        var word = new Word { Start = start, End = start + 1, Span = spanIndex, Size = span.Size, MayBreak = start > 0 && LineBreaks.Allowed(plain, start) };
        if (span.Icon >= 0)
        {
            word.Kind = WordKind.Icon;
            word.Width = span.Size * IconSize;
        }
        else if (LineBreaks.IsNewLine(plain[start]))
        {
            word.Kind = WordKind.NewLine;
        }
        else
        {
            word.Kind = LineBreaks.IsBlank(plain[start]) ? WordKind.Blank : WordKind.Letters;
            word.End = EndOfWord(start, spanIndex, word.Kind == WordKind.Blank);
            word.Shape = span.Face.Shape(plain[start..word.End]);
            word.Width = word.Shape.Width * span.Size;
        }
        _words.Add(word);
    }

    private int EndOfWord(int start, int span, bool blank)
    {
        var plain = _markup.Plain;
        var spans = Spans;
        int end = start + 1;
        for (; end < plain.Length; end++)
        {
            // The left side is read before ++span, so this compares neighbouring spans, and steps
            // on to the next one if the word continues into it.
            if (span + 1 < spans.Length && spans[span + 1].Start == end && !spans[span].FlowsInto(spans[++span]))
                break;
            // Letters also end where a line may begin: "well-known" becomes the words "well-" and
            // "known".
            if (LineBreaks.IsNewLine(plain[end]) || LineBreaks.IsBlank(plain[end]) != blank || !blank && LineBreaks.Allowed(plain, end))
                break;
        }
        return end;
    }

    private void FillLine(ref int word, ref int from, float limit)
    {
        // An empty text gives -1, and the line takes its look from span 0, which exists even then.
        int first = Math.Min(word, _wordCount - 1);
        ref readonly var span = ref Spans[first < 0 ? 0 : Words[first].Span];
        bool opensParagraph = _lines.Count == 0 || Lines[^1].EndsParagraph;
        float pen = span.Indent + (opensParagraph ? span.LineIndent : 0);
        var line = new Line { Start = first < 0 ? 0 : Words[first].Start + from, FirstPiece = _pieces.Count, Left = pen, Alignment = span.Alignment };

        bool hasLetters = false;
        while (word < _wordCount)
        {
            if (Words[word].Kind == WordKind.NewLine)
            {
                line.EndsParagraph = true;
                word++;
                break;
            }
            int next = NextBreak(word);
            // Words up to the next possible break are placed together or not at all. If they don't
            // fit, they go to the next line, unless this line has no letters yet: then they
            // wouldn't fit there either and are split.
            if (Reach(word, from, next, pen) > limit + Tolerance)
            {
                if (!hasLetters)
                    SplitWord(ref word, ref from, next, pen, limit);
                break;
            }
            for (; word < next; word++, from = 0)
            {
                hasLetters |= Words[word].Kind != WordKind.Blank;
                pen = Put(word, from, Words[word].End - Words[word].Start, pen);
            }
        }
        // The end of the text ends a paragraph as a line break does.
        line.EndsParagraph |= word == _wordCount;
        line.EndPiece = _pieces.Count;
        Measure(ref line, span);
        _lines.Add(line);
    }

    /// <summary>
    /// In "one two" no line may begin with the blank, so "one" and the blank form one group and
    /// "two" the next.
    /// </summary>
    private int NextBreak(int word)
    {
        int next = word + 1;
        while (next < _wordCount && !Words[next].MayBreak && Words[next].Kind != WordKind.NewLine)
            next++;
        return next;
    }

    /// <summary>Where the last letter of these words would end.</summary>
    private float Reach(int word, int from, int end, float pen)
    {
        // Moves the pen by the same steps as Put but adds no pieces. Both must stay in step, or
        // lines would be filled past their limit.
        float reach = pen;
        for (; word < end; word++, from = 0)
        {
            ref readonly var next = ref Words[word];
            pen = Start(next, from, pen) + WidthOf(next, from, next.End - next.Start);
            if (next.Kind != WordKind.Blank)
                reach = pen;
        }
        return reach;
    }

    private float Put(int word, int from, int to, float pen)
    {
        ref readonly var put = ref Words[word];
        float x = Start(put, from, pen), width = WidthOf(put, from, to);
        _pieces.Add(new Piece { Word = word, From = from, To = to, X = x, Width = width });
        return x + width;
    }

    // An indent works like a tab stop, but never goes back over what is written.
    private float Start(in Word word, int from, float pen)
    {
        ref readonly var span = ref Spans[word.Span];
        // Only the first word of the span moves. With an indent of 50, a pen at 30 goes to 50 and
        // a pen at 70 stays.
        return span.Jumps && from == 0 && word.Start == span.Start ? Math.Max(pen, span.Indent) : pen;
    }

    /// <summary>
    /// Words without a shape, such as icons, can't be divided and have their whole width for any
    /// range.
    /// </summary>
    private static float WidthOf(in Word word, int from, int to) =>
        word.Shape == null ? word.Width : (word.Shape.EdgeOf(to) - word.Shape.EdgeOf(from)) * word.Size;

    /// <summary>Splits a word that is too long for a line: takes as many letters as fit, at least one.</summary>
    private void SplitWord(ref int word, ref int from, int end, float pen, float limit)
    {
        IsForced = true;
        int first = _pieces.Count;
        for (; word < end; word++, from = 0)
        {
            ref readonly var next = ref Words[word];
            int length = next.End - next.Start;
            int to = LastFitting(next, from, limit - Start(next, from, pen));
            // Takes one letter even if it is too wide. Otherwise the line would stay empty and
            // FillParagraph would never get to the end.
            if (to == from && _pieces.Count == first)
                to = NextEdge(next, from);
            if (to > from)
                pen = Put(word, from, to, pen);
            if (to < length)
            {
                // The next line goes on in this word. If nothing of it fitted after earlier
                // pieces, it moves there whole from this place.
                from = to;
                return;
            }
        }
    }

    private static int LastFitting(in Word word, int from, float room)
    {
        int length = word.End - word.Start, last = from;
        // Blanks may hang over the end of the line, so they fit in any room.
        if (word.Kind == WordKind.Blank)
            return length;
        // With letters ending at 10, 20 and 30 and a room of 25, this returns 2. The break at the
        // full length keeps NextEdge from looking past the word.
        for (int edge = NextEdge(word, from); WidthOf(word, from, edge) <= room + Tolerance; edge = NextEdge(word, edge))
        {
            last = edge;
            if (edge == length)
                break;
        }
        return last;
    }

    private static int NextEdge(in Word word, int from)
    {
        // Expects from to lie before the end of the word, which always is an edge and stops the
        // loop. If "fi" is drawn as one glyph, the edge after 0 is 2.
        int edge = from + 1;
        while (word.Shape != null && !word.Shape.IsEdge(edge))
            edge++;
        return edge;
    }

    /// <summary>
    /// The last letters or icon decide the right edge and the alignment of the whole line. A line
    /// of blanks only gets its height from the span it began with. Above and Below only grow, so a
    /// line measured again after a cut doesn't get lower.
    /// </summary>
    private void Measure(ref Line line, in TextSpan first)
    {
        line.Right = line.Left;
        bool isBlank = true;
        foreach (ref readonly var piece in Pieces[line.FirstPiece..line.EndPiece])
        {
            if (Words[piece.Word].Kind == WordKind.Blank)
                continue;                        // the size of blanks doesn't affect the line height
            ref readonly var span = ref Spans[Words[piece.Word].Span];
            AddHeight(ref line, span);
            isBlank = false;
            line.Right = piece.X + piece.Width;
            line.Alignment = span.Alignment;
        }
        if (isBlank)
            AddHeight(ref line, first);
    }

    private void AddHeight(ref Line line, in TextSpan span)
    {
        float letters = span.Face.Ascent + span.Face.Descent;
        // A set spacing is divided by the full size to become a fraction, like the measures of the
        // font. With a spacing of 60 at size 40 the distance is 1.5; an ascent of 0.9 and a
        // descent of 0.3 leave a lead of 0.15, so Above is 42 and Below 18. A spacing smaller than
        // the letters makes the lead negative.
        float distance = _style.LineSpacing > 0 ? _style.LineSpacing / _style.FullSize : letters + span.Face.Gap;
        float lead = (distance - letters) / 2;
        line.Above = Math.Max(line.Above, (span.Face.Ascent + lead) * span.Size);
        line.Below = Math.Max(line.Below, (span.Face.Descent + lead) * span.Size);
    }

    private bool HasLetters(int word)
    {
        // Icons count as letters here.
        while (word < _wordCount && Words[word].Kind is WordKind.Blank or WordKind.NewLine)
            word++;
        return word < _wordCount;
    }

    /// <summary>Ends the last line in "…", which takes the look of the letters before it.</summary>
    private void CutLastLine(float width)
    {
        IsForced = true;
        ref var line = ref Lines[^1];
        // A line without pieces has no letters to copy the look from, so the last word of the text
        // lends its span.
        int spanIndex = Words[line.FirstPiece < _pieces.Count ? Pieces[^1].Word : _wordCount - 1].Span;
        var span = Spans[spanIndex];
        var dots = span.Face.Shape("…");
        float dotsWidth = dots.Width * span.Size;
        // Blanks and marks go even if the dots would fit: "Well, " becomes "Well…". If nothing is
        // left, the dots stand alone at the left of the line.
        while (_pieces.Count > line.FirstPiece && (EndsInBlankOrMark() || Pieces[^1].X + Pieces[^1].Width + dotsWidth > width + Tolerance))
            DropLastCharacter();

        float pen = _pieces.Count > line.FirstPiece ? Pieces[^1].X + Pieces[^1].Width : line.Left;
        // The dots take the place in the text of the last character kept, so their Start is a
        // valid index: after "abc" at 0 it is 2.
        int start = _pieces.Count > line.FirstPiece ? Words[Pieces[^1].Word].Start + Pieces[^1].To - 1 : line.Start;
        // Kind stays Letters, the default, so Measure counts the dots. As they lie beyond
        // _wordCount, FillLine never reaches them.
        _words.Add(new Word { Start = start, End = start + 1, Span = spanIndex, Shape = dots, Size = span.Size, Width = dotsWidth });
        _pieces.Add(new Piece { Word = _words.Count - 1, To = 1, X = pen, Width = dotsWidth });
        line.EndPiece = _pieces.Count;
        Measure(ref line, span);
    }

    private bool EndsInBlankOrMark()
    {
        ref readonly var word = ref Words[Pieces[^1].Word];
        return word.Kind == WordKind.Blank || _markup.Plain[word.Start + Pieces[^1].To - 1] is ',' or '.' or ';' or ':' or '-' or '–' or '—';
    }

    private void DropLastCharacter()
    {
        ref var piece = ref Pieces[^1];
        ref readonly var word = ref Words[piece.Word];
        int to = piece.To - 1;
        // Goes back to the start of a letter that consists of several characters, so that it is
        // dropped whole.
        while (to > piece.From && word.Shape?.IsEdge(to) == false)
            to--;
        if (to <= piece.From)
        {
            _pieces.RemoveAt(_pieces.Count - 1);
            return;
        }
        piece.To = to;
        piece.Width = WidthOf(word, piece.From, to);
    }
}
