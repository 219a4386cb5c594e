using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shown while the reader reads a bought book or a side story, which take no energy.</summary>
internal sealed class PremiumReadingBuffWidget : ReadingBuffWidget
{
    protected override string TooltipKey => "AIO_ENERGY_FREE_FULL_DESC";

    public static SceneObject Template() => Build(IconName.Premium, static place => new PremiumReadingBuffWidget { _buttonTransform = place });

    protected override bool IsDue(Energie energy) => energy.SpendingType == Energie.EnergySpendingType.Premium || Progression.Instance.CurrentBook is SideStory;
}
