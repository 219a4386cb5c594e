using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's energy. There is none in a scene that doesn't show it.</summary>
internal sealed class Energie : VantorComponent
{
    /// <summary>What pays for a line.</summary>
    public enum EnergySpendingType { Unknown, Daily, GameBonus, AiOBonus, Free, Premium }

    public static Energie? _instance => Services.Find<Energie>();

    /// <summary>What is left of today's.</summary>
    public int GameEnergy { get; private set; }

    public int MaxEnergy { get; private set; }

    /// <summary>Shared by all books of the multi-story app.</summary>
    public int AiOBonusEnergy { get; private set; }

    public int GameBonusEnergy { get; private set; }

    /// <param name="gameEnergy">Below 0: as much as there can be.</param>
    public void DisplayNRJ(int aioBonusEnergy, int gameEnergy, int gameBonusEnergy)
    {
        AiOBonusEnergy = aioBonusEnergy;
        GameEnergy = gameEnergy < 0 ? MaxEnergy : gameEnergy;
        GameBonusEnergy = gameBonusEnergy;
    }

    public void CallbackMaxEnergy(Json answer) => MaxEnergy = answer["max_nrj"].Int ?? MaxEnergy;

    protected override void OnCreate() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
