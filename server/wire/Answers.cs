using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>How values are written into an answer: numbers and nested JSON both as text, which every reader takes and signs alike.</summary>
internal static class Answers
{
    private static readonly JsonSerializerOptions _readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string ToText(this int number) => number.ToString(CultureInfo.InvariantCulture);

    public static string ToText(this JsonNode node) => node.ToJsonString(_readable);

    public static JsonObject Ok() => new() { ["ok"] = "1" };

    public static JsonObject Refused() => new() { ["ok"] = "0" };
}
