namespace Corvelle.Engine;

/// <summary>A word as glyphs, measured as fractions of the letter size, so that it can be used for every size.</summary>
internal sealed class ShapedWord(int length)
{
    private readonly float[] _edges = new float[length + 1];
    private int _measured;

    /// <param name="Character">The first character that it draws.</param>
    internal readonly record struct Glyph(FontFace Face, ushort Id, int Character, float X, float Y);

    public List<Glyph> Glyphs { get; } = new(length);

    public float Width { get; private set; }

    /// <summary>The x position before a character. Inside a letter that consists of several characters, it is the start of that letter.</summary>
    public float EdgeOf(int character) => _edges[character];

    /// <summary>Whether the word may be split here, or a caret placed: never inside a letter that consists of several characters.</summary>
    public bool IsEdge(int character) => character == 0 || character == length || _edges[character] > _edges[character - 1];

    public void Add(FontFace face, ushort glyph, int character, float x, float y, float advance)
    {
        Close(character);
        Glyphs.Add(new(face, glyph, character, Width + x, y));
        Width += advance;
    }

    /// <summary>Sets the positions up to this character. Those inside a letter that consists of several characters are set to its start.</summary>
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
