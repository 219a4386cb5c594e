using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Handles one action of the app, and returns the response.</summary>
internal delegate JsonObject GameAction(Form form);

/// <summary>Fields of a request. Text and Number throw a RequestRefusedException if a field is missing or malformed.</summary>
internal sealed class Form(IReadOnlyDictionary<string, string> fields)
{
    public string? Find(string name) => fields.GetValueOrDefault(name);

    /// <summary>The same form with another value in this field.</summary>
    public Form With(string name, string value) => new(new Dictionary<string, string>(fields) { [name] = value });

    public string Text(string name) =>
        Find(name) is { Length: > 0 } text ? text : throw new RequestRefusedException($"\"{name}\" is missing");

    public bool IsSet(string name) => Find(name) == "1";

    /// <summary>Null if the field is missing or empty.</summary>
    public int? FindNumber(string name) => Find(name) is not { Length: > 0 } text ? null
        : int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number
        : throw new RequestRefusedException($"\"{name}\" isn't a number");

    public int Number(string name) => FindNumber(name) ?? throw new RequestRefusedException($"\"{name}\" is missing");
}
