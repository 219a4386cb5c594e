namespace Corvelle;

/// <summary>Notes what a story names and nobody finds.</summary>
internal sealed class RuntimeMissingAssetsStacktrace : VantorComponent
{
    private readonly List<(string Name, MissingAssetType Type)> _missingAssets = [];

    public static RuntimeMissingAssetsStacktrace Instance => InScene<RuntimeMissingAssetsStacktrace>();

    public IReadOnlyList<(string Name, MissingAssetType Type)> MissingAssets => _missingAssets;

    public void AddMissingAsset(string assetName, MissingAssetType type)
    {
        _missingAssets.Add((assetName, type));
        var progression = Progression.Instance;
        var (scene, phrase, _) = progression.ProgressionValues;
        // A voice without a figure is no fault: a radio, somebody behind the door.
        LogManager.Instance.Log("MissingAsset", type == MissingAssetType.SPEAKING_CHARACTER ? LogLevel.DEBUG : LogLevel.ERROR,
            "MissingAsset : Creating Missing Asset", $"[{type}] {progression.CurrentChapterAbsoluteId}_{scene}_{phrase} : {assetName} ");
    }
}
