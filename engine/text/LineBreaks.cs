namespace Corvelle.Engine;

/// <summary>Where a line may end, by the habits of European languages, French and Russian included.</summary>
internal static class LineBreaks
{
    private const string Closing = "!?;:,.)]}…%/";
    private const string Opening = "([{¿¡„‚«‹“‘";
    private const string ClosingQuotes = "»›”’";

    public static bool IsNewLine(char letter) => letter is '\n' or '\u2028' or '\u2029';

    /// <summary>True for blanks at which a line may end, unlike non-breaking ones.</summary>
    public static bool IsBlank(char letter) =>
        letter is ' ' or '\t' or '\r' or '\u200B' or (>= '\u2000' and <= '\u200A' and not '\u2007') or '\u205F' or '\u3000';

    /// <summary>Whether a new line may begin with the character at this place.</summary>
    public static bool Allowed(ReadOnlySpan<char> text, int index)
    {
        char last = text[index - 1], next = text[index];
        if (IsBlank(next) || IsNewLine(next))
            return false;
        if (IsBlank(last))
            return AllowedAfterBlank(text, index);
        return last switch
        {
            '-' or '\u2010' => index > 1 && char.IsLetterOrDigit(text[index - 2]) && char.IsLetter(next),
            '–' or '—' => index > 1 && !IsBlank(text[index - 2]) && char.IsLetterOrDigit(next),
            '/' => index > 1 && char.IsLetter(text[index - 2]) && char.IsLetter(next),
            _ => false,
        };
    }

    private static bool AllowedAfterBlank(ReadOnlySpan<char> text, int index)
    {
        char next = text[index];
        char afterNext = index + 1 < text.Length ? text[index + 1] : ' ';
        bool nextStandsAlone = !char.IsLetterOrDigit(afterNext);

        // The marks of "Vraiment ?" and "« oui »" stay on the line of their word, and so does a dash after a word.
        if (nextStandsAlone && (Closing.Contains(next) || ClosingQuotes.Contains(next)))
            return false;
        if (next is '–' or '—' && IsBlank(afterNext))
            return StartsLine(text, index);

        int before = index - 1;
        while (before >= 0 && IsBlank(text[before]))
            before--;
        if (before < 0)
            return true;
        if (text[before] is '–' or '—')
            return !StartsLine(text, before);    // the dash of a dialogue goes with its first word
        bool opens = Opening.Contains(text[before]) && (before == 0 || !char.IsLetterOrDigit(text[before - 1]) && !Closing.Contains(text[before - 1]));
        return !opens;
    }

    private static bool StartsLine(ReadOnlySpan<char> text, int index)
    {
        while (index > 0 && IsBlank(text[index - 1]))
            index--;
        return index == 0 || IsNewLine(text[index - 1]);
    }
}
