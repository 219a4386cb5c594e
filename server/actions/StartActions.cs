using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Actions whose responses are the same for all players.</summary>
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

    /// <summary>Does nothing: a server for a single machine has no use for a list of devices.</summary>
    public static JsonObject RegisterDevice(Form _) => new() { ["ok"] = 1 };
}
