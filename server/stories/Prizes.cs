using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>What is given to who comes back each day or reads on. The app reads the same two files.</summary>
internal sealed class Prizes
{
    public Prizes(string folder, Action<string> onMistake)
    {
        Ladder = [.. Read(folder, "dailyloginbonus.json", onMistake, static item => ReadPrize(item["reward"]!))];
        Challenges = [.. Read(folder, "achievements_challenges.json", onMistake, ReadChallenge)];
    }

    /// <summary>A gift for each day. The last one repeats.</summary>
    public IReadOnlyList<Goods> Ladder { get; }

    public IReadOnlyList<Challenge> Challenges { get; }

    private static Challenge ReadChallenge(JsonNode item) => new(
        (int)item["id"]!, (string)item["type"]!,
        [.. item["levels"]!.AsArray().Select(static level => new ChallengeLevel((int)level!["goal"]!, ReadPrize(level["reward"]!)))]);

    private static Goods ReadPrize(JsonNode reward) =>
        Goods.Read(reward) is { Kind: GoodsKind.Energy or GoodsKind.Diamonds } prize ? prize : throw new FormatException("this can only be bought");

    /// <summary>Stories can do without such a file. What is broken in it is left out.</summary>
    private static IEnumerable<T> Read<T>(string folder, string name, Action<string> onMistake, Func<JsonNode, T> read)
    {
        var path = Path.Combine(folder, name);
        var items = new List<T>();
        if (!File.Exists(path))
            return items;
        try
        {
            foreach (var item in JsonNode.Parse(File.ReadAllText(path))!["items"]!.AsArray())
            {
                try
                {
                    items.Add(read(item!));
                }
                catch (Exception mistake) when (IsMistake(mistake))
                {
                    onMistake($"{name}: this is left out: {item?.ToJsonString()}");
                }
            }
        }
        catch (Exception mistake) when (IsMistake(mistake))
        {
            onMistake($"{name}: {mistake.Message}");
        }
        return items;
    }

    private static bool IsMistake(Exception fault) => fault is JsonException or InvalidOperationException or NullReferenceException or FormatException;
}

/// <param name="Type">What is counted.</param>
internal sealed record Challenge(int Id, string Type, IReadOnlyList<ChallengeLevel> Levels);

internal readonly record struct ChallengeLevel(int Goal, Goods Prize);
