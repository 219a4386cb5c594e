using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvelle.Engine;

public enum JsonKind { None, Null, Text, Number, Flag, List, Object }

/// <summary>
/// A JSON value for tolerant reading. Missing values are <see cref="None"/>, never null, so lookups can be chained; a
/// scalar can be read as any type to which its text can be converted. Members keep the order of the document.
/// </summary>
/// <example><c>int lives = answer["player"]["lives"].Int ?? 3;</c></example>
public sealed class Json
{
    public static readonly Json None = new(JsonKind.None, null);
    public static readonly Json Null = new(JsonKind.Null, null);

    private static readonly JsonReaderOptions _tolerant = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
    private static readonly JsonWriterOptions _compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly OrderedDictionary<string, Json>? _members;
    private readonly List<Json>? _items;

    /// <summary>An object, to be filled: <c>new Json { ["id"] = 5, ["names"] = Json.List("a", "b") }</c>.</summary>
    public Json()
    {
        Kind = JsonKind.Object;
        _members = [];
    }

    private Json(JsonKind kind, string? text)
    {
        Kind = kind;
        Text = text;
    }

    private Json(List<Json> items)
    {
        Kind = JsonKind.List;
        _items = items;
    }

    public JsonKind Kind { get; }

    /// <summary>False for missing values and for JSON null.</summary>
    public bool HasValue => Kind is not (JsonKind.None or JsonKind.Null);

    /// <summary>The text of a scalar: a number as it was sent, "True" or "False". Null for JSON null, lists, objects and missing values.</summary>
    public string? Text { get; }

    /// <summary>A whole number without fraction or exponent, sent as a number or as text.</summary>
    public int? Int => int.TryParse(Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : null;

    public long? Long => long.TryParse(Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : null;

    public double? Number =>
        double.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) && double.IsFinite(value) ? value : null;

    /// <summary>True or false, sent as such or as text in any letter case; null for everything else, also for 1 and 0.</summary>
    public bool? Flag => bool.TryParse(Text, out bool value) ? value : null;

    public int Count => Items.Count;

    /// <summary>The items of a list or the values of an object, in order.</summary>
    public IReadOnlyList<Json> Items => _items ?? (IReadOnlyList<Json>?)_members?.Values ?? [];

    public IReadOnlyCollection<KeyValuePair<string, Json>> Members => _members ?? (IReadOnlyCollection<KeyValuePair<string, Json>>)[];

    public Json this[int index] => index >= 0 && index < Count ? Items[index] : None;

    /// <summary>A member. A new one joins at the end, a known one keeps its place, and setting <see cref="None"/> removes it.</summary>
    public Json this[string name]
    {
        get => _members != null && _members.TryGetValue(name, out var value) ? value : None;
        set
        {
            var members = _members ?? throw new InvalidOperationException($"{Kind} has no members.");
            if (value.Kind == JsonKind.None)
                members.Remove(name);
            else
                members[name] = value;
        }
    }

    public static implicit operator Json(string? text) => text == null ? Null : new(JsonKind.Text, text);

    public static implicit operator Json(int number) => (long)number;

    public static implicit operator Json(long number) => new(JsonKind.Number, number.ToString(CultureInfo.InvariantCulture));

    public static implicit operator Json(double number) => double.IsFinite(number)
        ? new(JsonKind.Number, number.ToString(CultureInfo.InvariantCulture))
        : throw new ArgumentOutOfRangeException(nameof(number), number, "JSON has no such number.");

    public static implicit operator Json(decimal number) => new(JsonKind.Number, number.ToString(CultureInfo.InvariantCulture));

    public static implicit operator Json(bool flag) => new(JsonKind.Flag, flag.ToString());

    public static Json List(params ReadOnlySpan<Json> items) => new([.. items]);

    /// <summary>Parses a document. Returns <see cref="None"/> for an empty text, and for an invalid one, which is logged with its source.</summary>
    public static Json Parse(string? text, string source)
    {
        if (string.IsNullOrWhiteSpace(text))
            return None;
        try
        {
            var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text.TrimStart('\uFEFF')), _tolerant);
            reader.Read();
            var json = Read(ref reader);
            reader.Read();  // throws when more follows
            return json;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)  // the second: incomplete surrogate pair
        {
            PlatformLog.Error(nameof(Json), $"{source} is no JSON: {exception.Message}");
            return None;
        }
    }

    public void Add(Json item) => (_items ?? throw new InvalidOperationException($"{Kind} has no items.")).Add(item);

    /// <summary>A deep copy.</summary>
    public Json Clone()
    {
        if (_items != null)
            return new(_items.ConvertAll(item => item.Clone()));
        if (_members == null)
            return this;
        var copy = new Json();
        foreach (var (name, value) in _members)
            copy[name] = value.Clone();
        return copy;
    }

    /// <summary>The value as compact JSON; a text has its quotes.</summary>
    public override string ToString()
    {
        if (Kind == JsonKind.None)
            return "";
        var buffer = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(buffer, _compact))
            Write(writer);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    private static Json Read(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var members = new Json();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = reader.GetString()!;
                    reader.Read();
                    members[name] = Read(ref reader);
                }
                return members;
            case JsonTokenType.StartArray:
                var items = new List<Json>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    items.Add(Read(ref reader));
                return new(items);
            case JsonTokenType.Number:
                return new(JsonKind.Number, Encoding.ASCII.GetString(reader.ValueSpan));
            case JsonTokenType.True or JsonTokenType.False:
                return reader.GetBoolean();
            default:
                return reader.GetString();
        }
    }

    private void Write(Utf8JsonWriter writer)
    {
        switch (Kind)
        {
            case JsonKind.Object:
                writer.WriteStartObject();
                foreach (var (name, value) in Members)
                {
                    writer.WritePropertyName(name);
                    value.Write(writer);
                }
                writer.WriteEndObject();
                break;
            case JsonKind.List:
                writer.WriteStartArray();
                foreach (var item in Items)
                    item.Write(writer);
                writer.WriteEndArray();
                break;
            case JsonKind.Text:
                writer.WriteStringValue(Text);
                break;
            case JsonKind.Flag:
                writer.WriteBooleanValue(Flag == true);
                break;
            case JsonKind.Null:
                writer.WriteNullValue();
                break;
            default:
                writer.WriteRawValue(Text!, skipInputValidation: true);
                break;
        }
    }
}
