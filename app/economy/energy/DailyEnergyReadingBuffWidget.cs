/*
 * Builds a widget with the daily-energy icon and tells the base class which tooltip it has and
 * when it is due: while the spending type is Daily.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shown while reading takes today's energy of the book.</summary>
internal sealed class DailyEnergyReadingBuffWidget : ReadingBuffWidget
{
    protected override string TooltipKey => "AIO_ENERGY_DAILY_TOOLTIP";

    public static SceneObject Template() => Build(IconName.DailyEnergy, static place => new DailyEnergyReadingBuffWidget { _buttonTransform = place });

    protected override bool IsDue(Energie energy) => energy.SpendingType == Energie.EnergySpendingType.Daily;
}
