using Corvelle.Engine;

namespace Corvelle;

/// <summary>The rows of the current screen: the main row first, then the second answer and the row that leads into a secret scene.</summary>
internal sealed class HistoireDB
{
    private readonly OrderedDictionary<string, HistoireDBRow> _rows = [];

    public OrderedDictionary<string, HistoireDBRow> Rows => _rows;

    /// <returns>False when the answer contains no row. The previous rows are kept then.</returns>
    public bool LoadJSONRequest(Json answer)
    {
        if (!answer["info"].HasValue)
            return false;
        var rows = new[] { "info", "alternative", "secret" }.Select(name => answer[name]).Where(row => row.HasValue);
        return LoadJSONStory($$"""{"HistoireDB":[{{string.Join(',', rows.Select(row => row.Text))}}]}""");
    }

    public bool LoadJSONStory(string text)
    {
        var list = Json.Parse(text, "Lines of a story")["HistoireDB"];
        if (list.Kind != JsonKind.List)
            return false;
        _rows.Clear();
        foreach (var row in list.Items)
            AddRow(new(row));
        return true;
    }

    public void AddRow(HistoireDBRow row)
    {
        if (_rows.TryAdd(row._KEY, row))
            return;
        Log.Error($"An item with the same key has already been added. Key: {row._KEY}");
        Log.Error($"{row._KEY} TWICE");
    }

    /// <summary>If the row is missing, the story can't go on: the home scene is loaded or, in the single-story app, the game scene again.</summary>
    public HistoireDBRow? GetRow(string key)
    {
        if (_rows.TryGetValue(key, out var row))
            return row;
        SceneService.Instance.LoadScene(ConfigSettings.Settings.aioBuild ? SceneType.HOME : SceneType.GAME, null);
        return null;
    }

    public HistoireDBRow? GetFirstRow() => _rows.Count == 0 ? null : _rows.GetAt(0).Value;

    public override string ToString() => string.Concat(_rows.Keys.Select(static key => $"{key}\n"));
}
