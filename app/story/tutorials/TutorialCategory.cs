/*
 * Holds one category's cards in the order in which they were added, under their upper-case names;
 * a second card with the same name takes the place of the first.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A group of tutorial cards.</summary>
internal sealed class TutorialCategory(string machineName)
{
    private readonly OrderedDictionary<string, TutorialInfos> _tutoInfos = [];

    public string MachineName => machineName;

    public void AddTutorials(IEnumerable<Json> nodes)
    {
        foreach (var card in nodes.Select(static node => new TutorialInfos(node)))
            _tutoInfos[card.MachineName] = card;
    }

    /// <summary>
    /// Compares the key as it stands, so "intro" doesn't find the card INTRO.
    /// </summary>
    public TutorialInfos? GetTutorial(string key) => _tutoInfos.GetValueOrDefault(key);

    public List<TutorialInfos> GetAllTutorials()
    {
        if (_tutoInfos.Count == 0)
            Log.Warning("There is no tutorial in this category", machineName);
        return [.. _tutoInfos.Values];
    }
}
