namespace Corvelle;

/// <summary>The number that the support asks a reader for.</summary>
internal sealed class LongIDToLabelProcessScript : LabelProcessScript
{
    /// <summary>The reader's id for the current book instead of the save's.</summary>
    internal bool _useGameId;

    internal bool _useVersion;

    protected override void OnCurrentActiveProfileChangeEventHandler() => OnLocalize();

    protected override string GetText()
    {
        string? id = _useGameId ? Progression.Instance.CurrentBook?.GetJIDFromSave() : SavesManager.Instance._currentSaveId;
        return $"ID : {id}{(_useVersion ? $" / {ConfigSettings.Settings.bundleVersion}" : "")}";
    }
}
