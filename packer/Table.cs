namespace Corvelle.Packer;

/// <summary>Tab-separated tables, as the stories are written.</summary>
internal static class Table
{
    /// <summary>A row as cell by column. Empty when there is no such file.</summary>
    public static IEnumerable<Dictionary<string, string>> Read(string file)
    {
        string[] lines = File.Exists(file) ? File.ReadAllLines(file) : [];
        string[] columns = lines.FirstOrDefault("").Split('\t');
        return lines.Skip(1).Select(line => columns.Zip(line.Split('\t')).ToDictionary(cell => cell.First, cell => cell.Second));
    }
}
