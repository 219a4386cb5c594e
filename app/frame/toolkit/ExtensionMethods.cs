using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle;

internal static partial class ExtensionMethods
{
    private const string Split = "<split>";
    private const int GrowingPasses = 10;

    /// <summary>
    /// Replaces a token until none is left, including tokens that only result from a replacement.
    /// If the replacement contains the token, only one pass is made; if it is longer than
    /// the token, the number of passes is limited, as the text could grow forever.
    /// </summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? ReplaceAll(this string? text, string token, string? replacement)
    {
        if (string.IsNullOrEmpty(text) || token == "")
            return text;
        replacement ??= "";
        int passes = replacement.Contains(token) ? 1 : replacement.Length > token.Length ? GrowingPasses : int.MaxValue;
        for (; passes > 0 && text.Contains(token); passes--)
            text = text.Replace(token, replacement, StringComparison.Ordinal);
        return text;
    }

    [return: NotNullIfNotNull(nameof(text))]
    public static string? ReplaceAll(this string? text, char character, string? replacement) =>
        text?.Replace(character.ToString(), replacement, StringComparison.Ordinal);

    /// <summary>The trimmed parts between "&lt;split&gt;" marks; null for an empty text.</summary>
    public static string[]? CorvelleSplit(this string? text) =>
        string.IsNullOrEmpty(text) ? null : text.Split(Split, StringSplitOptions.TrimEntries);

    /// <summary>The lines of a text, separated by "&lt;br/&gt;" or by line breaks; null for an empty text.</summary>
    public static string[]? HTMLSplit(this string? text) =>
        string.IsNullOrEmpty(text) ? null : text.ReplaceAll("<br/>", Split).ReplaceAll("\n", Split).Split(Split);

    /// <param name="pattern">Texts to look for, separated by "|". One of them is enough.</param>
    public static bool ContainsAny(this string text, string pattern) => Array.Exists(pattern.Split('|'), text.Contains);

    public static string RemoveDiacritics(this string text)
    {
        var letters = text.Normalize(NormalizationForm.FormD).Where(letter => char.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark);
        return string.Concat(letters).Normalize(NormalizationForm.FormC);
    }

    /// <summary>One or two letters for a person without a picture.</summary>
    public static string ExtractInitialsFromName(this string name)
    {
        name = NoLetters().Replace(name, "");
        name = Separators().Replace(name, " ").Trim();
        name = Suffix().Replace(name, "");
        name = FirstAndLast().Replace(name, "$1$2").Trim();
        return name[..Math.Min(2, name.Length)].ToUpperInvariant();
    }

    /// <summary>The lines of a text. The two characters "\n" become a line break within a line.</summary>
    public static List<string> StringToList(this string text)
    {
        var lines = new List<string>();
        using var reader = new StringReader(text);
        while (reader.ReadLine() is { } line)
            lines.Add(line.Replace(@"\n", "\n", StringComparison.Ordinal));
        return lines;
    }

    /// <summary>The lines of a text that is built in.</summary>
    public static List<string> TextAssetToList(string path) => (Resources.Instance.Text(path) ?? "").StringToList();

    /// <summary>Reads lines of "key;text". The last line of a key counts.</summary>
    public static Dictionary<string, string> ToLocalizationDictionary(this string text)
    {
        var entries = new Dictionary<string, string>();
        foreach (string line in text.StringToList())
        {
            if (line.Split(';', 2) is not [{ Length: > 0 } key, var value])
                continue;
            if (!entries.TryAdd(key, value))
                Log.Error($"Error duplicate key {key} in localization dictionary !");
            entries[key] = value;
        }
        return entries;
    }

    /// <summary>Reads "key;text" entries whose text may go on over the lines below; a key that starts with "#" begins a comment.</summary>
    public static Dictionary<string, string> ToCSVDictionary(this string text)
    {
        var entries = new Dictionary<string, string>();
        string key = "", value = "";
        void Finish()
        {
            if (key != "")
                entries.Add(key, value);
            key = value = "";
        }
        foreach (string line in text.StringToList())
        {
            if (line.Split(';', 2) is [{ Length: > 0 } first, var second])
            {
                Finish();
                if (!first.StartsWith('#'))
                    (key, value) = (first, second);
            }
            else if (key != "" && value != "")
                value += "<br/>" + line.Split(';')[0];
        }
        Finish();
        return entries;
    }

    /// <summary>One line for each entry.</summary>
    public static string ToLogConsole<T>(this IEnumerable<KeyValuePair<string, T>> entries) =>
        string.Concat(entries.Select(entry => $"{entry.Key}:{entry.Value}\n"));

    /// <param name="rtl">True to put each entry on its own line, false to put all on one line.</param>
    public static string ToLogConsole(this IEnumerable<KeyValuePair<string, object?>> entries, bool rtl) =>
        string.Concat(entries.Select(entry => $"{entry.Key}:{entry.Value}{(rtl ? "\n" : " | ")}"));

    public static void Shuffle<T>(this List<T> list) => Random.Shared.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>Rounds up to two decimals. This is computed in float: in double, 1.1f is slightly more than 1.1 and would become 1.11.</summary>
    public static float DecimalCeilTruncate(this float value) => MathF.Ceiling(value * 100) * 0.01f;

    public static string ToHex(this Color color, bool addHashtag)
    {
        string hex = color.ToString().ToUpperInvariant()[..7];
        return addHashtag ? hex : hex[1..];
    }

    public static void CopyToClipboard(this string text) => Clipboard.Instance.Text = text;

    [GeneratedRegex(@"[\p{P}\p{S}\p{C}\p{N}]+")]
    private static partial Regex NoLetters();

    [GeneratedRegex(@"\p{Z}+")]
    private static partial Regex Separators();

    [GeneratedRegex(@"\s+(?:[JS]R|I{1,3}|I[VX]|VI{0,3})$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Suffix();

    [GeneratedRegex(@"^(\p{L})[^\s]*(?:\s+(?:\p{L}+\s+(?=\p{L}))?(?:(\p{L})\p{L}*)?)?$")]
    private static partial Regex FirstAndLast();
}
