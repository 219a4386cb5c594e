using System.Text;

namespace Corvelle;

/// <summary>A text that appears letter by letter. The rest is laid out invisibly, so that words don't jump to the next line while they appear.</summary>
internal sealed class RevealedText
{
    /// <summary>A text with more characters may need a second line. Shorter ones need no invisible rest.</summary>
    private const int LongLine = 60;

    private readonly StringBuilder _strBuilder = new();
    private readonly StringBuilder _strBuilderFiller = new();
    private string _whole = "";

    /// <summary>Number of visible characters, including tags.</summary>
    public int Length => _strBuilder.Length;

    public void Begin(string whole)
    {
        _whole = whole;
        _strBuilder.Clear();
        _strBuilderFiller.Clear();
    }

    /// <summary>Shows at least this many characters, which must not exceed the text's length.</summary>
    public string RevealTo(int length)
    {
        _strBuilder.Append(SubStringThatCloseTagsByCopyingMore(_whole, Length, length - Length));
        _strBuilderFiller.Clear();
        if (_whole.Length > LongLine)
            _strBuilderFiller.Append("<color=#FFFFFF00>").Append(_whole, Length, _whole.Length - Length).Append("</color>");
        return $"{_strBuilder}{_strBuilderFiller}";
    }

    /// <summary>Like <see cref="string.Substring(int, int)"/>, but extended to the end of a tag that would be cut.</summary>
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
