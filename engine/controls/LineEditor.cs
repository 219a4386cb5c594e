using System.Text;

namespace Corvelle.Engine;

/// <summary>A line of text with a caret and a selection. Moves and deletes whole characters only.</summary>
internal sealed class LineEditor
{
    private int _anchor;

    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>Maximum length in whole characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>The first selected character and the one after the last.</summary>
    public (int Start, int End) Selected => (Math.Min(_anchor, Caret), Math.Max(_anchor, Caret));

    public string SelectedText => Text[Selected.Start..Selected.End];

    /// <summary>Replaces the whole text. If the new one still ends with what followed the caret, the caret stays before that.</summary>
    public void Replace(string text)
    {
        string rest = Text[Caret..];
        Text = Cut(Clean(text), RoomBeside(""));
        Caret = Text.EndsWith(rest, StringComparison.Ordinal) ? Text.Length - rest.Length : Whole(Math.Min(Caret, Text.Length));
        _anchor = Caret;
    }

    /// <summary>Replaces the selection with a text, which is cut to the <see cref="Limit"/>.</summary>
    public void Insert(string text)
    {
        var (start, end) = Selected;
        string others = Text[..start] + Text[end..];
        string added = Cut(Clean(text), RoomBeside(others));
        Text = others.Insert(start, added);
        MoveTo(start + added.Length);
    }

    /// <summary>Deletes the selection or, if nothing is selected, the text between the caret and this place.</summary>
    public void Delete(int to)
    {
        if (_anchor == Caret)
            MoveTo(to, selects: true);
        var (start, end) = Selected;
        Text = Text.Remove(start, end - start);
        MoveTo(start);
    }

    public void MoveTo(int place, bool selects = false)
    {
        Caret = Whole(Math.Clamp(place, 0, Text.Length));
        if (!selects)
            _anchor = Caret;
    }

    public void SelectAll() => (_anchor, Caret) = (0, Text.Length);

    /// <summary>The place one character or one word before or after the caret.</summary>
    public int Step(int direction, bool byWord)
    {
        int place = direction < 0 ? Characters.Previous(Text, Caret) : Characters.Next(Text, Caret);
        while (byWord && place > 0 && place < Text.Length && !(char.IsWhiteSpace(Text[place - 1]) && !char.IsWhiteSpace(Text[place])))
            place = direction < 0 ? Characters.Previous(Text, place) : Characters.Next(Text, place);
        return place;
    }

    private int Whole(int place) => place < Text.Length && char.IsLowSurrogate(Text[place]) ? place - 1 : place;

    private int RoomBeside(string others)
    {
        int room = Limit > 0 ? Limit : int.MaxValue;
        for (int at = 0; at < others.Length; at = Characters.Next(others, at))
            room--;
        return room;
    }

    private static string Cut(string text, int most)
    {
        int end = 0;
        for (; most > 0 && end < text.Length; most--)
            end = Characters.Next(text, end);
        return text[..end];
    }

    /// <summary>Converts a text to one line: line breaks and tabs become blanks, other control characters are removed.</summary>
    private static string Clean(string text)
    {
        if (!text.Any(char.IsControl))
            return text;
        var line = new StringBuilder(text.Length);
        foreach (char letter in text.ReplaceLineEndings(" "))
        {
            if (letter == '\t')
                line.Append(' ');
            else if (!char.IsControl(letter))
                line.Append(letter);
        }
        return line.ToString();
    }
}
