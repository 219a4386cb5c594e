using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>The answer that shows a reader where she stands.</summary>
internal static class StoryScreen
{
    public static JsonObject Of(Reading reading, Form form)
    {
        var language = reading.Chapter.Languages.FirstOrDefault(known => known.Equals(form.Find("lg"), StringComparison.OrdinalIgnoreCase))
            ?? reading.Chapter.Languages[0];
        var row = reading.Row;
        var answer = new JsonObject
        {
            ["chapitre"] = reading.Save.Chapter.ToText(),
            ["scene"] = row.Place.Scene.ToText(),
            ["phrase"] = row.Place.Phrase.ToText(),
            ["info"] = Row(reading, row, language).ToText(),
        };
        if (reading.SecondAnswer is { } second)
        {
            answer["phrase2"] = second.Place.Phrase.ToText();
            answer["alternative"] = Row(reading, second, language).ToText();
        }
        answer["free"] = reading.IsFree ? "1" : "0";
        answer["langs"] = new JsonArray([.. reading.Chapter.Languages.Select(known => JsonValue.Create(known))]).ToText();
        if (reading.IsRewarded(row))
            answer["reward"] = Reading.Reward(row);
        return answer;
    }

    private static JsonObject Row(Reading reading, StoryRow row, string language)
    {
        var shown = new JsonObject
        {
            ["chapitre"] = reading.Save.Chapter,
            ["scene"] = row.Place.Scene,
            ["phrase"] = row.Place.Phrase,
            ["next"] = row.Next,
        };
        if (row.Types.Count > 0)
            shown["type"] = string.Join(';', row.Types.Select(type => type.StartsWith("secret,", StringComparison.Ordinal) ? Offer(reading, row) : type));
        if (row.Texts[language] is { Length: > 0 } text)
            shown["text"] = text;
        foreach (var (column, value) in row.Cells)
            shown[column] = value;
        if (row.Influence != 0)
            shown["influence"] = row.Influence;
        if (row.SecretNext is not null)
            shown["influencecondition"] = row.SecretScore.ToText();
        if (row.WonPicture is { } picture)
            shown["imagegain"] = picture;
        if (reading.HasBought(row))
            shown["sb"] = 1;
        return shown;
    }

    private static string Offer(Reading reading, StoryRow row) =>
        $"secret,{row.SecretNext},{(reading.HasScoreFor(row) ? "true" : "false")}";
}
