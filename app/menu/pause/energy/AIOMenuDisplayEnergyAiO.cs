/*
 * Builds the card for the shared energy pool: a refresh writes AiOBonusEnergy into the counter,
 * and a change of spending type to AiOBonus highlights the card.
 */
using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>The energy that all stories share.</summary>
internal sealed class AIOMenuDisplayEnergyAiO : AIOMenuDisplayEnergyButton
{
    protected override float PictureSide => 0.5f;

    public static SceneObject Template()
    {
        var pool = new AIOMenuDisplayEnergyAiO();
        return pool.Build(pool.Amount(), Text("PAUSE_ENERGY_SHARED"));
    }

    public override void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) => SelectWhen(to == EnergySpendingType.AiOBonus);

    public override void UpdateUI()
    {
        base.UpdateUI();
        _counterLabel.Text = $"{AiOBonusEnergy}";
        PauseCards.SetEmpty(_thumbnailImage, AiOBonusEnergy == 0);
    }

    protected override void OnCreate()
    {
        // The base subscribes to the energy events and refreshes the card once, so the counter is
        // filled before the picture is requested.
        base.OnCreate();
        ShowBottles("pack_e4");
    }
}
