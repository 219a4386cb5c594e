/*
 * Turns a submitted form of the control page into a new event end, members for the next answer, or
 * changes to one player's save. CarryOut chooses among these by the player id and the presence of
 * an "event" field, then parses the text strictly. Bad input ends in a RequestRefusedException,
 * whose message ControlPage shows on the page. The field names must match those that PageView
 * writes.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Carries out what the control page's forms ask for.</summary>
internal sealed class PageForms(PlayerStore players, Library library, EventCalendar events, TimeProvider clock, NextAnswers nextAnswers)
{
    private const int MostDays = 3650;
    private const int Most = 999_999;

    public void CarryOut(string player, Form form)
    {
        if (player == "" && form.Find("event") is { } name)
            events.SetEnd(name, End(form.Find("end") ?? ""));
        else if (player == "")
            nextAnswers.Set(form.Text("action"), Members(form.Find("members") ?? ""));
        else
            players.Change(player, changed => Change(changed, form));
    }

    /// <summary>
    /// Empty text gives null, an event without an end. Other text is read as UTC whatever the
    /// server's time zone: 2026-01-31T20:00 becomes 20:00 at offset zero.
    /// </summary>
    private static DateTimeOffset? End(string text) => text == "" ? null
        : DateTime.TryParseExact(text, PageView.Minutes, CultureInfo.InvariantCulture, DateTimeStyles.None, out var end)
            ? new DateTimeOffset(end, TimeSpan.Zero)
        : throw new RequestRefusedException("The end must be written like 2026-01-31T20:00.");

    private static JsonObject Members(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return [];
        try
        {
            // Valid JSON of another kind, such as [1] or null, fails the cast and is refused. A
            // duplicate name raises a JsonException here instead of surfacing when the object is
            // used.
            return JsonNode.Parse(text, documentOptions: new JsonDocumentOptions { AllowDuplicateProperties = false }) as JsonObject
                ?? throw new RequestRefusedException("The members must be a JSON object.");
        }
        catch (JsonException broken)
        {
            // Converted because ControlPage doesn't catch JsonException.
            throw new RequestRefusedException($"The members can't be read: {broken.Message}");
        }
    }

    private Player Change(Player player, Form form)
    {
        player.Energy = Amount(form, "energy");
        player.Diamonds = Amount(form, "diamonds");
        if (!DateOnly.TryParseExact(form.Text("day"), "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day))
            throw new RequestRefusedException("The day must be written like 2026-01-31.");
        foreach (var book in library.BooksOf(player))
        {
            var reading = new Reading(player, book, library, clock);
            if (form.FindNumber($"energy-{book.Key}") is not null)
                reading.Save.Energy = Amount(form, $"energy-{book.Key}");
            // Set before the jump, since the field showed the score of the chapter at which the
            // save stood.
            if (form.FindNumber($"score-{book.Key}") is not null)
                reading.ChapterSave.Score = Amount(form, $"score-{book.Key}", least: -Most);
            if (form.FindNumber($"chapter-{book.Key}") is { } chapter)
                reading.JumpTo(chapter);
        }
        // Last, so that a new day fills up the energy just set.
        player.DaysAhead += day.DayNumber - Reading.Today(player, clock).DayNumber;
        // Limits the total distance, not one step: from 3600 days ahead, 50 more are accepted and
        // 51 refused.
        return Math.Abs(player.DaysAhead) <= MostDays ? player : throw new RequestRefusedException("That day is too far away.");
    }

    private static int Amount(Form form, string name, int least = 0) =>
        form.Number(name) is var amount && amount >= least && amount <= Most
            ? amount
            : throw new RequestRefusedException($"\"{name}\" must lie between {least.ToText()} and {Most.ToText()}.");
}
