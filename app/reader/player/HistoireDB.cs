using Corvelle.Engine;

namespace Corvelle;

/// <summary>The lines of the screen that is shown: the main one first, then the other answer and the way into a secret scene.</summary>
internal sealed class HistoireDB
{
    private readonly OrderedDictionary<string, HistoireDBRow> _rows = [];

    public OrderedDictionary<string, HistoireDBRow> Rows => _rows;

    /// <returns>False when there was no line in the answer: then the last ones stay.</returns>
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

    /// <summary>A line that isn't there ends the reading: the app starts anew from the home, or from the server's place.</summary>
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
