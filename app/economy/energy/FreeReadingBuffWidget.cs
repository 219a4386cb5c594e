using Corvelle.Engine;

namespace Corvelle;

/// <summary>This part of the book is a gift.</summary>
internal sealed class FreeReadingBuffWidget : ReadingBuffWidget
{
    protected override string TooltipKey => "AIO_ENERGY_FREE_PARTIAL_DESC";

    public static SceneObject Template() => Build(IconName.FreeReading, static place => new FreeReadingBuffWidget { _buttonTransform = place });

    protected override bool IsDue(Energie energy) => energy.SpendingType == Energie.EnergySpendingType.Free;
}
