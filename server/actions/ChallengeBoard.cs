using System.Globalization;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Computes a reader's progress in the challenges.</summary>
internal sealed class ChallengeBoard(Prizes prizes, Library library)
{
    /// <summary>By challenge id: the progress ("pg") and the number of levels already rewarded ("lvl").</summary>
    public JsonObject Of(Player player)
    {
        var board = new JsonObject();
        foreach (var challenge in prizes.Challenges)
        {
            board[challenge.Id.ToText()] =
                new JsonObject { ["pg"] = Count(player, challenge.Type), ["lvl"] = player.ChallengeLevels.GetValueOrDefault(challenge.Id) };
        }
        return board;
    }

    /// <summary>Runs an action, and adds the progress of all challenges to its response if the action has changed any.</summary>
    public JsonObject Follow(Player player, Func<JsonObject> answer)
    {
        var before = Of(player);
        var given = answer();
        var after = Of(player);
        if (!JsonNode.DeepEquals(before, after))
            given["chal"] = after.ToText();
        return given;
    }

    /// <summary>Returns the prize of the next level and marks this level as rewarded; null if its goal isn't reached.</summary>
    public Goods? Take(Player player, int id)
    {
        var paid = player.ChallengeLevels.GetValueOrDefault(id);
        if (prizes.Challenges.FirstOrDefault(challenge => challenge.Id == id) is not { } challenge
            || paid >= challenge.Levels.Count || Count(player, challenge.Type) < challenge.Levels[paid].Goal)
            return null;
        player.ChallengeLevels[id] = paid + 1;
        return challenge.Levels[paid].Prize;
    }

    private int Count(Player player, string type) => type switch
    {
        "reading" => ChaptersRead(player),
        "first" => Math.Min(1, ChaptersRead(player)),
        "secret" => player.Pictures.Count,
        "bonus" => Read(player).Count(static read => read.Book is { IsSideStory: true }),
        "gift" => player.GiftsTaken,
        "universe" => Read(player).Select(static read => read.Book?.Universe).OfType<string>().Distinct().Count(),
        _ => 0,
    };

    private int ChaptersRead(Player player) => Read(player).Where(static read => read.Book is not { IsSideStory: true }).Sum(static read => read.Chapters);

    /// <summary>Books with finished chapters, and the number of those. The book is null if it has been removed from the library.</summary>
    private IEnumerable<(Book? Book, int Chapters)> Read(Player player) =>
        from save in player.Books
        let chapters = save.Value.Chapters.Values.Count(static chapter => chapter.IsDone)
        where chapters > 0 && int.TryParse(save.Key, NumberStyles.None, CultureInfo.InvariantCulture, out _)
        select (library.Find(int.Parse(save.Key, CultureInfo.InvariantCulture)), chapters);
}
