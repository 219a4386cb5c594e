using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvelle.Server;

/// <summary>Reads a chapter from its table. Each mistake is told with file and line.</summary>
internal sealed partial class ChapterTable(string path, UniversePage page, Action<string> onMistake)
{
    private static readonly string[] _own = ["scene", "phrase", "next", "type", "influence", "influencecondition", "imagegain", "text"];

    private readonly Table _table = new(path);
    private readonly Dictionary<Place, StoryRow> _rows = [];
    private readonly HashSet<Place> _places = [];
    private bool _isReadable = true;

    /// <summary>What a reader is asked for here, such as "$boat".</summary>
    public IEnumerable<string> TypedNames =>
        _table.Rows.Select(static row => row["var"].TrimStart('$')).Where(static name => name != "").Select(static name => $"${name}");

    /// <summary>None when a reader could get stuck in it. A picture that doesn't exist is only left out.</summary>
    public Chapter? Read(int book, int number)
    {
        var texts = _table.Columns.Where(static column => column.StartsWith("text_", StringComparison.Ordinal) && column != "text_en").ToList();
        string[] spoken = ["en", .. texts.Select(static column => column[5..])];
        _isReadable = _table.CheckColumns([.. _own, .. StageCells.Columns], [.. StageCells.FurtherColumns, .. texts], mistake => Tell(1, mistake));
        if (_isReadable && _table.Rows.Count == 0)
            Stop(1, "there is no line to read");
        if (_isReadable)
        {
            foreach (var row in _table.Rows)
                ReadRow(row, spoken);
        }
        var chapter = new Chapter(book, number, spoken, _rows);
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
            foreach (var name in Name().Matches(words).Select(static match => match.Value).Distinct().Where(name => !known.Any(name.StartsWith)))
                Tell(row.Line, $"no reader is asked for \"{name}\"");
        }
    }

    private void ReadRow(TableRow cells, string[] languages)
    {
        var line = cells.Line;
        var place = new Place(Number(cells, "scene"), Number(cells, "phrase"));
        var isNext = place.Phrase == 1
            ? place.Scene == 1 && _places.Count == 0 || _places.Contains(new Place(place.Scene - 1, 1))
            : _places.Contains(place with { Phrase = place.Phrase - 1 });
        if (!_places.Add(place) || !isNext)
            Stop(line, $"{place.Scene}.{place.Phrase} is out of order");
        if (cells.Mistake is { } mistake)
        {
            Stop(line, mistake);
            return;
        }
        var stage = new StageCells(page, left => Tell(line, left));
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
        if (cells["var"] != "" && _rows[place].Types.Count == 0)
            Stop(line, "a line that asks for a name needs a type");
        CheckTexts(_rows[place]);
    }

    private int Number(TableRow cells, string column)
    {
        if (cells[column] == "")
            return 0;
        if (int.TryParse(cells[column], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            return number;
        Stop(cells.Line, $"{column}: \"{cells[column]}\" is no whole number");
        return 0;
    }

    private bool IsKnown(int line, string type)
    {
        if (StageWords.IsType(type))
            return true;
        Tell(line, $"type: \"{type}\" is none of {string.Join(", ", StageWords.Types)} and is left out");
        return false;
    }

    private void CheckTexts(StoryRow row)
    {
        foreach (var (language, text) in row.Texts)
        {
            if (text == "" && !row.Cells.ContainsKey("var"))
                Tell(row.Line, $"the text in \"{language}\" is missing");
            if (text.Contains('\uFFFD'))
                Tell(row.Line, $"the text in \"{language}\" isn't written in UTF-8");
            foreach (var tag in Tag().Matches(text).Select(static match => match.Groups[1].Value).Distinct().Except(StageWords.Tags))
                Tell(row.Line, $"<{tag}> is no tag, and would be read");
        }
    }

    private void Stop(int line, string mistake)
    {
        _isReadable = false;
        Tell(line, mistake);
    }

    private void Tell(int line, string mistake) => onMistake($"{Path.GetFileName(path)}:{line}: {mistake}");

    [GeneratedRegex("</?([A-Za-z][^<>= ]*)[^<>]*>")]
    private static partial Regex Tag();

    [GeneratedRegex(@"\$[A-Za-z]+")]
    private static partial Regex Name();
}
