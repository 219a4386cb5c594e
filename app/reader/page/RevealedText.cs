using System.Text;

namespace Corvelle;

/// <summary>A line that appears letter by letter. What is still to come keeps its place, and a tag is never cut.</summary>
internal sealed class RevealedText
{
    /// <summary>A shorter line has no second one that words could jump to.</summary>
    private const int LongLine = 60;

    private readonly StringBuilder _strBuilder = new();
    private readonly StringBuilder _strBuilderFiller = new();
    private string _whole = "";

    /// <summary>What is seen, tags included.</summary>
    public int Length => _strBuilder.Length;

    public void Begin(string whole)
    {
        _whole = whole;
        _strBuilder.Clear();
        _strBuilderFiller.Clear();
    }

    /// <summary>Shows at least so many letters. There must be that many.</summary>
    public string RevealTo(int length)
    {
        _strBuilder.Append(SubStringThatCloseTagsByCopyingMore(_whole, Length, length - Length));
        _strBuilderFiller.Clear();
        if (_whole.Length > LongLine)
            _strBuilderFiller.Append("<color=#FFFFFF00>").Append(_whole, Length, _whole.Length - Length).Append("</color>");
        return $"{_strBuilder}{_strBuilderFiller}";
    }

    /// <summary>A piece of a text; one that would end inside a tag is longer by the rest of it.</summary>
    public static string SubStringThatCloseTagsByCopyingMore(string str, int startIndex, int len)
    {
        string piece = str.Substring(startIndex, len);
        for (int at = piece.IndexOf('<'); at >= 0; at = piece.IndexOf('<', at))
        {
            at = piece.IndexOf('>', at);
            if (at >= 0)
                continue;
            int end = str.IndexOf('>', startIndex + len);
            return end < 0 ? piece : str[startIndex..(end + 1)];
        }
        return piece;
    }
}
