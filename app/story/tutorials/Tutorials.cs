using Corvelle.Engine;

namespace Corvelle;

/// <summary>The cards that show a reader, once, how something works.</summary>
internal sealed class Tutorials
{
    private readonly OrderedDictionary<string, TutorialCategory> _tutorialsCategory = [];

    public static Tutorials Instance => Services.Get<Tutorials>();

    /// <summary>They were read, or there are none: nobody asks again.</summary>
    public bool IsLoaded { get; private set; }

    public void AsyncInit(Action? callback)
    {
        if (IsLoaded)
        {
            callback?.Invoke();
            return;
        }
        ConfigFilesService.Instance.GetConfigJSON("tutorials", document =>
        {
            foreach (var (name, cards) in document.GetValueOrDefaultForBuildVersion("categories").Members)
            {
                var category = new TutorialCategory(name);
                category.AddTutorials(cards.Items);
                _tutorialsCategory[name] = category;
            }
            IsLoaded = true;
            callback?.Invoke();
        });
    }

    /// <param name="key">A card's name in upper case.</param>
    public TutorialInfos? GetTutorial(string key) =>
        _tutorialsCategory.Values.Select(category => category.GetTutorial(key)).FirstOrDefault(card => card != null);

    public List<TutorialCategory> GetAllCategories()
    {
        if (!IsLoaded && _tutorialsCategory.Count == 0)
            Log.Error("Tutorials has not been Init. Launch AsyncInit(Callback) method first.");
        return [.. _tutorialsCategory.Values];
    }
}
