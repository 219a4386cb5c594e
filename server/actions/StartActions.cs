using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>What the app asks before it knows who reads.</summary>
internal sealed class StartActions(ProgressReport report, ContentNetwork content, TimeProvider clock)
{
    public JsonObject Config(Form _)
    {
        var answer = new JsonObject { ["lang"] = "en,fr,es,it,de,pt,pl,ru", ["incentivePopupId"] = "1" };
        if (content.Version is { } version)
            answer["cdnHash"] = version;
        return answer;
    }

    public JsonObject Time(Form _) =>
        new() { ["time"] = clock.GetUtcNow().ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture) };

    public JsonObject Graph(Form _) => new() { ["books"] = report.Books().ToText() };

    /// <summary>On one machine there is one device, and nothing to remember about it.</summary>
    public static JsonObject RegisterDevice(Form _) => new() { ["ok"] = 1 };
}
