using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>What readers ask, with its answers.</summary>
internal sealed class HelpActions
{
    private const string Table = "faq.tsv", Fallback = "en";

    private readonly ILookup<string, Question> _questions;

    public HelpActions(string folder, Action<string> onMistake)
    {
        var path = Path.Combine(folder, Table);
        _questions = (File.Exists(path) ? File.ReadLines(path).Skip(1) : [])
            .SelectMany(line => Read(line, onMistake))
            .ToLookup(static item => item.Language, static item => item.Question, StringComparer.OrdinalIgnoreCase);
    }

    public JsonObject ShowQuestions(Form form)
    {
        var language = form.Find("lg") is { } asked && _questions.Contains(asked) ? asked : Fallback;
        return new()
        {
            ["faq"] = new JsonArray([.. _questions[language].Select(static item => new JsonObject { ["q"] = item.Text, ["r"] = item.Answer, ["act"] = item.Action })]).ToText(),
        };
    }

    private static IEnumerable<(string Language, Question Question)> Read(string line, Action<string> onMistake)
    {
        if (line.Split('\t') is [var language, var action, var text, var answer])
            return [(language, new(text, answer, action))];
        onMistake($"{Table}: this is left out: {line}");
        return [];
    }

    /// <param name="Action">What the app offers below the answer: "email", "banque" and the like, or "none".</param>
    private readonly record struct Question(string Text, string Answer, string Action);
}
