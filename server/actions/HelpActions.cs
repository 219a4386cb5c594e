/*
 * Reads the table of questions once, at construction, groups its rows by language, and answers
 * each request from memory.
 */
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Serves the frequently asked questions with their answers.</summary>
internal sealed class HelpActions
{
    private const string List = "faq.tsv", Fallback = "en";

    private readonly ILookup<string, Question> _questions;

    public HelpActions(string folder, Action<string> onMistake)
    {
        var path = Path.Combine(folder, List);
        // A missing file counts as an empty table, so the app then gets an empty list.
        var rows = File.Exists(path) ? new Table(path).Rows : [];
        foreach (var row in rows.Where(static row => row.Mistake is not null))
            onMistake($"{List}:{row.Line}: {row.Mistake}");
        // Rows with a mistake were reported above and are left out. Languages match without regard
        // to case, so "FR" finds "fr".
        _questions = rows.Where(static row => row.Mistake is null)
            .ToLookup(static row => row["lg"], static row => new Question(row["question"], row["answer"], row["act"]), StringComparer.OrdinalIgnoreCase);
    }

    public JsonObject ShowQuestions(Form form)
    {
        // A language without questions falls back to "en". If that has none either, the lookup
        // gives an empty sequence and doesn't throw.
        var language = form.Find("lg") is { } asked && _questions.Contains(asked) ? asked : Fallback;
        return new()
        {
            ["faq"] = new JsonArray([.. _questions[language]
                .Select(static item => new JsonObject { ["q"] = item.Text, ["r"] = item.Answer, ["act"] = item.Action })]).ToText(),
        };
    }

    /// <param name="Action">What the app offers below the answer: "email", "banque" and the like, or "none".</param>
    private readonly record struct Question(string Text, string Answer, string Action);
}
