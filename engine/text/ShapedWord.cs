namespace Corvelle.Engine;

/// <summary>A word as glyphs, measured in parts of the letter size, so that one serves every size.</summary>
internal sealed class ShapedWord(int length)
{
    private readonly float[] _edges = new float[length + 1];
    private int _measured;

    /// <param name="Character">The first character that it draws.</param>
    internal readonly record struct Glyph(FontFace Face, ushort Id, int Character, float X, float Y);

    public List<Glyph> Glyphs { get; } = new(length);

    public float Width { get; private set; }

    /// <summary>How far the pen has come before a character. Inside a character made of several, it stays at its start.</summary>
    public float EdgeOf(int character) => _edges[character];

    /// <summary>Whether a word may be parted here, or a caret stand: never inside a character made of several.</summary>
    public bool IsEdge(int character) => character == 0 || character == length || _edges[character] > _edges[character - 1];

    public void Add(FontFace face, ushort glyph, int character, float x, float y, float advance)
    {
        Close(character);
        Glyphs.Add(new(face, glyph, character, Width + x, y));
        Width += advance;
    }

    /// <summary>Sets the edges up to this character. Those that lie inside the last one keep its start.</summary>
    public void Close(int character)
    {
        if (character <= _measured)
            return;
        for (int inside = _measured + 1; inside < character; inside++)
            _edges[inside] = _edges[_measured];
        _edges[character] = Width;
        _measured = character;
    }
}
