namespace Corvelle;

internal enum MissingAssetType { CHARACTER, BACKGROUND, FOREGROUND, SOUND, TEXTURE, SECRET_SCENE, SPEAKING_CHARACTER }

/// <summary>A picture, figure or sound that a story uses but that doesn't exist, and the line at which it was needed.</summary>
internal struct MissingAsset
{
    public readonly int chapter;
    public readonly int scene;
    public readonly int phrase;
    public int missingCount = 1;
    public readonly string assetName;
    public readonly MissingAssetType type;

    /// <summary>Existing assets with a similar name.</summary>
    public List<string> suggestions = [];

    public MissingAsset(string assetName, int chapter, int scene, int phrase, MissingAssetType type)
    {
        (this.assetName, this.chapter, this.scene, this.phrase, this.type) = (assetName, chapter, scene, phrase, type);
        // A speaker without a figure isn't an error: it may be a radio, or somebody behind a door.
        Log.Add(type == MissingAssetType.SPEAKING_CHARACTER ? LogLevel.DEBUG : LogLevel.ERROR, "MissingAsset : Creating Missing Asset", ToString());
    }

    public readonly bool HasSuggestions => suggestions.Count > 0;

    public void SetMissingAgain() => missingCount++;

    /// <param name="resources">The names of the existing assets. The keys are the names of <see cref="MissingAssetType"/>.</param>
    public void SearchForSuggestions(IReadOnlyDictionary<string, List<string>>? resources)
    {
        const string Failed = "an error occured while trying to retrieve suggestions";
        if (resources == null)
            Log.Error(Failed, "The dictionary is null");
        else if (!resources.TryGetValue($"{type}", out var names))
            Log.Error(Failed, "Resource list can not be found");
        else
            suggestions = Search(assetName[(assetName.IndexOf('/') + 1)..], names);
    }

    public readonly string ToStringSuggestions() => string.Join(", ", suggestions.Select(static name => $"{name} "));

    public override readonly string ToString() =>
        $"[{type}] {chapter}_{scene}_{phrase} : {assetName} {(missingCount >= 2 ? $" ({missingCount})" : "")}";

    /// <summary>Names that share a word with this one, or two if it has several.</summary>
    private static List<string> Search(string name, List<string> names)
    {
        string[] words = [.. name.Split(name.Contains('_') ? '_' : ' ').Where(static word => word != "")];
        var candidates = new List<string>();
        foreach (string word in words)
        {
            Log.Debug("Searching suggestions for", word);
            string[] found = [.. names.Where(known => known.Contains(word) && !candidates.Contains(known)).Distinct()];
            foreach (string known in found)
                Log.Debug("Suggestion found", known);
            if (found.Length == 0)
                Log.Debug("No Suggestion found for ", word);
            candidates.AddRange(found);
        }
        return words.Length <= 1 ? candidates : candidates.FindAll(known => words.Count(known.Contains) >= 2);
    }
}
