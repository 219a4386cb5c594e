using Corvelle.Engine;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>Shown while the current part of the story is free. It has no amount.</summary>
internal sealed class AIOMenuDisplayEnergyFree : AIOMenuDisplayEnergyButton
{
    public static SceneObject Template() => new AIOMenuDisplayEnergyFree().Build(Kind("PAUSE_FREE"), Text("AIO_ENERGY_FREE_PARTIAL_DESC"));

    public override void OnEnergyValuesChangedEventHandler() => ShowOnlyWhen(_energy?.SpendingType == EnergySpendingType.Free);

    public override void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) => ShowOnlyWhen(to == EnergySpendingType.Free);
}
