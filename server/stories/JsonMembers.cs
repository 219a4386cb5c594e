using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

internal static class JsonMembers
{
    /// <summary>Returns a member, or throws a FormatException that names it if it is missing. For files that are written by hand.</summary>
    public static JsonNode Need([NotNull] this JsonNode? node, string name) => node?[name] ?? throw new FormatException($"\"{name}\" is missing");
}
