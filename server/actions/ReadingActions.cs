using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Opening a chapter, reading it line by line, ending it.</summary>
internal sealed class ReadingActions(Readers readers, Bookmarks bookmarks)
{
    public JsonObject Show(Form form) => readers.Change(form, reading =>
    {
        if (reading.Book.Kind == BookKind.Classic)       // OpenChapter does this, too, but the single-story app continues a chapter without it
            reading.RepeatQuestion();
        return StoryScreen.Of(reading, form);
    });

    /// <summary>Score of the current chapter, for testers of a story. The app supports several named scores; here there is one, named "_".</summary>
    public JsonObject Score(Form form) =>
        readers.Read(form, static reading => new JsonObject { ["score"] = new JsonObject { ["_"] = reading.ChapterSave.Score }.ToText() });

    public JsonObject OpenChapter(Form form) => readers.Change(form, reading =>
    {
        var number = form.Number("chapitre");
        if (!reading.IsOpen(number))
            return new JsonObject { ["reload"] = "1" };
        var (present, chapter, beginsAnew) = form.IsSet("reset") ? new(reading, number, BeginsAnew: true) : bookmarks.Find(reading, number);
        present.OpenChapter(chapter, beginsAnew);
        var answer = StoryScreen.Of(present, form);
        if (present != reading)
            answer["bk"] = present.Book.Id.ToText();
        return answer;
    });

    public JsonObject Step(Form form) => readers.Change(form, reading =>
    {
        if (Chosen(reading, form) is not { } row)
            return Accept(reading, form);
        var next = form.Text("next");
        if (!Allows(reading, row, next))
            return Answers.Refused();
        var rows = reading.Chapter.Follow(row, next);
        if (rows.Count == 0)
            return Answers.Refused();
        reading.GrantReward(row, isDoubled: false);      // before PayStep, because the reward can pay for this step
        if (!reading.PayStep())
            return AddBalances(Answers.Refused(), reading);

        reading.ChapterSave.Score += Counted(reading, row, next).Influence;
        reading.GoTo(rows);
        return Accept(reading, form, row);
    });

    public JsonObject EndChapter(Form form) => readers.Change(form, reading =>
    {
        // The chapter has already ended: the first response was lost and the request is sent again, or it was ended on another device.
        if (reading.Save.HasJustEnded
            || reading.Save.Chapters.GetValueOrDefault(form.FindNumber("chapitre") ?? reading.Save.Chapter) is { Progress: ChapterSave.Done })
            return Answers.Ok();
        StoryRow?[] shown = [reading.Row, reading.SecondAnswer];
        if (shown.FirstOrDefault(row => row is { EndsChapter: true }) is not { } last)
            return Answers.Refused();
        reading.GrantReward(last, form.IsSet("ad"));
        reading.EndChapter();
        return Answers.Ok();
    });

    /// <summary>The line that the reader leaves; null if she isn't at the line that the form names, for example because a response was lost.</summary>
    private static StoryRow? Chosen(Reading reading, Form form)
    {
        if (form.Number("chapitre") != reading.Save.Chapter)
            return null;
        var place = new Place(form.Number("scene"), form.Number("phrase"));
        return reading.Row.Place == place ? reading.Row
            : reading.SecondAnswer is { } second && second.Place == place ? second
            : null;
    }

    private static bool Allows(Reading reading, StoryRow row, string next) =>
        next == row.Next
        || next == row.TimeoutNext && reading.SecondAnswer is not null
        || next == row.SecretNext && (reading.HasEarned(row) || reading.HasBought(row));

    /// <summary>When the clock runs out, the answer that leads to the same place counts as chosen.</summary>
    private static StoryRow Counted(Reading reading, StoryRow row, string next) =>
        next != row.Next && reading.SecondAnswer is { } second && second.Next == next ? second : row;

    private static JsonObject Accept(Reading reading, Form form, StoryRow? left = null)
    {
        var answer = StoryScreen.Of(reading, form, left);
        answer["ok"] = "1";
        return AddBalances(answer, reading);
    }

    private static JsonObject AddBalances(JsonObject answer, Reading reading)
    {
        answer["energie"] = reading.Purse.Energy.ToText();
        answer["energie_bonus"] = reading.Purse.BonusEnergy.ToText();
        answer["nrj"] = reading.Player.Energy.ToText();
        return answer;
    }
}
