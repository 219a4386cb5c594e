using System.Globalization;

namespace Corvelle.Engine;

/// <summary>Steps through a text by whole characters: a letter with its accent, or a pair of surrogates, is one.</summary>
public static class Characters
{
    /// <summary>Where the character after this place ends.</summary>
    public static int Next(string text, int index) => index >= text.Length ? text.Length : index + LengthAt(text, index);

    /// <summary>Where the character before this place begins.</summary>
    public static int Previous(string text, int index)
    {
        int start = 0;
        for (int next = 0; next < index; next = Next(text, next))
            start = next;
        return start;
    }

    internal static int LengthAt(ReadOnlySpan<char> text, int index)
    {
        // Most characters are plain letters before plain letters; only the others need the full rules.
        if (text[index] is >= ' ' and < '\u0300' && (index + 1 == text.Length || text[index + 1] is >= ' ' and < '\u0300'))
            return 1;
        return StringInfo.GetNextTextElementLength(text[index..]);
    }
}
