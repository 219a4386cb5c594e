namespace Corvelle.Server;

/// <summary>A tab-separated table of the stories. Its first line names the columns; empty lines don't count. The packer reads it, too.</summary>
internal sealed class Table
{
    private readonly string[] _columns;

    public Table(string file)
    {
        var lines = File.ReadAllLines(file);
        _columns = lines.FirstOrDefault("").Split('\t');
        Rows = [.. lines.Select((line, i) => new TableRow(i + 1, _columns, line.Split('\t'))).Skip(1).Where(static row => !row.IsBlank)];
    }

    public IEnumerable<string> Columns => _columns.Where(static column => column != "").Distinct();

    public IReadOnlyList<TableRow> Rows { get; }

    /// <param name="further">Optional columns.</param>
    /// <returns>True if all needed columns exist.</returns>
    public bool CheckColumns(IReadOnlyList<string> needed, IEnumerable<string> further, Action<string> tell)
    {
        bool IsNone(IEnumerable<string> columns, string mistake)
        {
            var names = string.Join(", ", columns);
            if (names != "")
                tell($"{mistake}: {names}");
            return names == "";
        }
        IsNone(Columns.Except([.. needed, .. further]), "unknown columns, which are ignored");
        IsNone(Columns.Where(column => _columns.Count(column.Equals) > 1), "columns that exist twice, of which only the first is used");
        return IsNone(needed.Except(Columns), "these columns are missing, so the file can't be read");
    }
}

/// <param name="line">In its file, counted from 1.</param>
internal sealed class TableRow(int line, string[] columns, string[] cells)
{
    public int Line => line;

    public bool IsBlank => cells.All(string.IsNullOrWhiteSpace);

    /// <summary>Null if the row has a cell for each column.</summary>
    public string? Mistake =>
        cells.Length == columns.Length ? null : $"{cells.Length} cells instead of {columns.Length}; each column needs a cell, even if it is empty";

    /// <summary>Empty when there is no such cell.</summary>
    public string this[string column] => cells.ElementAtOrDefault(Array.IndexOf(columns, column)) ?? "";
}
