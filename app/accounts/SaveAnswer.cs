using Corvelle.Engine;

namespace Corvelle;

/// <summary>The game server's description of a save, sent when it assigns the save or links it to an account.</summary>
internal sealed class SaveAnswer(Json answer)
{
    /// <summary>Id of the save; empty if the response contains none.</summary>
    public string Id => answer["id"].Text ?? "";

    /// <summary>True if the account was linked to the save in the request.</summary>
    public bool IsLinked => answer["ok"].Text == "1";

    /// <summary>The save that the account already had; empty when it had none.</summary>
    public string AccountId => answer["accountId"].Text ?? "";

    /// <summary>True if something was already read with this save.</summary>
    public bool oldSave => ConfigSettings.Settings.aioBuild ? games.Count > 0 : chap > 0;

    /// <summary>True if the account is new to the server. Only the number 1 counts, not the text "1".</summary>
    public bool newPlayerOrPortalRegister => answer["new_player_or_portal_register"] is { Kind: JsonKind.Number, Int: 1 };

    /// <summary>Number of the chapter, counted through all seasons.</summary>
    public int chap => Number("chapitre");

    public int season => Number("season");

    /// <summary>
    /// Number of the chapter within its season. From season 2 on the server
    /// counts the recap of earlier events as a chapter, which is subtracted here.
    /// </summary>
    public int seasonChap => Number("season_chap") - (season > 1 ? 1 : 0);

    public int bonusEnergy => Number("bonus_energy");

    /// <summary>Seconds since the reader's last step.</summary>
    public int deltaTime => Number("dt");

    public Json tokens { get; } = Json.Parse(answer["tk"].Text, "The names of a save");

    public Json games { get; } = Json.Parse(answer["games"].Text, "The games of a save");

    private int Number(string name) => answer[name].Int ?? 0;
}
