/*
 * Loads the "tutorials" configuration and keeps its cards in categories. AsyncInit reports when
 * Load has finished, and until then lookups find nothing. GetTutorial asks the categories in their
 * order, so the first one wins if two hold a card of the same name.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The cards that explain, once for each installation, how something works.</summary>
internal sealed class Tutorials
{
    private readonly Loaded<OrderedDictionary<string, TutorialCategory>> _tutorialsCategory = new(Load);

    public static Tutorials Instance => Services.Get<Tutorials>();

    /// <summary>Also true if there are no cards.</summary>
    public bool IsLoaded => _tutorialsCategory.Value != null;

    public void AsyncInit(Action? callback) => _tutorialsCategory.Tell(_ => callback?.Invoke());

    /// <param name="key">The card's name in upper case.</param>
    public TutorialInfos? GetTutorial(string key) =>
        _tutorialsCategory.Value?.Values.Select(category => category.GetTutorial(key)).FirstOrDefault(card => card != null);

    public List<TutorialCategory> GetAllCategories()
    {
        if (!IsLoaded)
            Log.Error("Tutorials has not been Init. Launch AsyncInit(Callback) method first.");
        // A new list for each call, but with the shared category objects in it. Before loading it
        // is empty, not null.
        return _tutorialsCategory.Value is { } categories ? [.. categories.Values] : [];
    }

    private static async Coroutine<OrderedDictionary<string, TutorialCategory>?> Load()
    {
        var document = await ConfigFilesService.Instance.GetConfigJSON("tutorials");
        var categories = new OrderedDictionary<string, TutorialCategory>();
        foreach (var (name, cards) in document.GetValueOrDefaultForBuildVersion("categories").Members)
        {
            var category = new TutorialCategory(name);
            category.AddTutorials(cards.Items);
            // A repeated category name replaces the whole earlier category; their cards aren't
            // merged.
            categories[name] = category;
        }
        return categories;
    }
}
