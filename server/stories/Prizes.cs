using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Prizes of the daily gifts and the challenges. The app reads the same two files.</summary>
internal sealed class Prizes
{
    public Prizes(string folder, Action<string> onMistake)
    {
        Ladder = [.. Read(folder, "dailyloginbonus.json", onMistake, static item => ReadPrize(item.Need("reward")))];
        Challenges = [.. Read(folder, "achievements_challenges.json", onMistake, ReadChallenge)];
    }

    /// <summary>A gift for each day. The last one repeats.</summary>
    public IReadOnlyList<Goods> Ladder { get; }

    public IReadOnlyList<Challenge> Challenges { get; }

    private static Challenge ReadChallenge(JsonNode? item) => new(
        (int)item.Need("id"), (string)item.Need("type")!,
        [.. item.Need("levels").AsArray().Select(static level => new ChallengeLevel((int)level.Need("goal"), ReadPrize(level.Need("reward"))))]);

    private static Goods ReadPrize(JsonNode reward) =>
        Goods.Read(reward) is { Kind: GoodsKind.Energy or GoodsKind.Diamonds } prize
            ? prize
            : throw new FormatException("the reward must be energy (nrg) or diamonds (diam)");

    /// <summary>Reads one of the files, which may be missing. Broken items are reported and left out.</summary>
    private static IEnumerable<T> Read<T>(string folder, string name, Action<string> onMistake, Func<JsonNode?, T> read)
    {
        var path = Path.Combine(folder, name);
        var items = new List<T>();
        if (!File.Exists(path))
            return items;
        try
        {
            foreach (var item in JsonNode.Parse(File.ReadAllText(path)).Need("items").AsArray())
            {
                try
                {
                    items.Add(read(item));
                }
                catch (Exception mistake) when (IsMistake(mistake))
                {
                    onMistake($"{name}: {item?.ToJsonString()} is left out, because {mistake.Message}");
                }
            }
        }
        catch (Exception mistake) when (IsMistake(mistake))
        {
            onMistake($"{name}: the file can't be read: {mistake.Message}");
        }
        return items;
    }

    private static bool IsMistake(Exception fault) => fault is JsonException or InvalidOperationException or FormatException or ArgumentException;
}

/// <param name="Type">What the challenge counts, such as "reading".</param>
internal sealed record Challenge(int Id, string Type, IReadOnlyList<ChallengeLevel> Levels);

internal readonly record struct ChallengeLevel(int Goal, Goods Prize);
