using System.Globalization;

namespace Corvelle.Server;

/// <summary>Reads a chapter from its table. Each mistake is told with file and line.</summary>
internal sealed class ChapterTable(string path, UniversePage page, Action<string> onMistake)
{
    private static readonly string[] _own = ["scene", "phrase", "next", "type", "influence", "influencecondition", "imagegain", "text"];

    private readonly Dictionary<Place, StoryRow> _rows = [];
    private readonly Dictionary<Place, int> _lines = [];
    private bool _isReadable = true;

    /// <summary>None when a reader could get stuck in it. A picture that doesn't exist is only left out.</summary>
    public Chapter? Read(int book, int number)
    {
        var lines = File.ReadAllLines(path);
        var columns = lines.Length == 0 ? [] : lines[0].Split('\t');
        foreach (var missing in _own.Concat(StageCells.Columns).Except(columns))
            Stop(1, $"the column {missing} is missing");
        var languages = columns.Where(column => column.StartsWith("text_", StringComparison.Ordinal)).Select(column => column[5..]);
        string[] spoken = ["en", .. languages];

        for (var line = 2; _isReadable && line <= lines.Length; line++)
            ReadRow(line, columns, lines[line - 1].Split('\t'), spoken);
        if (_isReadable && _rows.Count == 0)
            Stop(1, "there is no line to read");
        var chapter = new Chapter(book, number, spoken, _rows);
        if (_isReadable)
        {
            foreach (var row in _rows.Values)
                CheckReferences(chapter, row);
        }
        return _isReadable ? chapter : null;
    }

    private void ReadRow(int line, string[] columns, string[] values, string[] languages)
    {
        if (values.Length != columns.Length)
        {
            Stop(line, $"{values.Length} cells instead of {columns.Length}");
            return;
        }
        var cells = columns.Zip(values).ToDictionary(cell => cell.First, cell => cell.Second);
        var place = new Place(Number(line, cells, "scene"), Number(line, cells, "phrase"));
        var isNext = place.Phrase == 1
            ? place.Scene == 1 && _rows.Count == 0 || _rows.ContainsKey(new Place(place.Scene - 1, 1)) && !_rows.ContainsKey(place)
            : _rows.ContainsKey(place with { Phrase = place.Phrase - 1 }) && !_rows.ContainsKey(place);
        if (!isNext)
        {
            Stop(line, $"{place.Scene}.{place.Phrase} is out of order");
            return;
        }
        var stage = new StageCells(page, mistake => Tell(line, mistake));
        _lines[place] = line;
        _rows[place] = new StoryRow
        {
            Place = place,
            Next = cells["next"],
            Types = cells["type"].Split(';', StringSplitOptions.RemoveEmptyEntries),
            Influence = Number(line, cells, "influence"),
            SecretScore = Number(line, cells, "influencecondition"),
            WonPicture = stage.Known("imagegain", cells["imagegain"]),
            Cells = stage.Read(cells, _rows.GetValueOrDefault(place with { Phrase = place.Phrase - 1 })?.Cells),
            Texts = languages.ToDictionary(language => language, language => cells[language == "en" ? "text" : $"text_{language}"]),
        };
    }

    private int Number(int line, Dictionary<string, string> cells, string column)
    {
        if (cells[column] == "")
            return 0;
        if (int.TryParse(cells[column], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            return number;
        Stop(line, $"{column}: \"{cells[column]}\" is no whole number");
        return 0;
    }

    private void CheckReferences(Chapter chapter, StoryRow row)
    {
        var line = _lines[row.Place];
        var next = chapter.Follow(row, row.Next);
        if (!row.EndsChapter && !row.EndsStory && next.Count != row.Next.Split(',').Length)
            Stop(line, $"next: \"{row.Next}\" leads nowhere");
        else if (next.Count > 2 || next.Any(answer => answer.IsAnswer != (next.Count == 2)))
            Stop(line, "a choice is two lines of type choix");
        if (next is [{ TimeoutNext: { } timeout } first, var second] && timeout != first.Next && timeout != second.Next)
            Stop(_lines[first.Place], "the clock must lead where one of the two answers leads");
        if (row.SecretNext is { } secret && chapter.Follow(row, secret) is not [{ IsAnswer: false }])
            Stop(line, $"the secret scene \"{secret}\" isn't there");
        if (!row.Cells.ContainsKey("var"))
        {
            foreach (var (language, text) in row.Texts)
            {
                if (text == "")
                    Tell(line, $"the text in \"{language}\" is missing");
            }
        }
        else if (row.Types.Count == 0)
            Stop(line, "a line that asks for a name needs a type");
    }

    private void Stop(int line, string mistake)
    {
        _isReadable = false;
        Tell(line, mistake);
    }

    private void Tell(int line, string mistake) => onMistake($"{Path.GetFileName(path)}:{line}: {mistake}");
}
