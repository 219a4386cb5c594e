using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Builds the response with the reader's current line, or with both answers of a choice.</summary>
internal static class StoryScreen
{
    private static readonly string[] _background = ["img", "zoom", "translation"];

    /// <param name="left">The line that the reader comes from; null if she opens or continues the story here.</param>
    public static JsonObject Of(Reading reading, Form form, StoryRow? left = null)
    {
        var language = reading.Chapter.Languages.FirstOrDefault(known => known.Equals(form.Find("lg"), StringComparison.OrdinalIgnoreCase))
            ?? reading.Chapter.Languages[0];
        var row = reading.Row;
        var answer = new JsonObject
        {
            ["chapitre"] = reading.Save.Chapter.ToText(),
            ["scene"] = row.Place.Scene.ToText(),
            ["phrase"] = row.Place.Phrase.ToText(),
            ["info"] = Row(reading, row, language, left).ToText(),
        };
        if (reading.SecondAnswer is { } second)
        {
            answer["phrase2"] = second.Place.Phrase.ToText();
            answer["alternative"] = Row(reading, second, language).ToText();
        }
        answer["free"] = reading.IsFree ? "1" : "0";
        answer["langs"] = new JsonArray([.. reading.Chapter.Languages.Select(known => JsonValue.Create(known))]).ToText();
        if (reading.IsRewarded(row))
            answer["reward"] = Reward(row).ToText();
        return answer;
    }

    private static JsonObject Reward(StoryRow row)
    {
        var reward = Reading.RewardAt(row).ToJson();
        if (row.EndsChapter)
            reward["ad"] = 1;                    // a video doubles it
        return reward;
    }

    private static JsonObject Row(Reading reading, StoryRow row, string language, StoryRow? left = null)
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
        if (left is null)
            PutQuestion(shown, reading.Chapter, row, language);
        PutBackground(shown, reading.Chapter, row, left);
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

    /// <summary>
    /// If a line that asks for a name has no text, the question is the line above it. When the
    /// reader continues here, her screen doesn't show that line, so its text is sent with this one.
    /// </summary>
    private static void PutQuestion(JsonObject shown, Chapter chapter, StoryRow row, string language)
    {
        if (!row.Cells.ContainsKey("var") || row.Texts[language] != "" || chapter.Find(row.Place with { Phrase = row.Place.Phrase - 1 }) is not { } question)
            return;
        shown["text"] = question.Texts[language];
        shown["pnj"] = question.Cells.GetValueOrDefault("pnj", "");
    }

    /// <summary>Adds the background. Within a scene the previous one stays, at the end of its movement, until the new one has faded in over it.</summary>
    private static void PutBackground(JsonObject shown, Chapter chapter, StoryRow row, StoryRow? left)
    {
        if (!row.Cells.TryGetValue("bg1img", out var now))
            return;
        var slot = chapter.BackgroundSlot(now);
        foreach (var column in _background)
        {
            shown.Remove($"bg1{column}");
            if (row.Cells.TryGetValue($"bg1{column}", out var value))
                shown[$"bg{slot}{column}"] = value;
        }
        if (left is null && StageWords.PlainBackgrounds.Contains(now))
            PutPlaceBehind(shown, chapter, row, slot);
        if (left?.Place.Scene != row.Place.Scene || !left.Cells.TryGetValue("bg1img", out var before) || chapter.BackgroundSlot(before) == slot)
            return;
        shown[$"bg{slot}fade"] = "in|0.6";
        var last = $"bg{chapter.BackgroundSlot(before)}";
        shown[$"{last}img"] = before;
        if (left.Cells.TryGetValue("bg1zoom", out var zoom))
            shown[$"{last}zoom"] = $"{zoom.Split('|')[0]}|0";
        if (left.Cells.TryGetValue("bg1translation", out var way))
            shown[$"{last}translation"] = EndOf(way);
    }

    /// <summary>
    /// If the reader continues at a line with a plain background, adds the scene's
    /// last picture behind it, because pages that cover the story show that picture.
    /// </summary>
    private static void PutPlaceBehind(JsonObject shown, Chapter chapter, StoryRow row, int slot)
    {
        var places = chapter.Rows.Where(other => other.Place.Scene == row.Place.Scene && other.Place.Phrase < row.Place.Phrase)
            .Select(static other => other.Cells.GetValueOrDefault("bg1img")).OfType<string>();
        if (places.LastOrDefault(name => !StageWords.PlainBackgrounds.Contains(name) && chapter.BackgroundSlot(name) != slot) is not { } place)
            return;
        shown[$"bg{slot}fade"] = "in|0";         // in front of the picture, without a fade
        shown[$"bg{chapter.BackgroundSlot(place)}img"] = place;
    }

    /// <summary>End point of a movement, given as "x|y", "x|y|seconds" or "x|y|x|y|seconds".</summary>
    private static string EndOf(string way)
    {
        var parts = way.Split('|');
        return string.Join('|', parts.Length % 2 == 0 ? parts[^2..] : parts[^3..^1]);
    }

    private static string Offer(Reading reading, StoryRow row) =>
        $"secret,{row.SecretNext},{(reading.HasEarned(row) ? "true" : "false")}";
}
