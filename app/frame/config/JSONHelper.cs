/*
 * Reads a required text field from a JSON node, and reports a missing, mistyped or blank one
 * through a reason.
 */
using Corvelle.Engine;

namespace Corvelle;

internal static class JSONHelper
{
    /// <returns>The field's text, or the empty text and a reason.</returns>
    public static string GetMandatoryStringParam(Json node, string fieldName, out string errorReason)
    {
        var field = node[fieldName];
        // Whitespace alone counts as empty, but accepted text isn't trimmed: " a " stays " a ".
        errorReason = field.Kind switch
        {
            JsonKind.None => "Missing field",
            not JsonKind.Text => "Wrong type, expected string",
            _ => string.IsNullOrWhiteSpace(field.Text) ? "Empty value" : "",
        };
        return errorReason == "" ? field.Text! : "";
    }
}
