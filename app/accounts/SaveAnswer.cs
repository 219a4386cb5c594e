using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the game server says about a save when it gives one out, or links it to an account.</summary>
internal sealed class SaveAnswer(Json answer)
{
    /// <summary>Empty when it names none.</summary>
    public string Id => answer["id"].Text ?? "";

    /// <summary>The account has been linked to the save that was asked about.</summary>
    public bool IsLinked => answer["ok"].Text == "1";

    /// <summary>The save that the account already had; empty when it had none.</summary>
    public string AccountId => answer["accountId"].Text ?? "";

    /// <summary>Somebody has read with it.</summary>
    public bool oldSave => ConfigSettings.Settings.aioBuild ? games.Count > 0 : chap > 0;

    /// <summary>The account is new to the server. Only the number says so.</summary>
    public bool newPlayerOrPortalRegister => answer["new_player_or_portal_register"] is { Kind: JsonKind.Number, Int: 1 };

    /// <summary>Across the game.</summary>
    public int chap => Number("chapitre");

    public int season => Number("season");

    /// <summary>From season 2 on the server counts what happened before as a chapter.</summary>
    public int seasonChap => Number("season_chap") - (season > 1 ? 1 : 0);

    public int bonusEnergy => Number("bonus_energy");

    /// <summary>Seconds since it was read.</summary>
    public int deltaTime => Number("dt");

    public Json tokens { get; } = Json.Parse(answer["tk"].Text, "The names of a save");

    public Json games { get; } = Json.Parse(answer["games"].Text, "The games of a save");

    private int Number(string name) => answer[name].Int ?? 0;
}
