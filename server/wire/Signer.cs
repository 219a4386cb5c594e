using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Signs forms and responses with a digest, which proves that the sender knows the shared key.</summary>
internal sealed class Signer(string key)
{
    public const string Member = "chk";

    /// <summary>Signs a form: its fields ordered by name, with their values unchanged.</summary>
    public string Sign(IEnumerable<KeyValuePair<string, string>> form) =>
        Digest(form.OrderBy(field => field.Key, StringComparer.Ordinal));

    /// <summary>Signs a response: its top-level members in the order in which they are sent. The content of nested objects and arrays isn't signed.</summary>
    public string Sign(JsonObject answer) =>
        Digest(answer.Select(member => KeyValuePair.Create(member.Key, TextOf(member.Value))));

    /// <summary>Access token that proves a sign-in to this account. The app's simulated social network computes the same one.</summary>
    public string ProofOf(string account) => Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(account)));

    private string Digest(IEnumerable<KeyValuePair<string, string>> pairs)
    {
        var text = new StringBuilder();
        foreach (var (name, value) in pairs)
        {
            if (name is not (Member or "checksum"))
                text.Append(name).Append('=').Append(value).Append('&');
        }
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text.Append(key).ToString())));
    }

    private static string TextOf(JsonNode? value) => value?.GetValueKind() switch
    {
        null => "null",
        JsonValueKind.String => value.GetValue<string>(),
        JsonValueKind.True => "True",
        JsonValueKind.False => "False",
        // The app reads every number as a double and writes 15 digits of it.
        JsonValueKind.Number => double.Parse(value.ToJsonString(), CultureInfo.InvariantCulture).ToString("G15", CultureInfo.InvariantCulture),
        _ => "",
    };
}
