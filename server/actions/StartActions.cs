using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>What the app asks before it knows who reads.</summary>
internal sealed class StartActions(ProgressReport report, ContentNetwork content, TimeProvider clock)
{
    public JsonObject Config(Form _)
    {
        var answer = new JsonObject { ["lang"] = "en,fr,es,it,de,pt,pl,ru" };
        if (content.Version is { } version)
            answer["cdnHash"] = version;
        return answer;
    }

    public JsonObject Time(Form _) =>
        new() { ["time"] = clock.GetUtcNow().ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture) };

    public JsonObject Graph(Form _) => new() { ["books"] = report.Books().ToText() };
}
