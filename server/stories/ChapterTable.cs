/*
 * Turns one table into a Chapter and decides whether readers may open it. Read checks the columns,
 * lets ReadRow build the lines in order and then has ChapterWays check how they lead to each
 * other. Stop closes the chapter by clearing _isReadable, while Tell only reports; reading goes on
 * after both, so that one run shows as many mistakes as possible. CheckNames comes after Read,
 * because it goes through the rows that Read has gathered, also those of a closed chapter.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvelle.Server;

/// <summary>Reads a chapter from its table. Each mistake is reported with file and line.</summary>
internal sealed partial class ChapterTable(string path, UniversePage page, Action<string> onMistake)
{
    private static readonly string[] _own = ["scene", "phrase", "next", "type", "influence", "influencecondition", "imagegain", "text"];

    private readonly Table _table = new(path);
    private readonly Dictionary<Place, StoryRow> _rows = [];
    /// <summary>
    /// Holds the place of each line met, also of lines that never get into _rows because of a
    /// mistake. Otherwise one broken line would make the next one seem out of order.
    /// </summary>
    private readonly HashSet<Place> _places = [];
    private bool _isReadable = true;

    /// <summary>Names that the chapter asks the reader for, such as "$boat".</summary>
    public IEnumerable<string> TypedNames =>
        _table.Rows.Select(static row => row["var"].TrimStart('$')).Where(static name => name != "").Select(static name => $"${name}");

    /// <summary>Returns null if a mistake could block the reader. Smaller ones are only reported: a picture that doesn't exist is left out.</summary>
    public Chapter? Read(int book, int number)
    {
        // English is in the column "text". A "text_en" would bring "en" into the languages twice,
        // and building Texts in ReadRow would throw on the double key.
        var texts = _table.Columns.Where(static column => column.StartsWith("text_", StringComparison.Ordinal) && column != "text_en").ToList();
        string[] spoken = ["en", .. texts.Select(static column => column[5..])];
        _isReadable = _table.CheckColumns([.. _own, .. StageCells.Columns], [.. StageCells.FurtherColumns, .. texts], mistake => Tell(1, mistake));
        if (_isReadable && _table.Rows.Count == 0)
            Stop(1, "the chapter has no lines");
        if (_isReadable)
        {
            foreach (var row in _table.Rows)
                ReadRow(row, spoken);
        }
        var chapter = new Chapter(book, number, spoken, _rows);
        // The ways are checked only if all lines could be read. This check can call Stop too, so
        // the flag is asked once more below.
        if (_isReadable)
            new ChapterWays(chapter, stop: (row, mistake) => Stop(row.Line, mistake), tell: (row, mistake) => Tell(row.Line, mistake)).Check();
        return _isReadable ? chapter : null;
    }

    /// <param name="known">The names that readers have typed.</param>
    public void CheckNames(IReadOnlyCollection<string> known)
    {
        foreach (var row in _rows.Values)
        {
            var words = string.Join(' ', row.Texts.Values.Append(row.Cells.GetValueOrDefault("pnj")));
            // A name passes if it begins with a known one, because letters may follow it directly
            // in a text: "$boats" is fine when "$boat" is known.
            foreach (var name in Name().Matches(words).Select(static match => match.Value).Distinct().Where(name => !known.Any(name.StartsWith)))
                Tell(row.Line, $"\"{name}\" is unknown, because no line has it in the column \"var\"");
        }
    }

    private void ReadRow(TableRow cells, string[] languages)
    {
        var line = cells.Line;
        var place = new Place(Number(cells, "scene"), Number(cells, "phrase"));
        // After 1.1 and 1.2, both 1.3 and 2.1 are in order, but 1.4 and 3.1 aren't. This must be
        // worked out before the place is added, because 1.1 is accepted only while _places is
        // empty.
        var isNext = place.Phrase == 1
            ? place.Scene == 1 && _places.Count == 0 || _places.Contains(new Place(place.Scene - 1, 1))
            : _places.Contains(place with { Phrase = place.Phrase - 1 });
        if (!_places.Add(place) || !isNext)
            Stop(line, $"scene {place.Scene}, phrase {place.Phrase} is out of order; count both from 1 without gaps");
        if (cells.Mistake is { } mistake)
        {
            Stop(line, mistake);
            return;
        }
        var stage = new StageCells(page, left => Tell(line, left));
        // The preceding phrase's cells are handed to the stage; the first phrase of a scene has
        // none before it.
        _rows[place] = new StoryRow
        {
            Place = place,
            Line = line,
            Next = cells["next"],
            Types = [.. cells["type"].Split(';', StringSplitOptions.RemoveEmptyEntries).Where(type => IsKnown(line, type))],
            Influence = Number(cells, "influence"),
            SecretScore = Number(cells, "influencecondition"),
            WonPicture = stage.Known("imagegain", cells["imagegain"]),
            Cells = stage.Read(cells, _rows.GetValueOrDefault(place with { Phrase = place.Phrase - 1 })?.Cells),
            Texts = languages.ToDictionary(language => language, language => cells[language == "en" ? "text" : $"text_{language}"]),
        };
        // Unknown types are already filtered out here, so a misspelled "input" as the only type
        // closes the chapter.
        if (cells["var"] != "" && _rows[place].Types.Count == 0)
            Stop(line, "type: a line with a name in the column \"var\" needs the type \"input\"");
        CheckTexts(_rows[place]);
    }

    /// <summary>
    /// An empty cell counts as 0, and a minus sign is allowed. After a mistake 0 is returned only
    /// so that the rest of the line can be checked; the chapter is closed by then.
    /// </summary>
    private int Number(TableRow cells, string column)
    {
        if (cells[column] == "")
            return 0;
        if (int.TryParse(cells[column], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            return number;
        Stop(cells.Line, $"{column}: \"{cells[column]}\" isn't a whole number");
        return 0;
    }

    private bool IsKnown(int line, string type)
    {
        if (StageWords.IsType(type))
            return true;
        Tell(line, $"type: \"{type}\" is unknown and left out; use {string.Join(" or ", StageWords.Types)}");
        return false;
    }

    private void CheckTexts(StoryRow row)
    {
        foreach (var (language, text) in row.Texts)
        {
            // A line that asks for a name may do without a text.
            if (text == "" && !row.Cells.ContainsKey("var"))
                Tell(row.Line, $"the text in \"{language}\" is missing");
            // This character is what .NET puts in place of bytes that aren't valid UTF-8.
            if (text.Contains('\uFFFD'))
                Tell(row.Line, $"the text in \"{language}\" has characters that can't be read; save the file as UTF-8");
            foreach (var tag in Tag().Matches(text).Select(static match => match.Groups[1].Value).Distinct().Except(StageWords.Tags))
                Tell(row.Line, $"<{tag}> is unknown, so readers would see it as text; use {string.Join(", ", StageWords.Tags)}");
        }
    }

    private void Stop(int line, string mistake)
    {
        _isReadable = false;
        Tell(line, $"{mistake} (this chapter stays closed)");
    }

    private void Tell(int line, string mistake) => onMistake($"{Path.GetFileName(path)}:{line}: {mistake}");

    /// <summary>
    /// The group holds the bare name: "color" for &lt;color=red&gt; and for &lt;/color&gt;. A
    /// letter must follow directly, so "a &lt; b" isn't taken for a tag.
    /// </summary>
    [GeneratedRegex("</?([A-Za-z][^<>= ]*)[^<>]*>")]
    private static partial Regex Tag();

    /// <summary>
    /// A name ends at the first character that isn't a plain letter, so "$boat2" is read as
    /// "$boat", and "$5" isn't a name.
    /// </summary>
    [GeneratedRegex(@"\$[A-Za-z]+")]
    private static partial Regex Name();
}
