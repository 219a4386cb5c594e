/*
 * Turns text with tags into plain characters and a list of spans, each holding the formatting in
 * force from its Start on. Read takes the bottom values of all stacks from the style, then walks
 * the text once: a recognised tag changes a stack and sets _changed, any other character is stored
 * in _plain. MarkSpan runs before a character is stored and adds a span only if _changed is set,
 * so several tags in a row make one span. Plain and Spans show buffers that the next Read fills
 * again, so they hold only until then.
 */
using System.Globalization;

namespace Corvelle.Engine;

/// <summary>
/// Takes the tags out of a text. Each kind of tag has a stack of its own, so they may close in any order or never;
/// what is no tag stays in the text.
/// </summary>
internal sealed class Markup
{
    /// <summary>Holds the place of an icon among the letters.</summary>
    public const char Icon = '\uFFFC';

    /// <summary>
    /// Counts both brackets. It bounds the search for '&gt;' after a stray '&lt;'; a longer tag
    /// stays in the text.
    /// </summary>
    private const int LongestTag = 128;

    private readonly TagStack<Font> _fonts = new();
    private readonly TagStack<float> _sizes = new();
    private readonly TagStack<float> _rises = new();
    private readonly TagStack<float> _indents = new();
    private readonly TagStack<float> _lineIndents = new();
    private readonly TagStack<HorizontalAlignment> _alignments = new();
    /// <summary>
    /// Null while no tag sets a colour.
    /// </summary>
    private readonly TagStack<Color?> _colors = new();
    private readonly TagStack<float> _alphas = new();
    private readonly TagStack<bool> _bold = new();
    private readonly TagStack<bool> _italic = new();
    private readonly TagStack<bool> _struck = new();
    private readonly TagStack<bool> _upper = new();

    /// <summary>
    /// May be longer than the text: only the first _length characters count, the rest is left over
    /// from earlier texts.
    /// </summary>
    private char[] _plain = [];
    private int _length;
    private TextStyle _style = new();
    private bool _changed;
    /// <summary>
    /// Set by an opening indent tag and handed to the next span only; closing the tag doesn't set
    /// it.
    /// </summary>
    private bool _jumps;

    /// <summary>The text without its tags.</summary>
    public ReadOnlySpan<char> Plain => _plain.AsSpan(0, _length);

    /// <summary>In the order of the text. There is always one, also for an empty text.</summary>
    public List<TextSpan> Spans { get; } = [];

    public void Read(string text, TextStyle style)
    {
        Begin(text, style);
        for (int at = 0; at < text.Length;)
        {
            // A length of 0 lets the '<' through as a letter. "a<b>c" becomes "ac", with spans
            // starting at 0 and 1.
            if (style.Tags && text[at] == '<' && TagAt(text, at) is > 0 and var length)
            {
                at += length;
                continue;
            }
            MarkSpan();
            _plain[_length++] = Visible(text[at++]);
        }
        // Adds the span that no character has opened: for an empty text, or after a tag or icon at
        // the end. Its Start is then the length of the plain text.
        MarkSpan();
    }

    /// <summary>
    /// Gives one character for one, which keeps the buffer large enough. '\r' becomes a blank
    /// without width, so "\r\n" still breaks the line once.
    /// </summary>
    private char Visible(char letter) => letter switch
    {
        '\t' => ' ',
        '\r' => '\u200B',
        _ => _upper.Top ? char.ToUpperInvariant(letter) : letter,
    };

    private void Begin(string text, TextStyle style)
    {
        // The plain text is never longer than the source, as even an icon replaces a longer tag by
        // one character. So Read needs no check when it stores.
        if (_plain.Length < text.Length)
            _plain = new char[Math.Max(64, text.Length * 2)];
        _length = 0;
        Spans.Clear();
        _style = style;
        _fonts.Reset(style.Font);
        _sizes.Reset(style.FullSize);
        _rises.Reset(0);
        _indents.Reset(0);
        _lineIndents.Reset(0);
        _alignments.Reset(style.Alignment.Horizontal);
        _colors.Reset(null);
        _alphas.Reset(1);
        _bold.Reset(style.IsBold);
        _italic.Reset(style.FontStyle.HasFlag(FontStyle.Italic));
        _struck.Reset(false);
        _upper.Reset(false);
        _changed = true;
        _jumps = false;
    }

    /// <summary>Applies the tag that begins here and returns its length; 0 if it isn't a tag.</summary>
    private int TagAt(string text, int start)
    {
        // Without a '>' the -1 of IndexOf becomes 0. "<>" gives 2 and is refused too, so tag[0]
        // below exists.
        int length = text.AsSpan(start, Math.Min(LongestTag, text.Length - start)).IndexOf('>') + 1;
        if (length < 3)
            return 0;
        var tag = text.AsSpan(start + 1, length - 2);
        bool known = tag[0] == '/' ? Close(tag[1..]) : Open(tag);
        if (!known)
            return 0;
        _changed = true;
        return length;
    }

    private bool Open(ReadOnlySpan<char> tag)
    {
        int equals = tag.IndexOf('=');
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim().Trim('"');
        // ToLowerInvariant returns -1 if a name doesn't fit in these 16 characters. The longest
        // known name, "sprite index", has 12.
        Span<char> name = stackalloc char[16];
        int length = (equals < 0 ? tag : tag[..equals]).ToLowerInvariant(name);
        if (length < 0)
            return false;
        // Values are checked before anything is pushed, so a tag with a bad value changes nothing
        // and stays in the text. An unknown font pushes the current one again, so that its closing
        // tag has something to remove.
        return name[..length] switch
        {
            "b" => _bold.Push(true),
            "i" => _italic.Push(true),
            "s" => _struck.Push(true),
            "uppercase" => _upper.Push(true),
            "color" => Color.TryHex(value, out var color) && value[0] == '#' && PushColor(color, value.Length == 9),
            "alpha" => TryAlpha(value, out float alpha) && _alphas.Push(alpha),
            "size" => TrySize(value, out float size) && _sizes.Push(size),
            "font" => value.Length > 0 && _fonts.Push(Fonts.Instance.Find(value) ?? _fonts.Top),
            "align" => TryAlignment(value, out var alignment) && _alignments.Push(alignment),
            "indent" => TryLength(value, out float indent) && _indents.Push(indent) && (_jumps = true),
            "line-indent" => TryLength(value, out float indent) && _lineIndents.Push(indent),
            "voffset" => TryLength(value, out float rise) && _rises.Push(rise),
            "sprite index" => PutIcon(value),
            _ => false,
        };
    }

    /// <summary>
    /// A closing tag with nothing open is still recognised, as Pop returns true, and so vanishes
    /// from the text.
    /// </summary>
    private bool Close(ReadOnlySpan<char> tag)
    {
        Span<char> name = stackalloc char[16];
        int length = tag.ToLowerInvariant(name);
        if (length < 0)
            return false;
        return name[..length] switch
        {
            "b" => _bold.Pop(),
            "i" => _italic.Pop(),
            "s" => _struck.Pop(),
            "uppercase" => _upper.Pop(),
            "color" => _colors.Pop(),
            "alpha" => _alphas.Pop(),
            "size" => _sizes.Pop(),
            "font" => _fonts.Pop(),
            "align" => _alignments.Pop(),
            "indent" => _indents.Pop(),
            "line-indent" => _lineIndents.Pop(),
            "voffset" => _rises.Pop(),
            _ => false,
        };
    }

    // A colour without alpha keeps the current alpha, so that letters which the typewriter effect still hides stay hidden.
    private bool PushColor(Color color, bool hasAlpha) =>
        _colors.Push(hasAlpha ? color : color.WithAlpha(_colors.Top?.A ?? 1));

    private bool PutIcon(ReadOnlySpan<char> value)
    {
        Color? tint = null;
        // In "sprite index=5 color=#FF0000" the name ends at the first '=', so the value here is
        // "5 color=#FF0000".
        int space = value.IndexOf(' ');
        if (space > 0)
        {
            var rest = value[(space + 1)..].Trim();
            if (!rest.StartsWith("color=", StringComparison.OrdinalIgnoreCase) || !Color.TryHex(rest[6..].Trim('"'), out var color))
                return false;
            tint = color;
            value = value[..space];
        }
        // NumberStyles.None takes digits only. The index is thus never negative, and -1 can mean
        // "no icon" in MarkSpan.
        if (!int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out int index))
            return false;
        // Forces a span for the icon even if no tag stands between it and the letter before.
        _changed = true;
        MarkSpan(index, tint);
        _plain[_length++] = Icon;
        return true;
    }

    private bool TrySize(ReadOnlySpan<char> value, out float size)
    {
        bool ofOwn = value.EndsWith("%");
        if (!TryNumber(ofOwn ? value[..^1] : value, out size) || size <= 0)
            return false;
        // At a full size of 40, "50%" gives 20, whatever size tags are open around it.
        if (ofOwn)
            size *= _style.FullSize / 100;
        return true;
    }

    // Like a size in percent, "em" refers to the size of the whole text, not to that of the letters inside the tag.
    private bool TryLength(ReadOnlySpan<char> value, out float length)
    {
        bool inLetters = value.EndsWith("em");
        if (!TryNumber(inLetters ? value[..^2] : value, out length))
            return false;
        if (inLetters)
            length *= _style.FullSize;
        return true;
    }

    /// <summary>
    /// Enum.TryParse also accepts numbers such as "1"; the test for a letter refuses them. It comes
    /// second because an empty value has failed by then.
    /// </summary>
    private static bool TryAlignment(ReadOnlySpan<char> value, out HorizontalAlignment alignment) =>
        Enum.TryParse(value, true, out alignment) && char.IsAsciiLetter(value[0]);

    /// <summary>
    /// Parsing lets "NaN" and "Infinity" through; IsFinite keeps them out of the layout.
    /// </summary>
    private static bool TryNumber(ReadOnlySpan<char> value, out float number) =>
        float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    private static bool TryAlpha(ReadOnlySpan<char> value, out float alpha)
    {
        alpha = 1;
        if (value.Length != 3 || value[0] != '#' || !byte.TryParse(value[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out byte part))
            return false;
        // "#80" is 128, which gives about 0.5.
        alpha = part / 255f;
        return true;
    }

    /// <summary>Starts a new span if tags have changed the formatting since the last character.</summary>
    private void MarkSpan(int icon = -1, Color? tint = null)
    {
        if (!_changed)
            return;
        var font = _fonts.Top;
        // Bold raises lighter fonts to 700 and leaves heavier ones as they are. The copy made by
        // "with" leaves the font on the stack unchanged.
        if (_bold.Top && font.Weight < 700)
            font = font with { Weight = 700 };
        if (_italic.Top)
            font = font with { Italic = true };
        Spans.Add(new TextSpan
        {
            Start = _length,
            Face = Fonts.Instance.Face(font),
            Size = _sizes.Top,
            Rise = _rises.Top,
            Indent = _indents.Top,
            LineIndent = _lineIndents.Top,
            Jumps = _jumps,
            Alignment = _alignments.Top,
            Color = _colors.Top,
            Alpha = _alphas.Top,
            Struck = _struck.Top,
            Icon = icon,
            IconTint = tint,
        });
        _changed = icon >= 0;    // letters after an icon need a span of their own
        // In "<indent=50>a<b>c" only the span of "a" jumps; that of "c" keeps the indent of 50 for
        // the lines that begin in it.
        _jumps = false;
    }

    /// <summary>
    /// The own value lies beneath the open tags and can't be popped, so Top has a value after any
    /// number of closing tags.
    /// </summary>
    private sealed class TagStack<T>
    {
        private readonly List<T> _open = [];
        private T _own = default!;

        public T Top => _open.Count == 0 ? _own : _open[^1];

        public void Reset(T own)
        {
            _own = own;
            _open.Clear();
        }

        /// <summary>
        /// The result is always true, so that a push can end a chain of conditions in Open.
        /// </summary>
        public bool Push(T value)
        {
            _open.Add(value);
            return true;
        }

        public bool Pop()
        {
            if (_open.Count > 0)
                _open.RemoveAt(_open.Count - 1);
            return true;
        }
    }
}
