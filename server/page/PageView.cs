/*
 * Builds the control page's HTML in a StringBuilder, from the current data of the stores and the
 * request log. Show writes the head and any fault, then either the overview of players, accounts,
 * events, waiting answers and requests, or the form for one player. Forms post to AddressOf, which
 * repeats the key that ControlPage demands. PageForms reads the fields back by name, so names,
 * date formats and option values have to be changed in both classes together.
 */
using System.Globalization;
using System.Net;
using System.Text;

namespace Corvelle.Server;

/// <summary>Writes the control page.</summary>
internal sealed class PageView(
    string key, PlayerStore players, Library library, EventCalendar events,
    TimeProvider clock, IEnumerable<string> actions, NextAnswers nextAnswers, RequestLog log)
{
    /// <summary>Date format of input fields of type "datetime-local".</summary>
    public const string Minutes = "yyyy-MM-ddTHH:mm";

    private const int PlayersShown = 12;

    /// <summary>
    /// Written into the page itself, because the content policy sent by ControlPage allows inline
    /// styles but no style sheet files and no scripts.
    /// </summary>
    private const string Style = """
        :root { color-scheme: dark; accent-color: #FFC46B }
        body { background: #0A1322; color: #F7EEDD; font: 16px/1.5 Roboto, system-ui, sans-serif; margin: 40px auto; max-width: 960px; padding: 0 24px }
        h1 { font-size: 28px } h2 { font-size: 20px; margin: 40px 0 8px } h1, h2 { font-weight: 700 }
        a { color: #FFC46B } p, small, th, summary { color: #B8C2D3 }
        section { background: #142036; border-radius: 12px; padding: 16px 24px }
        table { border-collapse: collapse; width: 100% } th { font-weight: 500; text-align: left } th, td { padding: 4px 16px 4px 0; vertical-align: baseline }
        input, select, textarea, button { background: #0A1322; border: 1px solid #2B3D5E; border-radius: 8px; color: inherit; font: inherit; padding: 6px 10px }
        textarea { box-sizing: border-box; width: 100% } input[type=number] { width: 7em }
        button { background: #FFC46B; border: 0; color: #1B1204; cursor: pointer; font-weight: 700; margin-top: 16px; padding: 8px 24px }
        label { display: inline-block; margin: 0 24px 8px 0 } code, pre { font: 14px/1.5 ui-monospace, monospace } pre { margin: 8px 0; overflow-wrap: anywhere; white-space: pre-wrap }
        .fault { color: #FF7A59 } .time { text-align: right; white-space: nowrap }
        """;

    private readonly SaveLink _links = new(library, clock);

    /// <summary>Fields whose values are hidden, because they prove a sign-in.</summary>
    private static readonly string[] _secrets = ["appleid_token", "fbid_token"];

    /// <param name="player">Empty for all.</param>
    public string AddressOf(string player) => $"/?key={key}{(player == "" ? "" : $"&player={WebUtility.UrlEncode(player)}")}";

    /// <summary>
    /// After a refused form the fault is shown above the stored values; what was typed into the
    /// form is not repeated. A successful form leads to a redirect and a fresh call without a
    /// fault.
    /// </summary>
    public string Show(string player, string? fault)
    {
        var page = new StringBuilder($"""
            <!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
            <title>Corvelle game server</title><style>{Style}</style>
            <h1>Corvelle game server</h1>
            """);
        if (fault is not null)
            page.Append($"""<p class="fault" role="alert">{Safe(fault)}</p>""");
        // ControlPage passes an empty id when the address names no player.
        if (player == "")
            AddOverview(page);
        else
            AddPlayer(page, player);
        return page.ToString();
    }

    private void AddOverview(StringBuilder page)
    {
        page.Append("<h2>Players</h2><section>");
        var latest = players.Latest(PlayersShown);
        if (latest.Count == 0)
            page.Append("<p>Nobody has read here yet. Start the app, and the reader appears.</p>");
        // The link carries the whole id, only its label is shortened. Math.Min keeps the slice
        // within ids of fewer than 8 characters, which would otherwise throw.
        foreach (var id in latest)
            page.Append($"""<a href="{AddressOf(id)}"><code>{Safe(id[..Math.Min(8, id.Length)])}…</code></a> &ensp;""");

        page.Append("</section><h2>Accounts</h2><section>");
        // Cuts the account prefix off the owner's name, so an owner must be at least as long as
        // that prefix.
        foreach (var (owner, id) in players.Owners(OwnerActions.Account))
            page.Append($"""<p>{Safe(owner[OwnerActions.Account.Length..])}: <a href="{AddressOf(id)}"><code>{Safe(id[..Math.Min(8, id.Length)])}…</code></a></p>""");

        page.Append("</section><h2>Events</h2><section>");
        foreach (var name in events.Events)
        {
            // One form per event, so that saving changes only this one. The hidden field makes
            // PageForms take the event branch, and Minutes is also the format with which it parses
            // the end.
            page.Append($"""
                <form method="post" action="{AddressOf("")}"><input type="hidden" name="event" value="{Safe(name)}">
                <label>{Safe(name)} ends (UTC) <input type="datetime-local" name="end" value="{events.EndOf(name).ToString(Minutes, CultureInfo.InvariantCulture)}"></label>
                <button>Save</button></form>
                """);
        }
        // With two dollar signs only double braces insert a value, so the single braces of the
        // JSON example stay literal. This form has no "event" field, which is how PageForms tells
        // it from the ones above.
        page.Append($$"""
            <small>The app learns it at its next start. Without a time an event never ends: it always has two weeks left.</small></section><h2>Add to the next answer</h2><section><form method="post" action="{{AddressOf("")}}">
            <label>Action <select name="action">{{string.Concat(actions.Select(action => $"<option>{action}</option>"))}}</select></label>
            <textarea name="members" rows="3" aria-label="Members" placeholder='{"actu_id":"7","actu_text":"A new chapter is out."}'></textarea>
            <small>A JSON object; empty takes back what waits. News: actu_id and actu_text on connect. Update question: version_status
            UPDATE_READY or UPDATE_FORCE. Maintenance: maintenanceStart and maintenanceEnd on config. The single-story app's invitation to the other one:
            incentivePopupId on config; 0 for none. Cache clear: clearcache.</small><br>
            <button>Add</button></form>
            """);
        foreach (var (action, members) in nextAnswers.Waiting)
            page.Append($"<pre>Waits for {Safe(action)}: {Safe(members)}</pre>");

        page.Append("</section><h2>Last requests</h2><section>");
        if (log.Lines.Count == 0)
            page.Append("<p>Nothing was asked yet.</p>");
        page.Append("<table>");
        foreach (var line in log.Lines)
        {
            // Values are masked by field name before the text is joined. Another field that proves
            // a sign-in has to be added to _secrets, or its value appears here.
            var fields = string.Join('\n', line.Fields.Select(field => $"{field.Key} = {(_secrets.Contains(field.Key) ? "***" : field.Value)}"));
            // The invariant culture keeps the decimal point: 12.34 ms is written as 12.3 on a
            // server with any regional settings.
            page.Append(CultureInfo.InvariantCulture, $"""
                <tr><td><details><summary>{Safe(line.Action)}</summary><pre>{Safe(fields)}</pre><pre>{Safe(line.Answer)}</pre></details>
                <td>{(line.Fault is null ? "chk ok" : $"<span class=fault>{Safe(line.Fault)}</span>")}<td class="time">{line.Took.TotalMilliseconds:0.0} ms
                """);
        }
        page.Append("</table></section>");
    }

    private void AddPlayer(StringBuilder page, string id)
    {
        page.Append($"""<p><a href="{AddressOf("")}">All players</a></p>""");
        // ControlPage catches refusals only while carrying out a form, so a refusal for the
        // requested id is caught here and becomes a message below the link back.
        try
        {
            players.Read(id, player => AddPlayer(page, player));
        }
        catch (RequestRefusedException unknown)
        {
            page.Append($"""<p class="fault">{Safe(unknown.Message)}</p>""");
        }
    }

    /// <summary>
    /// Runs inside players.Read, which takes a function with a result. The builder is returned only
    /// to give it one; the caller ignores it.
    /// </summary>
    private StringBuilder AddPlayer(StringBuilder page, Player player)
    {
        // The day is that of the player's own calendar, DaysAhead included. PageForms adds the
        // difference between the submitted day and this one, so sending it back unchanged on the
        // same day adds 0.
        page.Append($"""
            <h2>Player <code>{Safe(player.Id)}</code></h2><section><form method="post" action="{AddressOf(player.Id)}">
            <label>Energy for all books <input type="number" name="energy" min="0" value="{player.Energy.ToText()}"></label>
            <label>Diamonds <input type="number" name="diamonds" min="0" value="{player.Diamonds.ToText()}"></label>
            <label>Day <input type="date" name="day" value="{Reading.Today(player, clock).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)}"></label>
            <table><tr><th>Book<th>Stands at<th>Own energy<th>Score<th>Put at
            """);
        // A book without released chapters gets no row and thus no fields. PageForms leaves a
        // book's values alone when it finds no number for them.
        foreach (var book in library.BooksOf(player).Where(book => book.ReleasedCount > 0))
        {
            var save = new Reading(player, book, library, clock).Save;
            // The book's key in the field names ties the inputs to their book. The first option
            // has an empty value, which means no jump.
            page.Append($"""
                <tr><td>{Safe(book.Title)}<td>{Position(save)}
                <td><input type="number" name="energy-{book.Key}" min="0" value="{save.Energy.ToText()}" aria-label="Energy of {Safe(book.Title)}">
                <td>{Score(book, save)}
                <td><select name="chapter-{book.Key}" aria-label="Put {Safe(book.Title)} at"><option value="">as it is
                """);
            for (var chapter = 1; chapter <= book.ReleasedCount; chapter++)
                page.Append($"""<option value="{chapter.ToText()}">chapter {chapter.ToText()}""");
            // One past the last released chapter stands for a finished book: with 5 released, the
            // options run from 1 to 5 and this one sends 6.
            page.Append($"""<option value="{(book.ReleasedCount + 1).ToText()}">all read</select>""");
        }
        page.Append("</table><button>Save</button></form></section>");
        // Encoding matters inside the attribute too: the address joins its parts with "&", which
        // becomes "&amp;" and is turned back by the browser.
        foreach (var (title, address) in _links.Of(player))
            page.Append($"""<p>{Safe(title)}: <a href="{Safe(address)}">take this save into the library</a></p>""");
        return page;
    }

    /// <summary>Input for the score of the current chapter, which opens secret scenes.</summary>
    private static string Score(Book book, BookSave save) => save.Chapters.GetValueOrDefault(save.Chapter) is not { } chapter ? ""
        : $"""<input type="number" name="score-{book.Key}" value="{chapter.Score.ToText()}" aria-label="Score in {Safe(book.Title)}">""";

    /// <summary>
    /// Compares with Done exactly instead of using IsDone: a chapter being read again has progress
    /// 101 and a position worth showing. At scene 4, phrase 12 of chapter 3 it gives "chapter 3,
    /// 4.12", with progress 100 "chapter 3, read".
    /// </summary>
    private static string Position(BookSave save) => save.Chapters.GetValueOrDefault(save.Chapter) is not { } chapter ? "not begun"
        : chapter.Progress == ChapterSave.Done ? $"chapter {save.Chapter.ToText()}, read"
        : $"chapter {save.Chapter.ToText()}, {chapter.Scene.ToText()}.{chapter.Phrase.ToText()}";

    /// <summary>
    /// Encodes the quotes as well as the angle brackets and "&amp;", so the result fits both
    /// between tags and in a quoted attribute. Encode once only, or the reader sees the entities.
    /// </summary>
    private static string Safe(string text) => WebUtility.HtmlEncode(text);
}
