using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Where a caret stands in a text box, y downwards.</summary>
public readonly record struct Caret(float X, float Top, float Bottom);

/// <summary>
/// A text in a box. It is parsed, shaped and broken into lines only when something has changed, so drawing it again is
/// cheap. The box has its origin at the top left, y downwards, in canvas units.
/// </summary>
public sealed class TextBlock : IDisposable
{
    private readonly TextFlow _flow = new();
    private readonly TextInk _ink = new();
    private string _text = "";
    private TextStyle _style = new();
    private float _width = float.PositiveInfinity, _height = float.PositiveInfinity;
    private float _scale = 1;
    private bool _isRead, _isArranged;
    private float? _preferredWidth, _toldWidth;
    private (float Width, float Height)? _preferredHeight, _toldHeight;

    public string Text
    {
        get => _text;
        set
        {
            if (value == _text)
                return;
            _text = value;
            Forget();
        }
    }

    public TextStyle Style
    {
        get => _style;
        set
        {
            if (value == _style)
                return;
            _style = value;
            Forget();
        }
    }

    /// <summary>The size of the letters now: auto-size may have chosen a smaller one.</summary>
    public float Size
    {
        get
        {
            Arrange();
            return _style.FullSize * _scale;
        }
    }

    /// <summary>How far letters may extend beyond the box, because the text doesn't fit or because some letters exceed their line.</summary>
    public float Overhang
    {
        get
        {
            Arrange();
            var lines = _flow.Lines;
            float over = Math.Max(-lines[0].Top, lines[^1].Top + (lines[^1].Above + lines[^1].Below) * _scale - _height);
            foreach (ref readonly var line in lines)
                over = Math.Max(over, Math.Max(-line.Left, line.Right - _width));
            return Math.Max(0, over) + Size / 4;
        }
    }

    public int LineCount
    {
        get
        {
            Arrange();
            return _flow.IsEmpty ? 0 : _flow.Lines.Length;
        }
    }

    /// <summary>The width at which no line has to be broken.</summary>
    public float PreferredWidth
    {
        get
        {
            if (_preferredWidth is { } known)
                return known;
            Read();
            _isArranged = false;
            _flow.Break(float.PositiveInfinity);
            _preferredWidth = _flow.Width;
            return _flow.Width;
        }
    }

    public float PreferredHeight(float width)
    {
        if (_preferredHeight is { } known && known.Width == width)
            return known.Height;
        Read();
        _isArranged = false;
        float scale = Fit(width, float.PositiveInfinity);
        float height = _flow.IsEmpty ? 0 : _flow.Height * scale;
        _preferredHeight = (width, height);
        return height;
    }

    /// <summary>The width that the longest line would have in a box of this size.</summary>
    public float WidthIn(float width, float height)
    {
        Read();
        _isArranged = false;
        float scale = Break(width, height);
        return _flow.Width * scale;
    }

    /// <summary>Whether the preferred size differs from the one that was last read before the text or style changed.</summary>
    public bool HasOutgrownItsMeasures() =>
        _toldWidth is { } width && PreferredWidth != width || _toldHeight is { } height && PreferredHeight(height.Width) != height.Height;

    public void SetBox(float width, float height)
    {
        if (width == _width && height == _height)
            return;
        (_width, _height) = (width, height);
        _isArranged = false;
    }

    /// <param name="color">The colour of all that no tag colours. Its alpha fades the whole text, icons included.</param>
    public void Draw(SKCanvas canvas, Color color)
    {
        Arrange();
        _ink.Draw(canvas, color);
    }

    /// <summary>The caret before this character. Tags don't count as characters.</summary>
    public Caret CaretAt(int index)
    {
        Arrange();
        var lines = _flow.Lines;
        int at = lines.Length - 1;
        while (at > 0 && lines[at].Start > index)
            at--;
        ref readonly var line = ref lines[at];
        float x = line.Left;
        foreach (ref readonly var piece in _flow.Pieces[line.FirstPiece..line.EndPiece])
        {
            ref readonly var word = ref _flow.Words[piece.Word];
            int inWord = index - word.Start;
            if (inWord <= piece.From)
                break;
            x = inWord >= piece.To ? piece.X + piece.Width : EdgeX(piece, word, inWord);
        }
        return new(x, line.Top, line.Top + (line.Above + line.Below) * _scale);
    }

    /// <summary>The index of the caret position nearest to a point.</summary>
    public int IndexAt(float x, float y)
    {
        Arrange();
        var lines = _flow.Lines;
        int at = 0;
        while (at + 1 < lines.Length && lines[at + 1].Top <= y)
            at++;
        ref readonly var line = ref lines[at];
        int nearest = line.Start;
        float distance = Math.Abs(x - line.Left);
        foreach (ref readonly var piece in _flow.Pieces[line.FirstPiece..line.EndPiece])
        {
            ref readonly var word = ref _flow.Words[piece.Word];
            for (int edge = piece.From + 1; edge <= piece.To; edge++)
            {
                if (word.Shape?.IsEdge(edge) == false)
                    continue;
                float edgeX = edge == piece.To ? piece.X + piece.Width : EdgeX(piece, word, edge);
                if (Math.Abs(x - edgeX) >= distance)
                    continue;
                distance = Math.Abs(x - edgeX);
                nearest = word.Start + edge;
            }
        }
        return nearest;
    }

    public void Dispose() => _ink.Dispose();

    private float EdgeX(in TextFlow.Piece piece, in TextFlow.Word word, int edge) =>
        piece.X + (word.Shape!.EdgeOf(edge) - word.Shape.EdgeOf(piece.From)) * word.Size * _scale;

    private void Forget()
    {
        _isRead = _isArranged = false;
        _toldWidth = _preferredWidth ?? _toldWidth;
        _toldHeight = _preferredHeight ?? _toldHeight;
        _preferredWidth = null;
        _preferredHeight = null;
    }

    private void Read()
    {
        if (_isRead)
            return;
        _flow.Read(_text, _style);
        _isRead = true;
    }

    private void Arrange()
    {
        if (_isArranged)
            return;
        Read();
        _scale = Break(_width, _height);
        TextPlacing.Place(_flow, _style.Alignment.Vertical, _width, _height, _scale);
        _ink.Take(_flow, _scale);
        _isArranged = true;
    }

    private float Break(float width, float height)
    {
        float scale = Fit(width, height);
        if (_style is { FillsLines: false, Wrap: true } && !_flow.IsForced && _flow.Lines.Length > 1)
            _flow.Break(width / scale, isEven: true);
        return scale;
    }

    /// <summary>Breaks the lines at the largest size that fits the box, and returns that size as a fraction of the full one.</summary>
    private float Fit(float width, float height)
    {
        if (Fits(1, width, height) || !_style.AutoSize || _style.MinSize >= _style.MaxSize)
            return 1;
        // Only whole units, so that the size doesn't change with every letter while a text is being typed.
        int tooLarge = 0, small = (int)MathF.Ceiling(_style.MaxSize - _style.MinSize);
        while (small - tooLarge > 1)
        {
            int middle = (tooLarge + small) / 2;
            if (Fits(ScaleAt(middle), width, height))
                small = middle;
            else
                tooLarge = middle;
        }
        Fits(ScaleAt(small), width, height);
        return ScaleAt(small);
    }

    private float ScaleAt(int unitsLess) => Math.Max(_style.MinSize, _style.MaxSize - unitsLess) / _style.MaxSize;

    private bool Fits(float scale, float width, float height)
    {
        _flow.Break(width / scale);
        return !_flow.IsForced && _flow.Width * scale <= width + 0.1f && _flow.Height * scale <= height + 0.1f;
    }
}
