using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shown while the reader is in a free part of the book.</summary>
internal sealed class FreeReadingBuffWidget : ReadingBuffWidget
{
    protected override string TooltipKey => "AIO_ENERGY_FREE_PARTIAL_DESC";

    public static SceneObject Template() => Build(IconName.FreeReading, static place => new FreeReadingBuffWidget { _buttonTransform = place });

    protected override bool IsDue(Energie energy) => energy.SpendingType == Energie.EnergySpendingType.Free;
}
