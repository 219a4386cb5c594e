using System.Text.Json.Nodes;

namespace Corvelle.Server;

internal enum GoodsKind
{
    /// <summary>For all books.</summary>
    Energy,
    Diamonds,
    MiniSeries,
    SideStory,

    /// <summary>All bonus stories of a game, except those of events.</summary>
    SideStories,
    SecretScene,

    /// <summary>A broken series of daily gifts goes on.</summary>
    GiftSeries,
}

/// <summary>Something that a reader wins or buys. In JSON it is an object whose first member says what: <c>{"diam":5}</c>.</summary>
/// <param name="Number">An amount, or a book; 0 for the book that the purchase names.</param>
internal readonly record struct Goods(GoodsKind Kind, int Number)
{
    private static readonly Dictionary<GoodsKind, string> _names = new()
    {
        [GoodsKind.Energy] = "nrg",
        [GoodsKind.Diamonds] = "diam",
        [GoodsKind.MiniSeries] = "mini",
        [GoodsKind.SideStory] = "side",
        [GoodsKind.SideStories] = "side_pack",
        [GoodsKind.SecretScene] = "secret",
        [GoodsKind.GiftSeries] = "daily_login_bonus",
    };

    public static Goods Read(JsonNode? json)
    {
        var (name, value) = (json as JsonObject)?.FirstOrDefault() ?? default;
        var (kind, known) = _names.FirstOrDefault(entry => entry.Value == name);
        var number = (int?)value ?? 0;
        return known is null || kind is GoodsKind.Energy or GoodsKind.Diamonds && number <= 0
            ? throw new FormatException($"this isn't a known reward with an amount: {json?.ToJsonString()}")
            : new(kind, number);
    }

    public static int? ReadPrice(JsonNode item, GoodsKind currency) => (int?)item[_names[currency]];

    /// <summary>Adds the reader's energy and diamonds to a response.</summary>
    public static JsonObject AddBalances(Player player, JsonObject answer)
    {
        answer[_names[GoodsKind.Energy]] = player.Energy.ToText();
        answer[_names[GoodsKind.Diamonds]] = player.Diamonds.ToText();
        return answer;
    }

    public JsonObject ToJson() => new() { [_names[Kind]] = Number };

    /// <summary>Gives energy or diamonds.</summary>
    public void PayTo(Player player)
    {
        if (Kind == GoodsKind.Energy)
            player.Energy += Number;
        else
            player.Diamonds += Number;
    }
}
