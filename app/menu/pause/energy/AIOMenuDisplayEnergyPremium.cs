using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>Shown if the story was bought or is always free. It has no amount.</summary>
internal sealed class AIOMenuDisplayEnergyPremium : AIOMenuDisplayEnergyButton
{
    public static SceneObject Template() => new AIOMenuDisplayEnergyPremium().Build(Kind("PAUSE_PREMIUM"), Text("AIO_ENERGY_FREE_FULL_DESC"));

    public override void OnEnergyValuesChangedEventHandler() => ShowOnlyWhen(_energy?.SpendingType == EnergySpendingType.Premium);

    public override void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) => ShowOnlyWhen(to == EnergySpendingType.Premium);
}
