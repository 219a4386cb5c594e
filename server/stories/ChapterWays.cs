namespace Corvelle.Server;

/// <summary>Checks the links between the lines of a chapter: the reader must never get stuck, and every line must be reachable.</summary>
/// <param name="stop">Receives mistakes that would block the reader.</param>
/// <param name="tell">Receives all other mistakes.</param>
internal sealed class ChapterWays(Chapter chapter, Action<StoryRow, string> stop, Action<StoryRow, string> tell)
{
    public void Check()
    {
        foreach (var row in chapter.Rows)
            CheckReferences(row);
        var ways = chapter.Rows.ToDictionary(static row => row,
            row => chapter.Follow(row, row.Next).Concat(chapter.Follow(row, row.SecretNext ?? "")).ToList());
        CheckEnds(ways);
        foreach (var row in ways.Keys.Skip(1).Except(ways.Values.SelectMany(static next => next)))
            tell(row, "no other line leads to this one, so readers never see it");
    }

    private void CheckReferences(StoryRow row)
    {
        var next = chapter.Follow(row, row.Next);
        if (!row.EndsChapter && !row.EndsStory && next.Count != row.Next.Split(',').Length)
            stop(row, $"next: \"{row.Next}\" leads to a line that doesn't exist");
        else if (next.Count > 2 || next.Any(answer => answer.IsAnswer != (next.Count == 2)))
            stop(row, $"next: \"{row.Next}\" must lead to two answers, which have the type \"choix\", or to one line without this type");
        if (next is [{ TimeoutNext: { } timeout } first, var second] && timeout != first.Next && timeout != second.Next)
            stop(first, "type: the last number of \"timer\" must also be the \"next\" of one of the two answers");
        if (row.SecretNext is { } secret && chapter.Follow(row, secret) is not [{ IsAnswer: false }])
            stop(row, $"type: a secret scene can't begin at phrase \"{secret}\", which doesn't exist or is an answer");
    }

    /// <summary>Reports loops that never lead to an end, at the line that leads back.</summary>
    private void CheckEnds(Dictionary<StoryRow, List<StoryRow>> ways)
    {
        var ending = ways.Keys.Where(row => ways[row].Count == 0).ToHashSet();
        int known;
        do
        {
            known = ending.Count;
            ending.UnionWith(ways.Keys.Reverse().Where(row => ways[row].Exists(ending.Contains)));
        }
        while (ending.Count > known);
        foreach (var row in ways.Keys.Except(ending).Where(row => ways[row].Exists(next => !next.Place.IsAfter(row.Place))))
            stop(row, $"next: \"{row.Next}\" leads back, and from there the reader never gets to an end");
    }
}
