namespace Corvelle.Server;

/// <summary>Checks how the lines of a chapter lead to each other: nobody gets stuck, and no line is written in vain.</summary>
/// <param name="stop">Hears what would hold a reader up.</param>
/// <param name="tell">Hears the rest.</param>
internal sealed class ChapterWays(Chapter chapter, Action<StoryRow, string> stop, Action<StoryRow, string> tell)
{
    public void Check()
    {
        foreach (var row in chapter.Rows)
            CheckReferences(row);
        var ways = chapter.Rows.ToDictionary(static row => row, row => chapter.Follow(row, row.Next).Concat(chapter.Follow(row, row.SecretNext ?? "")).ToList());
        CheckEnds(ways);
        foreach (var row in ways.Keys.Skip(1).Except(ways.Values.SelectMany(static next => next)))
            tell(row, "no line leads here");
    }

    private void CheckReferences(StoryRow row)
    {
        var next = chapter.Follow(row, row.Next);
        if (!row.EndsChapter && !row.EndsStory && next.Count != row.Next.Split(',').Length)
            stop(row, $"next: \"{row.Next}\" leads nowhere");
        else if (next.Count > 2 || next.Any(answer => answer.IsAnswer != (next.Count == 2)))
            stop(row, "a choice is two lines of type choix");
        if (next is [{ TimeoutNext: { } timeout } first, var second] && timeout != first.Next && timeout != second.Next)
            stop(first, "the clock must lead where one of the two answers leads");
        if (row.SecretNext is { } secret && chapter.Follow(row, secret) is not [{ IsAnswer: false }])
            stop(row, $"the secret scene \"{secret}\" isn't there");
    }

    /// <summary>Of lines that lead round in a circle, the one that leads back is told.</summary>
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
            stop(row, $"next: \"{row.Next}\" leads back, and never to an end");
    }
}
