/*
 * Turns words into positioned glyphs, with HarfBuzz for shaping and Skia for measures and drawing.
 * Shape answers from a cache or splits the text by the face that can draw each character; each of
 * those faces then shapes its part into the same ShapedWord. Lengths are kept for a letter size of
 * 1, so one cached word serves all sizes. The buffer, the SKFont and the cache are reused between
 * calls, so a face must be used by one thread at a time.
 */
using System.Text;
using SkiaSharp;
using Hb = HarfBuzzSharp;

namespace Corvelle.Engine;

/// <summary>One opened font file: its measures as fractions of the letter size, and the words that it has shaped.</summary>
internal sealed class FontFace : IDisposable
{
    private const int CachedWords = 4000;

    // Ligatures are off: they would join letters that a caret, a colour or the typewriter effect has to separate.
    private static readonly Hb.Feature[] _features = [new(Hb.Tag.Parse("liga"), 0), new(Hb.Tag.Parse("clig"), 0)];

    private readonly Fonts _fonts;
    private readonly Hb.Face _face;
    private readonly Hb.Font _shaper;
    private readonly Hb.Buffer _buffer = new();
    private readonly SKFont _font;
    /// <summary>
    /// Converts font units to fractions of the letter size: with 2048 units per em, an advance of
    /// 1024 becomes 0.5.
    /// </summary>
    private readonly float _unit;
    private readonly Dictionary<string, ShapedWord> _words = [];
    private FontFace[]? _fallbacks;

    public FontFace(SKTypeface typeface, Hb.Face face, Fonts fonts)
    {
        _fonts = fonts;
        _face = face;
        _shaper = new Hb.Font(face);
        _unit = 1f / Math.Max(1, face.UnitsPerEm);
        _font = new SKFont(typeface, 1) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, LinearMetrics = true };
        var metrics = _font.Metrics;
        // Skia's y axis points down, so heights above the baseline come negative and are negated
        // here and for the strike line.
        Ascent = -metrics.Ascent;
        Descent = metrics.Descent;
        Gap = metrics.Leading;
        CapHeight = metrics.CapHeight;
        StrikeHeight = -(metrics.StrikeoutPosition ?? -0.3f);
        StrikeThickness = metrics.StrikeoutThickness ?? 0.05f;
    }

    public float Ascent { get; }
    public float Descent { get; }
    public float Gap { get; }
    public float CapHeight { get; }
    public float StrikeHeight { get; }
    public float StrikeThickness { get; }

    /// <summary>
    /// Resolved on first use, not in the constructor: a face is registered in Fonts only after it
    /// is built, so a font that is its own fallback would be opened endlessly. Later changes to the
    /// list in Fonts don't reach a face that has resolved it.
    /// </summary>
    public FontFace[] Fallbacks => _fallbacks ??= [.. _fonts.Fallbacks.Select(_fonts.Face).Where(face => face != this).Distinct()];

    public static FontFace? Load(string path, Fonts fonts)
    {
        var typeface = SKTypeface.FromFile(path);
        if (typeface == null || typeface.GlyphCount == 0)
            return null;
        // The HarfBuzz face holds its own reference to the blob, so this one can be released.
        using var blob = Hb.Blob.FromFile(path);
        return new FontFace(typeface, new Hb.Face(blob, 0), fonts);
    }

    /// <summary>
    /// Glyph 0 is the font's sign for a missing character.
    /// </summary>
    public bool Draws(Rune rune) => _shaper.TryGetNominalGlyph(rune.Value, out uint glyph) && glyph != 0;

    /// <summary>The font at a size, good until the next call.</summary>
    public SKFont At(float size)
    {
        _font.Size = size;
        return _font;
    }

    /// <summary>Where the ink of a glyph begins and ends.</summary>
    public (float Left, float Right) Ink(ushort glyph) =>
        _shaper.TryGetGlyphExtents(glyph, out var extents) ? (extents.XBearing * _unit, (extents.XBearing + extents.Width) * _unit) : (0, 0);

    /// <summary>
    /// The result is shared by all who ask for the same text. A string is created only when a new
    /// word is stored.
    /// </summary>
    public ShapedWord Shape(ReadOnlySpan<char> text)
    {
        var words = _words.GetAlternateLookup<ReadOnlySpan<char>>();
        if (words.TryGetValue(text, out var word))
            return word;
        if (_words.Count >= CachedWords)
            _words.Clear();
        word = new ShapedWord(text.Length);
        AddParts(word, text);
        words[text] = word;
        return word;
    }

    public void Dispose()
    {
        _font.Typeface?.Dispose();
        _font.Dispose();
        _buffer.Dispose();
        _shaper.Dispose();
        _face.Dispose();
    }

    /// <summary>Splits a text into parts that a single font can draw, and shapes each of them.</summary>
    private void AddParts(ShapedWord word, ReadOnlySpan<char> text)
    {
        int start = 0;
        FontFace? current = null;
        for (int at = 0; at < text.Length;)
        {
            int length = Characters.LengthAt(text, at);
            var face = FaceFor(text.Slice(at, length));
            // If a fallback draws the emoji, "ab😀c" gives the parts 0 to 2, 2 to 4 and 4 to 5.
            if (current != null && face != current)
            {
                current.AddTo(word, text[start..at], start);
                start = at;
            }
            current = face;
            at += length;
        }
        current?.AddTo(word, text[start..], start);
    }

    private FontFace FaceFor(ReadOnlySpan<char> character)
    {
        if (DrawsAll(character))
            return this;
        foreach (var other in Fallbacks)
        {
            if (other.DrawsAll(character))
                return other;
        }
        // No face has it all, so this one shows its sign for missing characters.
        return this;
    }

    private bool DrawsAll(ReadOnlySpan<char> character)
    {
        foreach (var rune in character.EnumerateRunes())
        {
            if (!Draws(rune))
                return false;
        }
        return true;
    }

    private void AddTo(ShapedWord word, ReadOnlySpan<char> text, int start)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        // Must follow the guess, which would set right to left for Hebrew, for example.
        _buffer.Direction = Hb.Direction.LeftToRight;
        _shaper.Shape(_buffer, _features);

        var places = _buffer.GetGlyphPositionSpan();
        var infos = _buffer.GetGlyphInfoSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            var place = places[i];
            // After shaping, Codepoint holds a glyph index. Clusters count from the start of the
            // part, so start makes them places in the whole word.
            word.Add(this, (ushort)infos[i].Codepoint, start + (int)infos[i].Cluster, place.XOffset * _unit, -place.YOffset * _unit, place.XAdvance * _unit);
        }
        word.Close(start + text.Length);
    }
}
