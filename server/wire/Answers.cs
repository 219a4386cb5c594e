using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Formats values for responses. Numbers and nested JSON are sent as strings, because only strings are signed exactly as they are sent.</summary>
internal static class Answers
{
    private static readonly JsonSerializerOptions _readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string ToText(this int number) => number.ToString(CultureInfo.InvariantCulture);

    public static string ToText(this JsonNode node) => node.ToJsonString(_readable);

    public static JsonObject Ok() => new() { ["ok"] = "1" };

    public static JsonObject Refused() => new() { ["ok"] = "0" };
}
