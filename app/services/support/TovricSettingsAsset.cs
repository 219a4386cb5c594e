/*
 * Holds the switch, id and game version that TovricService reads; the id must be a key in
 * TovricManager's table of desks, or no app ids are found.
 */
namespace Corvelle;

/// <summary>Settings of the support desk.</summary>
internal sealed class TovricSettingsAsset
{
    public const string Path = "Extras/Tovric settings";

    internal bool _activate = true;
    internal string _tovricID = "c0a5e11e00b04d1e9a7e57f0a11b0075";
    internal GameVersion _gameVersion = GameVersion.PROD;

    public bool Activated { get => _activate; set => _activate = value; }

    public string Id => _tovricID;

    public GameVersion GameVersion => _gameVersion;
}

internal enum GameVersion { DEV, QC, PROD }
